#include "tools/art/places/places.h"

#include "tools/art/kit/recipe.h"
#include "tools/art/kit/uses.h"
#include "tools/art/places/catalogue.h"

#include <stdexcept>

namespace art {
namespace {

constexpr const char* GROUNDS = "art/places/grounds.txt";

RoadWish roadOf(const std::string& shape, const Recipe& words) {
    const std::vector<double> entrances = numbersOf(words.text("from"));
    RoadWish road;
    road.shape = shape;
    road.seed = uint32_t(words.number("seed", road.seed));
    road.begins.assign(entrances.begin(), entrances.end());
    road.end = int(words.number("to", road.end));
    road.fork = words.has("fork");
    road.flipX = words.has("mirrored");
    road.flipY = words.has("upturned");
    road.sky = words.number("sky", road.sky);
    return road;
}

GroundRecipe groundOf(const Line& line) {
    if (line.size() < 4) throw std::runtime_error("a ground begins with its file, name, region and shape of road");
    const std::string &region = line[2], &shape = line[3];
    regionNamed(region);   // there has to be one

    const Recipe words = wordsAfter(line, 4);
    GroundRecipe ground{line[0], line[1], region, roadOf(shape, words), propNamed(words.text("sight"))};
    if (words.has("more")) ground.more = propsNamed(split(words.text("more"), ','));
    ground.hour = words.number("hour", ground.hour);
    ground.canal = words.has("canal");
    refuseUnknownWords(words);
    return ground;
}

std::vector<GroundRecipe> readGrounds() {
    std::vector<GroundRecipe> grounds;
    readTable(GROUNDS, [&](const Line& line, const std::string&) { grounds.push_back(groundOf(line)); });
    return grounds;
}

const std::vector<GroundRecipe>& allGrounds() {
    static const std::vector<GroundRecipe> all = readGrounds();
    return all;
}

}   // namespace

const std::vector<GroundRecipe>& battleGrounds() {
    noteUse(GROUNDS);
    return allGrounds();
}

const GroundRecipe& groundNamed(const std::string& file) {
    noteUse(GROUNDS, file);
    for (const GroundRecipe& ground : allGrounds())
        if (ground.file == file) return ground;
    throw std::runtime_error("no ground called '" + file + "'");
}

}   // namespace art
