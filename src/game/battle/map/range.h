// How far an attack or a spell reaches: seen from above and aside, a circle on the ground is an ellipse.
#pragma once

#include "game/battle/map/maptarget.h"

namespace zenka::battle {

constexpr double RANGE_HEIGHT = 0.8;   // of its width

inline bool isInRange(const Vector2D& place, Point centre, double range) {
    return std::hypot(place.x - centre.x, (place.y - centre.y) / RANGE_HEIGHT) < range;
}
inline bool isInRange(const MapTargetVo& target, Point centre, double range) {
    return isInRange(target.myPlace(), centre, range);
}

}   // namespace zenka::battle
