#include "game/battle/frame/basestaling.h"

namespace zenka::battle {

void BaseStalingVoView::setVo(BaseVo* vo) {
    vo_ = vo;
    raise(BaseGpuEvent::IMPORTVO);
}

void BaseStalingVoView::sendRender() {
    if (stage()) listen(stage()->clock, Clock::FRAME, &BaseStalingVoView::onFrame);
}

// While it is off stage the drawing waits.
void BaseStalingVoView::onFrame() {
    if (!stage()) return;
    unlisten(stage()->clock, Clock::FRAME, &BaseStalingVoView::onFrame);
    updateView();
}

}   // namespace zenka::battle
