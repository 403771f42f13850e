#include "game/town/mainscreen/sysbtnui.h"

#include "game/common/gameclock.h"
#include "runtime/display/motion.h"

#include <numbers>

namespace zenka {

namespace {

// Folding always starts upright, also while it is still turning back.
void turn(Display* button, bool open) {
    if (!open) button->setRotation(0);
    gameClock()->tween(button, 0.6, {toRotation(open ? 0 : 0.75f * std::numbers::pi_v<float>)}, {.takeOver = true});
}

}   // namespace

SysBtnUI::SysBtnUI() : GpuZenkaReelButton("base_ui_gpu", "closeBtn") { setPivot(width() / 2, height() / 2); }

void SysBtnUI::changeStatus(bool open) {
    isOpen = open;
    name = open ? "closeBtn" : "openBtn";   // what a tap does now
    turn(this, open);
}

void SysBtnMediator::onClick() {
    view->isOpen = !view->isOpen;
    turn(view, view->isOpen);
}

}   // namespace zenka
