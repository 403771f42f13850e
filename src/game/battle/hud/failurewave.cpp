#include "game/battle/hud/failurewave.h"

#include "game/battle/hud/crosswave.h"
#include "game/common/battletomoduleevent.h"
#include "game/common/zenkastage.h"
#include "game/ui/layout.h"

namespace zenka::battle {

using namespace layout;

namespace {

// clang-format off
const Layout SCREEN{"ui_fight_gpu", {
    control<MouseIntractiveSprite>({}).as(&FailureWaveUIView::backMovie),
}};

const Layout BACK{"ui_fight_gpu", {
    slice("popWindowAlphaMaskImage", {}),
    image("fightFailureBack", {}),
    button("returnButton", {0, 50}).hidden(),
}};
// clang-format on

}   // namespace

FailureWaveUIView::FailureWaveUIView() {
    const auto width = screenWidth(), height = screenHeight();
    SCREEN.build(this);
    BACK.build(backMovie);
    Display* const mask = backMovie->child("popWindowAlphaMaskImage");
    Display* const board = backMovie->child("fightFailureBack");
    btnClose = static_cast<GpuReelButton*>(backMovie->child("returnButton"));
    mask->setWidth(width);
    mask->setHeight(height);
    board->moveTo(std::round((width - board->width()) / 2), std::round((height - board->height()) / 2));
    btnClose->moveTo(board->x(), board->y() + 50);
}

FailureWaveUIMediator::FailureWaveUIMediator() {
    listen(view->btnClose, GpuReelButton::MOUSE_CLICK, &FailureWaveUIMediator::onClose);
    listen(view->backMovie, MouseIntractiveSprite::ONMOUSECLICK, &FailureWaveUIMediator::onClose);
}

void FailureWaveUIMediator::onClose() {
    if (view->stage()->clock->now() - since_ < RESULT_IS_READ) return;
    const Ref<FailureWaveUIMediator> self = this;   // the view takes it away
    view->dispose();
    if (!userDataModel->outSign()) return;
    everywhere->raise(FailureHandlerEvent::FAILURE_SHOW);
    here->raise(BattleToModuleEvent::OUTFROMBATTLEFIELD);
}

}   // namespace zenka::battle
