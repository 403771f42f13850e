#include "game/campaign/ineedpowerwindow.h"

#include "game/resources/languagemanager.h"
#include "game/ui/featurewindows.h"

namespace zenka {

class NewTaskView;

using namespace layout;

namespace {
constexpr float TEXT_WIDTH = 300;
constexpr Rect BOARD{15.5f, 13.5f, 459, 310};   // the text stands in its upper two thirds, the button in the last
}   // namespace

// clang-format off
const Layout INeedPowerWindow::LAYOUT{"base_ui2_gpu", {
    label({BOARD.x + (BOARD.width - TEXT_WIDTH) / 2, 0, TEXT_WIDTH}, {.align = Align::CENTER})
        .as(&INeedPowerWindow::text_).untouchable(),
    button("MiddleUpgradeBtn", {}).as(&INeedPowerWindow::upLevelButton),
}};
// clang-format on

void INeedPowerWindow::update(int level) {
    text_->setMarkup(_lang("INeedPowerTitle", {{"level", level}}));
    text_->setY(BOARD.y + (BOARD.height * 2 / 3 - text_->textHeight()) / 2);
    upLevelButton->moveTo(BOARD.x + (BOARD.width - upLevelButton->width()) / 2,
                          BOARD.y + BOARD.height * 5 / 6 - upLevelButton->height() / 2);
}

void INeedPowerWindow::onShowComplete() {
    BaseSmallPopupPanel::onShowComplete();
    inTheMiddle();
}

INeedPowerMediator::INeedPowerMediator() {
    listen(view->upLevelButton, GpuReelButton::MOUSE_CLICK, &INeedPowerMediator::onTasks);
}

void INeedPowerMediator::onTasks() {
    const Ref<INeedPowerWindow> window = view;
    FeatureWindows::getInstance()->open<NewTaskView>();
    window->hideView();
}

}   // namespace zenka
