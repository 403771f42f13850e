#include "tools/art/kit/recipe.h"
#include "tools/art/places/catalogue.h"
#include "tools/art/places/worldmap.h"

#include <stdexcept>

namespace art {
namespace {

WorldRegion::Ground kindOfGround(const std::string& name) {
    if (name == "meadow") return WorldRegion::Ground::Meadow;
    if (name == "lake") return WorldRegion::Ground::Lake;
    if (name == "fields") return WorldRegion::Ground::Fields;
    throw std::runtime_error("no ground called '" + name + "'");
}

WorldRegion worldRegionOf(const Line& line) {
    if (line.size() < 2) throw std::runtime_error("a region has a name");
    const Recipe words = wordsAfter(line, 2);
    const Point middle = pointOf(words, "middle"), half = pointOf(words, "half");
    WorldRegion region;
    region.name = line[1];
    region.x = middle.x;
    region.y = middle.y;
    region.halfW = half.x;
    region.halfH = half.y;
    region.ground = kindOfGround(words.text("ground", "meadow"));
    region.earth = words.colour("earth", region.earth);
    region.leaves = words.colour("leaves", region.leaves);
    region.pines = words.has("pines");
    refuseUnknownWords(words);
    return region;
}

WorldThing thingOf(const Line& line) {
    const Recipe words = wordsAfter(line, 1);
    const Point at = pointOf(words, "at");
    WorldThing thing{propNamed(line[0]), at.x, at.y, words.number("size", 1)};
    if (words.has("room")) {
        const Point room = pointOf(words, "room");
        thing.prop.half = room.x;
        thing.prop.high = room.y;
    }
    refuseUnknownWords(words);
    return thing;
}

std::vector<WorldRegion> readWorld() {
    std::vector<WorldRegion> all;
    readLines("art/places/world.txt", [&](const Line& line, const std::string&) {
        if (line[0] == "region") {
            all.push_back(worldRegionOf(line));
            all.back().id = int(all.size());
        } else if (all.empty()) throw std::runtime_error("things stand below their region");
        else all.back().things.push_back(thingOf(line));
    });
    return all;
}

}   // namespace

const std::vector<WorldRegion>& worldRegions() {
    static const std::vector<WorldRegion> all = readWorld();
    return all;
}

}   // namespace art
