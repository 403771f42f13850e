// The world map: fourteen regions from 檐下 to the place where the sun rests, read from art/places/world.txt. Those
// nobody has reached lie under fog, with only the tip of their landmark showing. Each is also a picture of its own.
#pragma once
#include "tools/art/places/props.h"

namespace art {

constexpr double WORLD_W = 1200, WORLD_H = 758;

struct WorldThing {
    Prop prop;
    double x, y, size;   // from the region's middle
};
struct WorldRegion {
    enum class Ground { Meadow, Lake, Fields };

    int id = 0;   // 1 is the first
    std::string name;
    double x = 0, y = 0, halfW = 0, halfH = 0;
    Ground ground = Ground::Meadow;
    Colour earth;
    Colour leaves = hex(0x6f9f56);
    bool pines = false;
    std::vector<WorldThing> things;
};
const std::vector<WorldRegion>& worldRegions();   // in the order they are reached

void paintWorldMap(cairo_t* c, int opened);   // regions up to `opened` are clear
Canvas regionPicture(const WorldRegion& region, bool selected);
// A region's name on its little board; what nobody has reached yet has none.
void nameBoard(cairo_t* c, double x, double y, const std::string& name, bool open);

}   // namespace art
