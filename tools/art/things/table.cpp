#include "tools/art/things/table.h"

#include "tools/art/kit/uses.h"
#include "tools/art/things/things.h"

#include <algorithm>
#include <stdexcept>

namespace art::items {
namespace {

template <typename Names> int placeOf(const Names& names, const std::string& word, const char* what) {
    const auto found = std::find(std::begin(names), std::end(names), word);
    if (found == std::end(names)) throw std::runtime_error("no " + std::string(what) + " called '" + word + "'");
    return int(found - std::begin(names));
}

// The rest of a line: blocks joined by " + ".
std::string recipeOf(const Line& line, size_t from) {
    if (line.size() <= from) throw std::runtime_error("the drawing is missing");
    std::string recipe;
    for (size_t i = from; i < line.size(); ++i) {
        const bool block = i == from || line[i - 1] == "+";
        if (block && !blocks().count(line[i])) throw std::runtime_error("no drawing called '" + line[i] + "'");
        recipe += (recipe.empty() ? "" : " ") + line[i];
    }
    return recipe;
}

void read(const Line& line, Thing& thing) {
    static const char* const GRADES[] = {"white", "green", "blue", "purple", "gold", "red"};
    const std::string recipe = recipeOf(line, 3);
    thing = {int(numberOf(line[0])), line[1], placeOf(GRADES, line[2], "grade") + 1, recipe};
}

void read(const Line& line, Sign& sign) {
    const std::string recipe = recipeOf(line, 2);
    sign = {line[0], line[1], recipe};
}

void read(const Line& line, NamedPicture& picture) {
    const std::string recipe = recipeOf(line, 2);
    picture = {line[0], int(numberOf(line[1])), recipe};
}

void read(const Line& line, Skill& skill) {
    static const char* const LIGHTS[] = {"ember", "dusk", "moss"};
    const std::string recipe = recipeOf(line, 3);
    skill = {int(numberOf(line[0])), line[1], SkillLight(placeOf(LIGHTS, line[2], "light")), recipe};
}

}   // namespace

template <typename Row> const std::vector<Row>& Table<Row>::rows() const {
    const std::string file = "art/things/" + std::string(name_) + ".txt";
    noteUse(file);
    std::call_once(read_, [&] {
        std::vector<Row> rows;
        readTable(file, [&](const Line& line, const std::string&) { read(line, rows.emplace_back()); });
        rows_ = std::move(rows);
    });
    return rows_;
}

template class Table<Thing>;
template class Table<Sign>;
template class Table<Skill>;
template class Table<NamedPicture>;

}   // namespace art::items
