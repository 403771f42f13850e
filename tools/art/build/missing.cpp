#include "tools/art/build/missing.h"

#include "tools/art/kit/recipe.h"
#include "tools/art/things/pictures.h"

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <set>
#include <stdexcept>

namespace art {
namespace {

namespace fs = std::filesystem;

struct Column {
    std::string_view table, name, before, after;
};
// Any other column names files of the image folder itself.
constexpr Column COLUMNS[] = {
    {"s_seed", "item_pic", "", ""},
    {"s_seed", "item_pic", "seed/", ""},
    {"s_fishing_reward", "fish_pic", "", ""},
    {"s_fishing_reward", "fish_pic", "fish/", ""},
    {"s_fairy", "fairy_pic", "fairy/", ""},
    {"s_pet", "pet_icon", "peticon/", ""},
    {"s_pet", "extend_skill_icon", "peticon/", ""},
    {"s_pet", "race_skill_icon", "peticon/", ""},
    {"buff_info", "linkName", "bufficon/", "_icon.png"},
    {"monsterConfig", "linkName", "monstericon/", "_icon.png"},
};

std::vector<std::string> picturesOf(const std::string& table, const std::string& column, const std::string& id,
                                    const std::string& cell) {
    std::vector<std::string> files;
    if (table == "imageGuider" && column == "image")   // "1,2": the pages of a guide
        for (const std::string& page : split(cell, ',')) files.push_back("imageGuider/" + id + "/" + page + ".png");
    for (const Column& known : COLUMNS)
        if (known.table == table && known.name == column && !cell.empty())
            files.push_back(std::string(known.before) + cell + std::string(known.after));
    if (files.empty() && cell.ends_with(".png")) files.push_back(cell);
    return files;
}

std::vector<std::string> cellsOf(const std::string& line) {   // quotes hold commas together
    std::vector<std::string> cells(1);
    bool quoted = false;
    for (char c : line) {
        if (c == '"') quoted = !quoted;
        else if (c == ',' && !quoted) cells.emplace_back();
        else if (c != '\r') cells.back() += c;
    }
    return cells;
}

using Wanted = std::map<std::string, std::string>;   // the picture, and who asks first
void readTable(const fs::path& file, Wanted& wanted) {
    std::ifstream table(file);
    std::string line;
    std::getline(table, line);
    const std::vector<std::string> names = cellsOf(line);
    for (int number = 2; std::getline(table, line); ++number) {
        const std::vector<std::string> cells = cellsOf(line);
        for (size_t i = 0; i < std::min(cells.size(), names.size()); ++i)
            for (const std::string& picture : picturesOf(file.stem().string(), names[i], cells[0], cells[i]))
                wanted.emplace(picture, file.filename().string() + ":" + std::to_string(number) + ": " + names[i]);
    }
}

// Pictures that atlas files write one by one. The file 8-2.png is page 2 of guide 8.
std::set<std::string> loosePictures() {
    struct Atlas {
        const char *name, *folder;
    };
    std::set<std::string> all;
    for (const Atlas& atlas : {Atlas{"story", ""}, Atlas{"role", "role/"}, Atlas{"imageGuider", "imageGuider/"}})
        readLines("art/atlases/" + std::string(atlas.name) + ".txt", [&](const Line& line, const std::string&) {
            std::string file = line[0];
            std::replace(file.begin(), file.end(), '-', '/');
            all.insert(atlas.folder + file);
        });
    return all;
}

}   // namespace

bool tellMissing(const std::string& tables) {
    Wanted wanted;
    for (const auto& entry : fs::directory_iterator(tables))
        if (entry.path().extension() == ".csv") readTable(entry.path(), wanted);
    if (wanted.empty()) throw std::runtime_error(tables + ": no table asks for a picture");

    std::set<std::string> written = loosePictures();
    for (const items::PictureFile& file : items::pictureFiles()) written.insert(file.path);
    int missing = 0;
    for (const auto& [picture, place] : wanted) {
        if (written.count(picture)) continue;
        std::printf("%s: nobody draws %s\n", place.c_str(), picture.c_str());
        ++missing;
    }
    std::printf("%zu pictures asked for, %d missing\n", wanted.size(), missing);
    return missing == 0;
}

}   // namespace art
