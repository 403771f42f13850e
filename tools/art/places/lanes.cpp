// Finds the strands of a road by trying: bent anew each time, the first that fits is taken.
#include "tools/art/kit/recipe.h"
#include "tools/art/kit/uses.h"
#include "tools/art/places/roadmaking.h"

#include <cstdio>
#include <stdexcept>

namespace art {
namespace {

constexpr const char* SHAPES = "art/places/roads.txt";

Point readCorner(const std::string& text) {
    Point corner{};
    char rest;
    if (std::sscanf(text.c_str(), "%lf,%lf%c", &corner.x, &corner.y, &rest) != 2)
        throw std::runtime_error("a corner is written x,y and not '" + text + "'");
    return corner;
}

const std::vector<Point>& roadShape(const std::string& name) {
    static const auto shapes = [] {
        std::map<std::string, std::vector<Point>> all;
        readTable(SHAPES, [&](const Line& line, const std::string&) {
            if (line.size() < 3) throw std::runtime_error("a road needs two corners or more");
            std::vector<Point>& corners = all[line[0]];
            if (!corners.empty()) throw std::runtime_error("there is a road '" + line[0] + "' already");
            for (size_t i = 1; i < line.size(); ++i) corners.push_back(readCorner(line[i]));
        });
        return all;
    }();
    noteUse(SHAPES, name);
    const auto shape = shapes.find(name);
    if (shape == shapes.end()) throw std::runtime_error(std::string(SHAPES) + ": no road '" + name + "'");
    return shape->second;
}

std::vector<Point> shapedLine(const RoadWish& wish, Chance& chance) {
    constexpr double LEFT = 78, TOP = 128, WIDTH = 800, HEIGHT = 366;   // the playing area
    std::vector<Point> corners;
    for (Point p : roadShape(wish.shape)) {
        const bool outside = p.x < 0 || p.y < -0.1;
        if (!outside) {
            p.x += chance.between(-0.045, 0.045);
            p.y += chance.between(-0.07, 0.07);
        }
        if (wish.flipX) p.x = 1 - p.x;
        if (wish.flipY) p.y = 1 - p.y;
        corners.push_back({LEFT + p.x * WIDTH, TOP + p.y * HEIGHT});
    }
    return evenly(sample(corners, 24), SAMPLE);
}

bool keepsApartFromItself(const std::vector<Point>& line, double room) {
    constexpr int BEND = int(170 / SAMPLE);   // so far a line is only its own next piece
    for (size_t i = 0; i < line.size(); ++i)
        for (size_t j = i + BEND; j < line.size(); ++j)
            if (apart(line[i], line[j]) < room) return false;
    return true;
}

bool staysInside(const std::vector<Point>& line, double sky) {
    constexpr size_t COMING_IN = 22;
    for (size_t i = 0; i < line.size(); ++i) {
        const Point& p = line[i];
        if (i > COMING_IN && (p.y < std::max(112., 92 + sky * 0.5) || p.y > 512 || p.x < 64 || p.x > 900)) return false;
        if (onPicture(p) && underButtons(p, 8)) return false;
    }
    return !underBars(line.back(), 60, 86);
}

std::vector<Point> mainLine(const RoadWish& wish, Chance& chance) {
    std::vector<Point> first;
    for (int attempt = 0; attempt < 3000; ++attempt) {
        const std::vector<Point> line = shapedLine(wish, chance);
        if (first.empty()) first = line;
        const double length = lengthOf(line);
        if (length < 1410 || length > 2000 || !staysInside(line, wish.sky)) continue;
        if (wish.shape != "loop" && !keepsApartFromItself(line, 94)) continue;
        return line;
    }
    std::fprintf(stderr, "road %s %u: no clean line found\n", wish.shape.c_str(), wish.seed);
    return first;
}

// Is a new strand clear of all others, except near the joints where it meets them?
bool clearOf(const std::vector<Lane>& lanes, const std::vector<Point>& line, const std::vector<Point>& joints,
             double room) {
    for (const Point& p : line) {
        if (nearest(joints, p) < 118) continue;
        if (onPicture(p) && (underButtons(p, 4) || p.y > 512)) return false;
        for (const Lane& lane : lanes)
            if (nearest(lane.line, p) < room) return false;
    }
    return true;
}

enum class Border { Left, Right, Top, Burrow };   // a burrow opens inside the picture
struct Opening {
    Point at, inward;
};
Opening openingAt(Border border, Chance& chance) {
    if (border == Border::Left) return {{-40, chance.between(140, 500)}, {1, 0}};
    if (border == Border::Right) return {{GROUND_W + 40, chance.between(120, 470)}, {-1, 0}};
    if (border == Border::Top) return {{chance.between(180, 860), -40}, {0, 1}};
    const Point at{chance.between(130, 800), chance.between(130, 530)};
    const double angle = chance.between(0, 2 * PI);
    return {at, {std::cos(angle), std::sin(angle)}};
}

}   // namespace

void layMainLane(Road& road, const RoadWish& wish, Chance& chance) {
    const std::vector<Point> line = mainLine(wish, chance);
    road.lanes.push_back({line});
    road.home = line.back();
    road.mouths.push_back(line[entryOf(line)]);
    road.length = lengthOf(line) - entryOf(line) * SAMPLE;
}

// One more way in, softly joining the first half of the road. Burrows and late joints only when nothing else fits.
bool addEntrance(Road& road, double sky, Chance& chance) {
    const std::vector<Point>& main = road.lanes[0].line;
    const int n = int(main.size());
    for (int attempt = 0; attempt < 9000; ++attempt) {
        const int joint = int(n * chance.between(0.14, attempt < 5000 ? 0.42 : 0.62));
        const Point meet = main[joint], heading = headingAt(main, joint);
        const Border border = Border(int(chance.between(0, attempt < 3000 ? 3 : 4)));
        if (border == Border::Top && sky > 0) continue;
        const auto [start, inward] = openingAt(border, chance);
        const double far = apart(start, meet);
        if (far < 130 || far > 460) continue;

        // it comes in from the side it starts on
        const double side = (start.y - meet.y) * heading.x - (start.x - meet.x) * heading.y < 0 ? -1 : 1;
        const Point before{meet.x - heading.x * 62 - heading.y * side * 34,
                           meet.y - heading.y * 62 + heading.x * side * 34};
        const Point first{start.x + inward.x * far * 0.34, start.y + inward.y * far * 0.34};
        const std::vector<Point> line = evenly(sample({start, first, before, meet}, 24), SAMPLE);
        if (!clearOf(road.lanes, line, {meet}, 88) || !keepsApartFromItself(line, 60)) continue;

        const Point mouth = line[border == Border::Burrow ? 0 : entryOf(line)];
        if (underBars(mouth, 52, 66) || mouth.y < sky * 1.7) continue;
        if (apart(mouth, road.home) < 170 || nearest(road.mouths, mouth) < 110) continue;
        road.mouths.push_back(mouth);
        road.lanes.push_back({line, -1, joint});
        return true;
    }
    return false;
}

// A second lane that leaves the road and comes back to it.
bool addFork(Road& road, Chance& chance) {
    const std::vector<Point>& main = road.lanes[0].line;
    const int n = int(main.size());
    for (int attempt = 0; attempt < 9000; ++attempt) {
        const int from = int(n * chance.between(0.16, 0.60)), to = from + int(chance.between(380, 900) / SAMPLE);
        if (to > n * 0.90) continue;
        const Point a = main[from], b = main[to], headingA = headingAt(main, from), headingB = headingAt(main, to);
        const double side = chance.share() < 0.5 ? -1 : 1, bulge = chance.between(-60, 200);
        const Point asideA{-headingA.y * side, headingA.x * side}, asideB{-headingB.y * side, headingB.x * side};
        const Point out{a.x + headingA.x * 40 + asideA.x * 52, a.y + headingA.y * 40 + asideA.y * 52};
        const Point middle{(a.x + b.x) / 2 + (asideA.x + asideB.x) / 2 * bulge,
                           (a.y + b.y) / 2 + (asideA.y + asideB.y) / 2 * bulge};
        const Point in{b.x - headingB.x * 40 + asideB.x * 52, b.y - headingB.y * 40 + asideB.y * 52};
        const std::vector<Point> line = evenly(sample({a, out, middle, in, b}, 24), SAMPLE);
        if (lengthOf(line) < 300 || !clearOf(road.lanes, line, {a, b}, 108) || !keepsApartFromItself(line, 90))
            continue;
        road.lanes.push_back({line, from, to});
        return true;
    }
    return false;
}

}   // namespace art
