#include "tools/build/kept.h"

#include "tools/ondisk.h"

#include <cstdlib>
#include <fstream>
#include <openssl/sha.h>
#include <stdexcept>
#include <unistd.h>

namespace assets {
namespace {

fs::path keepFolder() {
    if (const char* shared = std::getenv("XDG_CACHE_HOME"); shared && *shared) return fs::path(shared) / "zenka";
    if (const char* home = std::getenv("HOME"); home && *home) return fs::path(home) / ".cache/zenka";
    return fs::temp_directory_path() / "zenka";
}

}   // namespace

Keep::Keep() : folder(keepFolder()) {}

fs::path Keep::get(const std::string& kind, const std::string& key,
                   const std::function<void(const fs::path&)>& make) const {
    const fs::path place = folder / kind / key.substr(0, 2) / key;
    if (fs::exists(place)) return place;

    // Made aside, so that nobody ever finds half of it.
    const fs::path draft = place.string() + "." + std::to_string(getpid());
    fs::create_directories(place.parent_path());
    fs::remove_all(draft);
    make(draft);
    putOnDisk(draft);
    std::error_code isThere;   // another build was quicker, with the same result
    fs::rename(draft, place, isThere);
    fs::remove_all(draft);
    return place;
}

std::string sumOf(std::string_view bytes) {
    unsigned char digest[SHA256_DIGEST_LENGTH];
    SHA256(reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size(), digest);
    std::string text;
    for (const unsigned char byte : digest)
        text += "0123456789abcdef"[byte >> 4], text += "0123456789abcdef"[byte & 15];
    return text;
}

std::string readFile(const fs::path& file) {
    std::ifstream in(file, std::ios::binary);
    std::string bytes{std::istreambuf_iterator<char>(in), {}};
    if (!in) throw std::runtime_error("cannot read " + file.string());
    return bytes;
}

void writeFile(const fs::path& file, std::string_view bytes) {
    std::ofstream out(file, std::ios::binary);
    out.write(bytes.data(), std::streamsize(bytes.size()));
    out.close();
    if (!out) throw std::runtime_error("cannot write " + file.string());
}

}   // namespace assets
