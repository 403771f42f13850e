#include "runtime/display/touch.h"

namespace zenka {

Point Touch::way(const Display* space) const {
    const Point from = stage->pointIn(space, start), to = in(space);
    return {to.x - from.x, to.y - from.y};
}

bool TapRule::isDrag(const Touch& touch, const Display* control) const {
    const auto [x, y] = touch.way(control);
    float far = 0;
    switch (measure) {
    case Measure::EITHER_AXIS: far = std::max(std::abs(x), std::abs(y)); break;
    case Measure::STRAIGHT: far = std::hypot(x, y); break;
    case Measure::SIDEWAYS: far = std::abs(x); break;
    case Measure::UPRIGHT: far = std::abs(y); break;
    case Measure::LEAVING: return !control->bounds(control).contains(touch.in(control));
    }
    return atLimit == Limit::IS_TAP ? far > limit : far >= limit;
}

// A list takes its buttons along, a little late, and they never leave the finger that drags it.
bool Tap::isDrag(const Touch& touch) const {
    if (rule_.isDrag(touch, control_)) return true;
    if (rule_.measure != TapRule::Measure::LEAVING) return false;
    const Display* const list = control_->parent();
    const Point now = touch.stage->pointIn(list, touch.start), way = touch.way(list);
    const auto drags = [](float taken, float finger) { return std::abs(taken) > 1 && std::abs(finger) >= 15; };
    return drags(now.x - began_.x, way.x) || drags(now.y - began_.y, way.y);
}

bool Tap::follow(const Touch& touch) {
    switch (touch.phase) {
    case Touch::Phase::BEGAN:
        state_ = State::TAP;
        began_ = touch.stage->pointIn(control_->parent(), touch.start);
        return false;
    case Touch::Phase::MOVED:
        if (state_ == State::TAP && rule_.counts == TapRule::Counts::FARTHEST && isDrag(touch)) state_ = State::DRAG;
        return false;
    case Touch::Phase::ENDED: return std::exchange(state_, State::NONE) == State::TAP && !touch.lost && !isDrag(touch);
    default: return false;
    }
}

}   // namespace zenka
