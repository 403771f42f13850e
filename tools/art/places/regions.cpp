#include "tools/art/places/regions.h"

#include "tools/art/kit/recipe.h"
#include "tools/art/kit/uses.h"
#include "tools/art/places/catalogue.h"

#include <stdexcept>

namespace art {
namespace {

constexpr const char* REGIONS = "art/places/regions.txt";

Soil soilNamed(const std::string& name) {
    static const std::map<std::string, Soil> all = {
        {"yard", Soil::Yard},   {"market", Soil::Market},       {"hills", Soil::Hills},         {"lake", Soil::Lake},
        {"slate", Soil::Slate}, {"stormWall", Soil::StormWall}, {"nightWall", Soil::NightWall},
    };
    const auto found = all.find(name);
    if (found == all.end()) throw std::runtime_error("no soil called '" + name + "'");
    return found->second;
}

Region regionOf(const Recipe& words) {
    Region region{};
    region.soil = soilNamed(words.text("soil"));
    region.borderStep = words.number("step", region.borderStep);
    region.crowd = int(words.number("crowd", region.crowd));
    region.warm = words.colour("warm", region.warm);
    region.dusk = words.colour("dusk", region.dusk);
    region.night = words.number("night", region.night);
    region.size = words.number("size", region.size);
    refuseUnknownWords(words);
    return region;
}

std::map<std::string, Region> readRegions() {
    std::map<std::string, Region> all;
    Region* region = nullptr;
    readTable(REGIONS, [&](const Line& line, const std::string&) {
        if (line[0] == "region" && line.size() > 1) {
            region = &(all[line[1]] = regionOf(wordsAfter(line, 2)));
            return;
        }
        const std::vector<Prop> props = propsNamed({line.begin() + 1, line.end()});
        if (region && line[0] == "strewn") region->props = props;
        else if (region && line[0] == "border") region->border = props;
        else throw std::runtime_error("a line begins with region and its name, then with strewn or border");
    });
    return all;
}

}   // namespace

const Region& regionNamed(const std::string& name) {
    static const std::map<std::string, Region> all = readRegions();
    noteUse(REGIONS, name);
    const auto region = all.find(name);
    if (region == all.end()) throw std::runtime_error("no region called '" + name + "'");
    return region->second;
}

}   // namespace art
