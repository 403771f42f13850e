#include "game/battle/frame/mouseeventmanager.h"

#include "runtime/base/clock.h"

namespace zenka::battle {

void MouseEventManager::open(Stage* stage) {
    close();
    instance_ = make<MouseEventManager>();
    instance_->stage_ = stage;
    instance_->listen(stage, Touch::EVENT, &MouseEventManager::onTouch);
}

void MouseEventManager::close() {
    if (instance_) std::exchange(instance_, nullptr)->dispose();
}

std::optional<Point> MouseEventManager::getMousePoint() {
    return instance_ ? std::optional(instance_->mouse_) : std::nullopt;
}

bool MouseEventManager::wins(int priority, int& before) {
    if (before == LOCKS || (priority != LOCKS && priority <= before)) return false;
    before = priority;
    return true;
}

void MouseEventManager::addClickFunc(const Callback<>& click, int priority) {
    if (instance_ && wins(priority, instance_->offers_.clickPriorValue)) instance_->offers_.click = click;
}

void MouseEventManager::addDragFunc(const Callback<>& begin, const Callback<>& move, const Callback<>& end,
                                    int priority) {
    if (!instance_ || !wins(priority, instance_->offers_.dragPriorValue)) return;
    Offers& offers = instance_->offers_;
    offers.begin = begin, offers.move = move, offers.end = end;
}

// The stage hears a touch after those it lies on, who have made their offers by then.
void MouseEventManager::onTouch(const Touch& touch) {
    mouse_ = touch.place;
    if (disabled) return;
    switch (touch.phase) {
    case Touch::Phase::BEGAN:
        if (press_ == Press::NONE) press_ = Press::HELD;
        listen(stage_->clock, Clock::FRAME, &MouseEventManager::onFrame);
        break;
    case Touch::Phase::MOVED:
        if (isDrag()) offers_.move();
        break;
    case Touch::Phase::ENDED: sureSign_ = press_ != Press::NONE; break;
    default: break;
    }
}

void MouseEventManager::onFrame() {
    if (disabled) return;
    if (sureSign_) return decide();
    if (press_ != Press::HELD || ++dragFrame_ < DRAGFRAME) return;
    press_ = Press::DRAG;
    offers_.begin();
}

void MouseEventManager::decide() {
    const Ref<Stage> stage = stage_;
    const Offers offers = offers_;
    const bool wasDrag = isDrag();
    reset();
    if (wasDrag) offers.end();
    else if (offers.clickPriorValue != 0) offers.click();
    else if (dispatchToGpuSign) stage->raise(MOUSECLICKONSTAGE);
}

void MouseEventManager::reset() {
    unlisten(stage_->clock, Clock::FRAME, &MouseEventManager::onFrame);
    offers_ = {};
    press_ = Press::NONE;
    dragFrame_ = 0;
    sureSign_ = false;
}

}   // namespace zenka::battle
