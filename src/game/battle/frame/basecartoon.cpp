/*
 * Passes news of a figure on to whoever listens. A different clip name raises an event on the
 * record, and a mark that the figure reaches is raised again by the view that holds it.
 */
#include "game/battle/frame/basecartoon.h"

namespace zenka::battle {

void BaseCartoonVo::setCartoonName(const std::string& name) {
    if (cartoonName_ == name) return;
    cartoonName_ = name;
    raise(BaseCartoonEvent::CHANGED_CARTOONNAME);
}

void BaseCartoonTargetView::setCartoonTarget(const Ref<CartoonTarget>& figure) {
    cartoonTarget_ = figure;
    if (!figure) return;
    addChildAt(figure, 0);
    listen(figure, BaseCartoonEvent::ActionPointArrival, &BaseCartoonTargetView::onActionHandler);
}

void BaseCartoonTargetView::onActionHandler(const ActionPoint& mark) {
    // Listeners of the view hear of the mark before its own onAction() runs.
    raise(BaseCartoonEvent::ActionPointArrival, mark);
    onAction(mark);
}

void BaseCartoonTargetView::onDispose() {
    BaseStalingVoView::onDispose();
    cartoonTarget_ = nullptr;
}

}   // namespace zenka::battle
