#include "tools/build/tree.h"

#include <sstream>
#include <stdexcept>

namespace assets {
namespace {

// A copy bears the time of what it was made from. That tells it from a copy of anything else.
void copyFile(const fs::path& from, const fs::path& to) {
    const auto time = fs::last_write_time(from);
    if (fs::exists(to) && fs::file_size(to) == fs::file_size(from) && fs::last_write_time(to) == time) return;
    fs::remove(to);
    fs::copy_file(from, to);
    fs::last_write_time(to, time);
}

void writeText(const fs::path& file, const std::string& text) {
    if (fs::exists(file) && readFile(file) == text) return;
    writeFile(file, text);
}

}   // namespace

void Tree::add(const std::string& place, std::variant<fs::path, std::string> content) {
    if (!files_.emplace(place, std::move(content)).second) throw std::runtime_error("two files want to be " + place);
}
void Tree::copy(const std::string& place, const fs::path& file) { add(place, file); }
void Tree::write(const std::string& place, std::string text) { add(place, std::move(text)); }

std::string Tree::read(const std::string& place) const {
    const auto& content = files_.at(place);
    const fs::path* file = std::get_if<fs::path>(&content);
    return file ? readFile(*file) : std::get<std::string>(content);
}

std::vector<std::string> Tree::places() const {
    std::vector<std::string> all;
    for (const auto& [place, content] : files_) all.push_back(place);
    return all;
}

void Tree::lay(const fs::path& folder) const {
    const fs::path list = folder.string() + ".txt";   // what was laid last time: only that may go again
    if (fs::exists(list)) {
        std::istringstream places(readFile(list));
        for (std::string place; std::getline(places, place);)
            if (!has(place)) fs::remove(folder / place);
    }
    std::string places;
    for (const auto& [place, content] : files_) places += place + "\n";
    fs::create_directories(folder);
    writeText(list, places);

    for (const auto& [place, content] : files_) {
        const fs::path file = folder / place;
        fs::create_directories(file.parent_path());
        if (const fs::path* from = std::get_if<fs::path>(&content)) copyFile(*from, file);
        else writeText(file, std::get<std::string>(content));
    }
}

}   // namespace assets
