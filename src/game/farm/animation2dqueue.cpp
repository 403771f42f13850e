#include "game/farm/animation2dqueue.h"

namespace zenka {

Parabola::Parabola(Point start, Point end, double height) {
    const double x1 = start.x, y1 = start.y, x2 = end.x, y2 = end.y;
    const double x3 = x1 + (x2 - x1) / 2, y3 = y2 - height;
    b = ((y1 - y3) * (x1 * x1 - x2 * x2) - (y1 - y2) * (x1 * x1 - x3 * x3)) /
        ((x1 - x3) * (x1 * x1 - x2 * x2) - (x1 - x2) * (x1 * x1 - x3 * x3));
    a = (y1 - y2 - b * (x1 - x2)) / (x1 * x1 - x2 * x2);
    c = y1 - a * x1 * x1 - b * x1;
}

void ParabolaAnimation::advanceTime(double) {
    if (std::abs(end_.x - target_->x()) < speedX) return raise(COMPLETE);
    target_->setX(target_->x() + speedX);
    target_->setY(static_cast<float>(way_.getY(target_->x())));
}

void GlideAnimation::start() {
    Stage* const stage = target_->stage();
    if (!stage) return raise(COMPLETE);   // nobody sees it any more
    for (const auto& goal : vars_) stage->clock->tween(target_, duration_, {goal});
    stage->clock->after(duration_, bind(&GlideAnimation::onEnd));
}

void Animation2DQueue::start(std::vector<Ref<IAnimation>> steps, const Callback<>& then) {
    steps_ = std::move(steps);
    then_ = then;
    listen(clock_, Clock::FRAME, &Animation2DQueue::onFrame);
    next();
}

void Animation2DQueue::next() {
    if (index_ == steps_.size()) {
        current_ = nullptr;
        unlisten(clock_, Clock::FRAME, &Animation2DQueue::onFrame);
        return std::exchange(then_, {})();
    }
    current_ = steps_[index_++];
    listen(current_, IAnimation::COMPLETE, &Animation2DQueue::next, {.once = true});
    current_->start();
}

void Animation2DQueue::onFrame() {
    if (const Ref<IAnimation> step = current_) step->advanceTime(Clock::STEP);
}

}   // namespace zenka
