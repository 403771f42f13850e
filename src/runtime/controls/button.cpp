#include "runtime/controls/button.h"

#include "runtime/display/motion.h"

namespace zenka {

namespace {
constexpr float PRESSED = 1.3f;
constexpr double SECONDS = 0.1;
}   // namespace

Button::Button(const Ref<Display>& skin) {
    setSkin(skin);
    listen(this, Touch::EVENT, &Button::onTouch);
}

void Button::setSkin(const Ref<Display>& skin) {
    if (skin_) removeChild(skin_);
    skin_ = skin;
    if (!skin) return;
    skinWidth_ = skin->width(), skinHeight_ = skin->height();
    addChildAt(skin, 0);
}

// What is switched off while it is pressed shrinks again all the same.
void Button::onTouch(const Touch& touch) {
    const bool clicked = tap_.follow(touch);
    if (touch.phase == Touch::Phase::BEGAN && stage() && answers()) {   // what lies on it may have taken it off
        clock_ = stage()->clock;
        showSkinDown();
    }
    if (touch.phase == Touch::Phase::ENDED && clock_) {
        showSkinOver();
        clock_ = nullptr;
        if (clicked && answers()) click();
    }
}

void Button::showSkinDown() { zoom(PRESSED); }
void Button::showSkinOver() { zoom(1); }

void Button::zoom(float scale) {
    if (!skin_ || !clock_) return;
    const float x = (1 - scale) * skinWidth_ / 2, y = (1 - scale) * skinHeight_ / 2;
    clock_->tween(skin_, SECONDS, {toScale(scale), toX(x), toY(y)}, {.takeOver = true});
}

}   // namespace zenka
