// A button with a text of its own, as wide as that asks for.
#pragma once

#include "runtime/display/image.h"
#include "runtime/display/touch.h"
#include "runtime/text/label.h"

#include <array>

namespace zenka {

class CommomButton : public Display {
public:
    static constexpr EventName<> MOUSE_CLICK{"CommomButtonMouseClick"};

    explicit CommomButton(const std::string& text);

    std::string label() const { return label_->text(); }
    void setLabel(const std::string& text);
    bool isEnabled() const { return status_ != DISABLED; }
    void setIsEnabled(bool enabled);   // one that is not takes no clicks

protected:
    virtual void onMouseOut() {
        if (!pressed_) show(UP);
    }
    virtual void onMouseOver() { show(OVER); }
    virtual void onMouseDown() { show(DOWN); }
    virtual void onMouseUp(bool stillOnIt) { show(stillOnIt ? OVER : UP); }

private:
    enum Status { UP, OVER, DOWN, DISABLED, COUNT };

    void onTouch(const Touch& touch);
    void show(Status status);

    std::array<NineSlice*, COUNT> skins_{};
    Label* label_;
    Status status_ = UP;
    bool pressed_ = false;
    Tap tap_{this, taps::NEVER_LEFT};
};

}   // namespace zenka
