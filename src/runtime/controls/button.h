// The standard button: a skin that grows at the press. A release is a click if the touch has never left the button.
#pragma once

#include "runtime/base/clock.h"
#include "runtime/display/touch.h"

namespace zenka {

class Button : public Display {
public:
    static constexpr EventName<> CLICK{"click"};

    explicit Button(const Ref<Display>& skin);

    bool enabled = true;

private:
    void onTouch(const Touch& touch);
    void zoom(float scale);   // about its middle

    Display* const skin_;
    const float skinWidth_, skinHeight_;
    Ref<Clock> clock_;   // since it was pressed; it may be taken off the stage meanwhile
    Tap tap_{this, taps::NEVER_LEFT};
};

} // namespace zenka
