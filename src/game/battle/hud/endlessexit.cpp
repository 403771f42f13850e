#include "game/battle/hud/endlessexit.h"

namespace zenka::battle {

using namespace layout;

namespace {

void breakLineAt(std::string& text, const std::string& mark) {
    if (const auto found = text.find(mark); found != std::string::npos) text.replace(found, mark.size(), "\n");
}

}   // namespace

// clang-format off
const Layout EndlessExitUIPanel::LAYOUT{"ui_fight_endless_gpu", {
    slice("fullscreenRedBackImage", {15.5, 13.5, 459, 310}),
    slice("fullscreenBorderImage", {0, 0, WIDTH, HEIGHT}),
    label({40, 80, 400}, {.size = 20, .align = Align::CENTER}).as(&EndlessExitUIPanel::message_),
    button("btn_exit_nopost", {50, 200}).click(&EndlessExitUIPanel::onButton, LEAVE),
    button("btn_exit_post", {180, 200}).click(&EndlessExitUIPanel::onButton, POST_AND_LEAVE),
    button("btn_exit_cancel", {310, 200}).click(&EndlessExitUIPanel::onButton, STAY),
}};
// clang-format on

EndlessExitUIPanel::EndlessExitUIPanel(std::string message, const Callback<int>& answer) : answer_(answer) {
    build(LAYOUT);
    breakLineAt(message, "<br>");
    breakLineAt(message, "</br>");
    message_->setMarkup(message);
    centre(WIDTH, HEIGHT);
}

void EndlessExitUIPanel::onButton(int choice) {
    const Ref<EndlessExitUIPanel> self = this;
    dispose();
    answer_(choice);
}

}   // namespace zenka::battle
