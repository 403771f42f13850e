#include "tools/build/resources.h"

#include "tools/build/lists.h"
#include "tools/build/pictures.h"
#include "tools/build/progress.h"

#include <cstdio>
#include <pugixml.hpp>
#include <set>
#include <sstream>
#include <stdexcept>
#include <sys/wait.h>

namespace assets {
namespace {

const std::string FIGHT = "image/fight/fightResource/", MAPS = "image/fight/fightMap/";

std::string outputOf(const std::string& command) {
    std::FILE* pipe = popen(command.c_str(), "r");
    if (!pipe) throw std::runtime_error("cannot start " + command);
    std::string said;
    char part[1 << 16];
    for (size_t size; (size = std::fread(part, 1, sizeof part, pipe));) said.append(part, size);
    if (const int status = pclose(pipe))
        throw std::runtime_error(command + " ended with " + std::to_string(WEXITSTATUS(status)));
    return said;
}

std::string quoted(const fs::path& path) {
    std::string text = "'";
    for (const char letter : path.string()) letter == '\'' ? text += "'\\''" : text += letter;
    return text + "'";
}

std::map<std::string, fs::path> drawArt(const Keep& keep, const fs::path& programs) {
    std::map<std::string, fs::path> files;
    std::istringstream lines(outputOf(quoted(programs / "art") + " --keep " + quoted(keep.folder / "art")));
    for (std::string name, file; std::getline(lines, name, '\t') && std::getline(lines, file);) files[name] = file;
    return files;
}

// Sounds of a piece that loops: the player jumps back by this many frames.
std::string loopsIn(const fs::path& waves) {
    constexpr size_t HEAD = 44, FRAME = 4;
    std::map<std::string, size_t> loops;
    for (const auto& entry : fs::directory_iterator(waves))
        if (entry.path().string().ends_with("_scene.wav"))
            loops[entry.path().stem()] = (entry.file_size() - HEAD) / FRAME;
    std::string text;
    for (const auto& [name, frames] : loops) text += name + " " + std::to_string(frames) + "\n";
    return text;
}

}   // namespace

fs::path makeSounds(const Keep& keep, const fs::path& programs) {
    const fs::path kit = programs / "soundkit", pack = fs::absolute("../tools/sound/pack");
    std::map<fs::path, std::string> recipes{{"sounds/effects.txt", readFile("sounds/effects.txt")}};
    for (const auto& piece : fs::directory_iterator("sounds/music")) recipes[piece] = readFile(piece);
    std::string sources = readFile(kit) + readFile(pack);
    for (const auto& [file, text] : recipes) sources += file.string() + text;
    return keep.get("sounds", sumOf(sources), [&](const fs::path& folder) {
        std::fputs("Playing the music and the effects\n", stderr);
        fs::create_directories(folder / "sounds/music");   // played as they were read: somebody may be writing on
        for (const auto& [file, text] : recipes) writeFile(folder / file, text);
        outputOf("cd " + quoted(folder) + " && " + quoted(kit) + " . && " + quoted(pack) + " .");
        fs::remove_all(folder / "sounds");
        writeFile(folder / "loops.txt", loopsIn(folder));
        for (const auto& entry : std::set<fs::path>(fs::directory_iterator(folder), {}))
            if (entry.extension() != ".mp3" && entry.extension() != ".txt") fs::remove(entry);
    });
}

Resources::Resources(const Keep& keep, const fs::path& programs) : keep_(keep), art_(drawArt(keep, programs)) {
    for (const char* file : {"config.xml", "loginConfig.xml"}) game.copy(std::string("assets/") + file, file);
    addTexts(game);
    addSounds(game, makeSounds(keep, programs));
    for (const char* folder : {"maps", "waves"})
        for (const auto& entry : fs::directory_iterator(folder))
            game.copy(MAPS + entry.path().filename().string(), entry.path());

    addPictures();
    for (const std::string name : {"launcher", "dialog"}) {
        const std::string atlas = "atlas/" + name;
        addAtlases(atlas, name, launcher);
        std::erase_if(art_, [&](const auto& file) { return file.first.starts_with(atlas); });
    }
    addAtlases("atlas/", "image/texture/", game, &loose);
    addAtlases("battle/interface/", "image/texture/", game, &loose);
    for (const char* folder : {"common/", "hero/", "monster/"})
        addAtlases(std::string("battle/") + folder, FIGHT + folder, game, &loose);

    addFinished();

    std::vector<Record> tables;
    addTables(loose, tables);
    std::set<std::string> atlases;
    for (const std::string& place : game.places())
        if (place.starts_with("image/texture/") && place.ends_with(".xml")) atlases.insert(fs::path(place).stem());
    for (const bool compressed : {false, true}) {
        std::vector<Record> records;
        if (!compressed) records = tables;
        assets::addAtlases(records, atlases, compressed);
        game.write(compressed ? "assets/asset_atf.xml" : "assets/asset.xml", listOf(records));
    }
}

// What an artist has finished wins over what the recipes give.
void Resources::addFinished() {
    std::error_code none;
    for (const auto& entry : fs::recursive_directory_iterator("finished/image", none))
        if (const fs::path place = entry.path().lexically_relative("finished"); entry.is_regular_file())
            (loose.has(place) ? loose : game).replace(place, entry.path());
}

// Single pictures. Grounds are photos, or they would be half of all.
void Resources::addPictures() {
    const auto after = [](const std::string& name, const std::string& folder) -> std::string {
        return name.starts_with(folder) ? name.substr(folder.size()) : "";
    };
    std::vector<std::pair<std::string, fs::path>> photos;
    for (const auto& [name, file] : art_) {
        const auto put = [&, &file = file](const std::string& place) {
            if (place.ends_with(".jpg")) photos.emplace_back(place, file);
            else game.copy(place, file);
        };
        const std::string stem = fs::path(name).stem();
        std::string rest;
        if (!(rest = after(name, "img/")).empty() || !(rest = after(name, "atlas/story/")).empty())
            put("image/img/" + rest);
        else if (!(rest = after(name, "atlas/login/")).empty()) put("image/loginRes/" + rest);
        else if (!(rest = after(name, "atlas/role/")).empty()) put("image/img/role/" + rest), put("image/role/" + rest);
        else if (!(rest = after(name, "atlas/imageGuider/")).empty())   // 8-2.png: page 2 of guide 8
            put("image/img/imageGuider/" + rest.replace(rest.find('-'), 1, "/"));
        else if (name == "arena.png") put(MAPS + "pvpmap.jpg");
        else if (name == "worldbossbattle.png") put(MAPS + name);
        else if (name == stem + ".png" && fs::exists("maps/" + stem + "mapConfig.xml")) put(MAPS + stem + ".jpg");
    }
    std::vector<fs::path> made(photos.size());
    onAllCores("grounds", photos.size(), [&](size_t i) {
        const std::string picture = readFile(photos[i].second);
        made[i] = keep_.get("photos", sumOf(picture), [&](const fs::path& file) { writeFile(file, photo(picture)); });
    });
    for (size_t i = 0; i < photos.size(); ++i) game.copy(photos[i].first, made[i]);
}

// An atlas has one file for all its pages: they lie there one behind the other.
void Resources::addAtlases(const std::string& from, const std::string& to, Tree& tree, Tree* loose) {
    struct Atlas {
        std::string place;
        fs::path list;
        std::vector<fs::path> pages;
        fs::path plain, compressed;
    };
    std::vector<Atlas> atlases;
    for (auto at = art_.lower_bound(from); at != art_.end() && at->first.starts_with(from); ++at) {
        if (!at->first.ends_with(".xml")) continue;
        const std::string name = at->first.substr(0, at->first.size() - 4);
        Atlas atlas{to + name.substr(from.size()), at->second, {}, {}, {}};
        pugi::xml_document list;
        if (const auto read = list.load_file(at->second.c_str()); !read)
            throw std::runtime_error(name + ": " + read.description());
        for (int page = 1; page <= list.first_child().attribute("pages").as_int(1); ++page)
            atlas.pages.push_back(art_.at(name + (page > 1 ? "_" + std::to_string(page) : "") + ".png"));
        atlases.push_back(std::move(atlas));
    }
    onAllCores("atlases", atlases.size(), [&](size_t i) {
        Atlas& atlas = atlases[i];
        std::vector<std::string> pages;
        std::string all;
        for (const fs::path& page : atlas.pages) {
            pages.push_back(readFile(page));
            all += pages.back();
        }
        const std::string key = sumOf(all);
        atlas.plain = pages.size() == 1 ? atlas.pages[0]
                                        : keep_.get("pages", key, [&](const fs::path& file) { writeFile(file, all); });
        atlas.compressed =
            keep_.get("compressed", key, [&](const fs::path& file) { writeFile(file, compressed(pages)); });
    });
    for (const Atlas& atlas : atlases) {
        tree.copy(atlas.place + ".xml", atlas.list);
        tree.copy(atlas.place + ".atf", atlas.compressed);
        if (loose) loose->copy(atlas.place + ".png", atlas.plain);
    }
}

}   // namespace assets
