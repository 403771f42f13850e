// Shows on the ground how far a hero's attack reaches.
#pragma once

#include "game/battle/map/range.h"
#include "runtime/display/image.h"
#include "runtime/display/shapes.h"

namespace zenka::battle {

inline Ref<Image> rangeRing(float radius) {   // around the hero's foot
    const float width = 2 * radius, height = width * static_cast<float>(RANGE_HEIGHT);
    auto ring =
        make<Image>(ellipse(width, height, {.fill = 0xfff6c8, .alpha = 0.16f, .line = 0xfff2a0, .lineWidth = 3}));
    ring->moveTo(-width / 2, -height / 2);
    return ring;
}

}   // namespace zenka::battle
