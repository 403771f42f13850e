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

bool Tap::follow(const Touch& touch) {
    switch (touch.phase) {
    case Touch::Phase::BEGAN: state_ = State::TAP; return false;
    case Touch::Phase::MOVED:
        if (state_ == State::TAP && rule_.counts == TapRule::Counts::FARTHEST && rule_.isDrag(touch, control_))
            state_ = State::DRAG;
        return false;
    case Touch::Phase::ENDED:
        return std::exchange(state_, State::NONE) == State::TAP && !touch.lost && !rule_.isDrag(touch, control_);
    default: return false;
    }
}

}   // namespace zenka
