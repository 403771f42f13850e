// What flies from a tower and what happens where it lands: four clips a hero, <link>_Bullet, _Hit, and _BoundBullet,
// _BoundHit for the charged blow. Who throws what stands in art/shots.txt.
#pragma once
#include "tools/art/effects/effect.h"
#include "tools/art/effects/light.h"   // which the figures in battle share

namespace art::effects {

// Homing shots and arcs fly; lightning, magic and blades are simply there.
enum class Way { HOMING, ARC, LIGHTNING, AT_ONCE, BLADES };

struct Shooter {
    std::string link;   // the hero's name in the game's files
    Way way;
    Hue hue;
    double size;
    double ahead;          // turns the thing so that it looks to the right
    bool spins;            // in the air
    std::string missile;   // a thing out of the bag
};

const std::vector<Shooter>& shooters();
std::vector<Effect> shotsOf(const Shooter& shooter);

}   // namespace art::effects
