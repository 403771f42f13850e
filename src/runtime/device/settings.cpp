#include "runtime/device/settings.h"

#include "runtime/files/file.h"
#include "runtime/files/json.h"

namespace zenka {

namespace {
Value& all() {
    static Value settings{Value::Map()};
    return settings;
}
}   // namespace

void readSettings(const std::string& installFolder) {
    const auto shipped = readFile(installFolder + "settings.json");
    if (!shipped) throw DataError("the installation has no settings.json");
    all() = readJson(*shipped);
    if (const auto addresses = readFile(installFolder + "addresses.json")) {
        const Value local = readJson(*addresses);
        for (const auto& [name, value] : local.map()) all().set(name, value);
    }
}

void changeSetting(std::string_view name, const Value& value) { all().set(name, value); }

bool hasSetting(std::string_view name) { return all().find(name); }

Value setting(std::string_view name) {
    const Value* found = all().find(name);
    if (!found) throw std::runtime_error("the installation lacks the setting \"" + std::string(name) + "\"");
    return *found;
}

}   // namespace zenka
