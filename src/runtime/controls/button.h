// A skin that grows at the press. A release is a click if the touch has never left the button.
#pragma once

#include "runtime/base/clock.h"
#include "runtime/display/touch.h"

namespace zenka {

class Button : public Display {
public:
    static constexpr EventName<> CLICK{"click"};

    explicit Button(const Ref<Display>& skin);

    Display* skin() const { return skin_; }
    void setSkin(const Ref<Display>& skin);   // below all else that it holds; none is fine

protected:
    virtual bool answers() const { return true; }   // or touches do nothing
    virtual void showSkinDown();                    // at the press
    virtual void showSkinOver();                    // when it is lifted
    virtual void click() { raise(CLICK); }

private:
    void onTouch(const Touch& touch);
    void zoom(float scale);   // about its middle

    Ref<Display> skin_;
    float skinWidth_ = 0, skinHeight_ = 0;
    Ref<Clock> clock_;   // since it was pressed; it may be taken off the stage meanwhile
    Tap tap_{this, taps::NEVER_LEFT};
};

}   // namespace zenka
