#include "game/town/scenemediator.h"

#include "game/common/scenemoduleevent.h"
#include "game/ui/pointoutfloatflash.h"

namespace zenka {

SceneMediator::SceneMediator() {
    listen(view->sysBtn, GpuReelButton::MOUSE_CLICK, &SceneMediator::onSysBtn);
    listen(everywhere, SceneModuleEvent::ACTION_NOT_OPEN, &SceneMediator::onNotOpen);
}

void SceneMediator::onSysBtn() {
    const bool open = !view->sysBtn->isOpen;
    view->rightView->changeStatus(open);
    view->bottomView->changeStatus(open);
    view->sysBtn->changeStatus(open);
}

void SceneMediator::onNotOpen() { tell("功能暂未开放"); }

}   // namespace zenka
