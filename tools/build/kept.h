// Results that took time are kept for all builds of this machine, under a sum of all that they were made from.
#pragma once
#include <filesystem>
#include <functional>
#include <string>

namespace assets {

namespace fs = std::filesystem;

class Keep {
public:
    Keep();   // ~/.cache/zenka, or where XDG_CACHE_HOME points

    const fs::path folder;

    // The file or folder made from what the key names. make() gets the place to write to if nobody has made it yet.
    fs::path get(const std::string& kind, const std::string& key,
                 const std::function<void(const fs::path&)>& make) const;
};

std::string sumOf(std::string_view bytes);    // SHA-256, in hexadecimal
std::string readFile(const fs::path& file);   // these two fail with the name of the file
void writeFile(const fs::path& file, std::string_view bytes);

}   // namespace assets
