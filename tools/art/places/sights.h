// Landmarks: the one thing that gives a battle ground its name, a mill, a bell, a stranded ferry. One file a region,
// with the table of its names at the end; art/places/grounds.txt says which ground has which.
#pragma once
#include "tools/art/places/props.h"

namespace art {

constexpr double SIGHT_HALF = 66, SIGHT_HIGH = 104;   // px of room to either side of (0, 0) and above it

struct Sight {
    const char* name;
    Drawing draw;
};
using Sights = std::vector<Sight>;

Sights yardSights();     // 檐下
Sights marketSights();   // 灯市
Sights hillSights();     // 旧货山
Sights lakeSights();     // 倒影湖
Sights slateSights();    // 砚山
Sights wallSights();     // 十年前的城墙, 星垣城头

void stoneLion(Pen& g, Lamps& lamps, Chance& chance);   // sits on the town's hall of beasts as well

}   // namespace art
