// How the pictures of monsters lie around their place on the map, in pixels.
#pragma once

namespace zenka::battle {

struct MonsterConfig {
    static constexpr float CENTER_X = -125, CENTER_Y = -200;   // the corner of a clip whose figure stands at (125, 200)
    static constexpr float Y_OFFSET = 0;
    static constexpr float FLY_MONSTER_CENTER_Y_OFFSET = -40;   // of what hovers over one that flies
};

}   // namespace zenka::battle
