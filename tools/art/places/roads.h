// Roads of the battle grounds: a shape's name and a seed become a road that monsters walk and heroes guard.
// The picture and the road file are both made from the same Road, so they always agree.
#pragma once
#include "tools/art/places/lines.h"

namespace art {

constexpr double GROUND_W = 960, GROUND_H = 640;
constexpr double ROAD_HALF = 27;   // half the painted road's width
constexpr double SAMPLE = 8;       // px between two points of a lane

struct RoadPoint {
    int id = 0;
    double x = 0, y = 0;
    double across = 0;    // degrees: the way monsters spread over the road
    double spread = 12;   // px to either side
    std::vector<int> next;
};
struct BuildPoint {
    int id = 0;
    double x = 0, y = 0;
    double reach = 0;   // px of road within 200 px
};
// A lane is one strand of road. Lane 0 leads from the first begin to the end, the others join it or part from it.
struct Lane {
    std::vector<Point> line;   // a point every SAMPLE px
    int from = -1, to = -1;    // index on lane 0 where it parts and where it joins; -1: begins on its own
};
struct RoadWish {
    std::string shape = "bend";   // a line of art/places/roads.txt
    uint32_t seed = 1;
    std::vector<int> begins = {1};   // ids of the road points where monsters appear
    int end = 2;
    bool fork = false;   // a second lane beside a part of the road
    bool flipX = false, flipY = false;
    double sky = 0;   // px at the upper edge where nobody comes in and nothing stands
};
struct Road {
    std::vector<Lane> lanes;
    std::vector<RoadPoint> points;
    std::vector<BuildPoint> build;
    std::vector<Point> mouths;   // where monsters appear, in the order of the begins
    Point home{};
    Spot sight{};        // free ground for the thing that gives the road its name; size 1 is 130 x 110
    double length = 0;   // px from the first begin to the end
};

Road makeRoad(const RoadWish& wish);
std::string roadFile(const Road& road);   // what the battle reads
// Does p lie where the landmark stands, or no more than so many px beside, above or below it?
bool atSight(const Road& road, Point p, double beside, double above, double below);

}   // namespace art
