// A bubble beside something that it points at. It stays on the screen, and goes at the next touch elsewhere.
#pragma once

#include "runtime/display/touch.h"

namespace zenka {

class Callout : public Display {
public:
    enum Side { ANY, UP, DOWN, RIGHT, LEFT };   // of what it points at

    // The layer has to be on stage. The arrow has the look that the content's ground has.
    static Callout* show(const Ref<Display>& content, Display* origin, Display* layer, Side side = ANY);

    Callout(const Ref<Display>& content, Display* origin) : content_(addChild(content)), origin_(origin) {}

    static constexpr Colour COLOUR = 0x0a1420;
    static constexpr float ALPHA = 0.74f;

private:
    void stand(Side side);
    void onTouch(const Touch& touch);

    Display* const content_;
    const Weak<Display> origin_;
};

}   // namespace zenka
