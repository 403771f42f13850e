#include "runtime/files/store.h"

#include "runtime/base/errors.h"
#include "runtime/files/file.h"
#include "runtime/files/json.h"

namespace zenka {

namespace {

// Some names end with an id from the server, so nothing in them may act as a path.
std::string fileName(std::string_view name) {
    std::string safe;
    for (const char letter : name) {
        const auto byte = static_cast<unsigned char>(letter);
        const bool plain = (letter >= '0' && letter <= '9') || (letter >= 'a' && letter <= 'z') ||
                           (letter >= 'A' && letter <= 'Z') || letter == '_' || letter == '-' ||
                           (letter == '.' && !safe.empty());
        if (plain) safe += letter;
        else safe += {'%', "0123456789ABCDEF"[byte >> 4], "0123456789ABCDEF"[byte & 15]};
    }
    return safe + ".json";
}

}   // namespace

Store::Store(const std::filesystem::path& folder, std::string_view name) : file_(folder / fileName(name)) {
    try {
        const auto text = readOwnFile(file_);
        wasRead_ = true;
        if (!text) return;
        const Value stored = readJson(*text);
        if (stored.kind() != Value::MAP) throw DataError("no list of settings");
        values_ = stored;
    } catch (const std::runtime_error&) {
        reportError("Store", file_.filename().c_str());
    }
}

bool Store::save() const { return wasRead_ && replaceFile(file_, writeJson(values_)); }

}   // namespace zenka
