#include "tools/build/lists.h"

#include <algorithm>
#include <pugixml.hpp>
#include <sstream>
#include <stdexcept>

namespace assets {
namespace {

std::string textOf(const pugi::xml_document& document) {
    std::ostringstream text;
    document.save(text, "\t");
    return text.str();
}

std::vector<fs::path> filesIn(const fs::path& folder, const std::string& ending) {
    std::vector<fs::path> files;
    for (const auto& entry : fs::directory_iterator(folder))
        if (entry.path().extension() == ending) files.push_back(entry.path());
    std::sort(files.begin(), files.end());
    return files;
}

// In local mode the game looks for three tables by another name.
std::string localName(const std::string& table) {
    static const std::map<std::string, std::string> others = {{"s_open_hero_skill_slot", "s_hero_skill_slot"},
                                                              {"s_role_level_property", "s_train_max_property"},
                                                              {"imageGuider", "imageGuiderCsv"}};
    const auto other = others.find(table);
    return other == others.end() ? table : other->second;
}

std::string withReturns(const std::string& text) {   // the game's tables end their lines with CR LF
    std::string lines;
    for (const char letter : text) {
        if (letter == '\n' && !lines.ends_with('\r')) lines += '\r';
        lines += letter;
    }
    return lines;
}

}   // namespace

void addTexts(Tree& resources) {
    pugi::xml_document all;
    pugi::xml_node list = all.append_child("language");
    list.append_attribute("id") = "zh_cn";
    list.append_attribute("name") = "简体中文";
    std::map<std::string, std::string> places;
    for (const fs::path& file : filesIn("texts", ".xml")) {
        pugi::xml_document part;
        if (const auto read = part.load_file(file.c_str()); !read)
            throw std::runtime_error(file.string() + ": " + read.description());
        for (const pugi::xml_node text : part.child("language").children("text")) {
            const std::string id = text.attribute("id").value();
            if (const auto [known, isNew] = places.emplace(id, file); !isNew)
                throw std::runtime_error(file.string() + ": '" + id + "' stands in " + known->second + " already");
            pugi::xml_node copy = list.append_child("text");
            copy.append_attribute("id") = id.c_str();
            copy.append_child(pugi::node_cdata).set_value(text.text().get());
        }
    }
    resources.write("assets/language.xml", textOf(all));
}

void addTables(Tree& resources, std::vector<Record>& records) {
    for (const fs::path& file : filesIn("tables", ".csv")) {
        const std::string name = localName(file.stem()), place = "tables/" + name + ".csv";
        resources.write("assets/" + place, withReturns(readFile(file)));
        records.push_back({name, "txt", place, "basecvs"});
    }
}

void addSounds(Tree& resources, const fs::path& sounds) {
    std::map<std::string, std::string> loops;
    std::istringstream lines(readFile(sounds / "loops.txt"));
    for (std::string name, frames; lines >> name >> frames;) loops[name] = frames;

    pugi::xml_document list;
    pugi::xml_node items = list.append_child("sound").append_child("soundList");
    for (const fs::path& file : filesIn(sounds, ".mp3")) {
        const std::string name = file.stem();
        const std::string place = (name.starts_with("hero_") ? "sound/hero/" : "sound/") + name + ".mp3";
        resources.copy("image/" + place, file);
        pugi::xml_node item = items.append_child("soundItem");
        item.append_attribute("soundName") = name.c_str();
        item.append_attribute("soundClass") = 3;
        item.append_attribute("soundUrl") = place.c_str();
        if (loops.count(name)) item.append_attribute("loop") = loops[name].c_str();
    }
    resources.write("assets/sound.xml", textOf(list));
}

void addAtlases(std::vector<Record>& records, std::set<std::string> atlases, bool compressed) {
    std::map<std::string, std::string> groups;
    std::istringstream lines(readFile("groups.txt"));
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        std::istringstream words(line.substr(0, line.find('#')));
        std::string group;
        words >> group;
        for (std::string atlas; words >> atlas;) {
            if (!atlases.count(atlas))
                throw std::runtime_error("groups.txt:" + std::to_string(number) + ": there is no atlas '" + atlas +
                                         "'");
            groups[atlas] += group + ",";
        }
    }
    for (const std::string& atlas : atlases) {
        const std::string all = groups[atlas] + atlas, place = "texture/" + atlas;
        records.push_back({atlas + "_p", compressed ? "bin" : "img", place + (compressed ? ".atf" : ".png"), all});
        records.push_back({atlas + "_x", "txt", place + ".xml", all});
    }
}

std::string listOf(const std::vector<Record>& records) {
    pugi::xml_document list;
    pugi::xml_node rows = list.append_child("assets").append_child("resources");
    for (const Record& record : records) {
        const bool isTable = record.groups == "basecvs";
        pugi::xml_node row = rows.append_child("resource");
        row.append_attribute("name") = record.name.c_str();
        row.append_attribute("src") = record.place.c_str();
        row.append_attribute("inImageUrl") = isTable ? "false" : "true";
        row.append_attribute("type") = record.type.c_str();
        row.append_attribute("weight") = "-1";
        row.append_attribute("relateList") = record.groups.c_str();
        row.append_attribute("inPackage") = "";
    }
    return textOf(list);
}

}   // namespace assets
