#include "game/resources/system.h"

#include "runtime/base/errors.h"
#include "runtime/device/program.h"
#include "runtime/files/secrets.h"
#include "runtime/files/store.h"

namespace zenka {

namespace {

Store open() { return Store(program()->dataFolder, "zenka"); }

bool isOn(std::string_view key, bool unlessSet) {
    const Store store = open();
    return store[key].has() ? store[key].asFlag() : unlessSet;
}

// A disk that refuses costs the setting and nothing else.
void keep(std::string_view key, const Value& value) {
    Store store = open();
    if (store[key].kind() == value.kind() && store[key] == value) return;
    store.set(key, value);
    (void)store.save();
}

}   // namespace

bool System::getEffectSondEnabed() { return isOn("effectSondEnabed", true); }
void System::setEffectSondEnabed(bool enabled) { keep("effectSondEnabed", enabled); }
bool System::getBackGroundSondEnabed() { return isOn("backGroundSondEnabed", true); }
void System::setBackGroundSondEnabed(bool enabled) { keep("backGroundSondEnabed", enabled); }

std::string System::getUserName() { return open()["gameusername"].asText(); }
void System::setUserName(const std::string& name) { keep("gameusername", name); }
bool System::isVoluntarilyLanding() { return isOn("voluntarilyLanding", false); }
void System::setVoluntarilyLanding(bool enabled) { keep("voluntarilyLanding", enabled); }

std::string System::getCode() { return Secrets(program()->dataFolder).get("code"); }
void System::setCode(const std::string& code) { (void)Secrets(program()->dataFolder).set("code", code); }

}   // namespace zenka
