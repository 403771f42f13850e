#include "runtime/controls/button.h"

#include "runtime/display/motion.h"

namespace zenka {

namespace {
constexpr float PRESSED = 1.3f;
constexpr double SECONDS = 0.1;
}

Button::Button(const Ref<Display>& skin)
    : skin_(addChild(skin)), skinWidth_(skin->width()), skinHeight_(skin->height()) {
    listen(this, Touch::EVENT, &Button::onTouch);
}

void Button::onTouch(const Touch& touch) {
    const bool clicked = tap_.follow(touch);
    if (touch.phase == Touch::Phase::BEGAN && enabled) {
        clock_ = stage()->clock;
        zoom(PRESSED);
    }
    if (touch.phase == Touch::Phase::ENDED && clock_) zoom(1);
    if (clicked && enabled) raise(CLICK);
}

void Button::zoom(float scale) {
    const float x = (1 - scale) * skinWidth_ / 2, y = (1 - scale) * skinHeight_ / 2;
    clock_->tween(skin_, SECONDS, {toScale(scale), toX(x), toY(y)}, {.takeOver = true});
}

} // namespace zenka
