// A folder as it shall be: what lies at which place.
#pragma once
#include "tools/build/kept.h"

#include <map>
#include <string>
#include <variant>
#include <vector>

namespace assets {

class Tree {
public:
    void copy(const std::string& place, const fs::path& file);
    void write(const std::string& place, std::string text);
    void replace(const std::string& place, const fs::path& file) { files_[place] = file; }   // or adds it
    bool has(const std::string& place) const { return files_.count(place); }
    std::string read(const std::string& place) const;
    std::vector<std::string> places() const;

    // Writes only what is new or has changed, and removes what it laid there before and no longer has.
    void lay(const fs::path& folder) const;

private:
    void add(const std::string& place, std::variant<fs::path, std::string> content);

    std::map<std::string, std::variant<fs::path, std::string>> files_;
};

}   // namespace assets
