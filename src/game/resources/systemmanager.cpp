#include "game/resources/systemmanager.h"

#include "game/resources/soundmanager.h"
#include "runtime/device/program.h"

namespace zenka {

SystemManager* SystemManager::getInstance() { return program()->only<SystemManager>(); }

// What was never switched off stays as it is: the sounds as their manager remembers them.
void SystemManager::setStage() {
    store_.emplace(program()->dataFolder, "zenka_battle");
    const auto isOff = [this](std::string_view key) { return getVar(key).has() && !getVar(key).asFlag(); };
    if (isOff("soundEnabled")) closeEffectSound();
    if (isOff("bgSoundEnabled")) closeBgSound();
    if (isOff("hightQuality")) closeHightQuality();
    notOpenTaskPanel = getVar("openTaskPanel").asFlag();
    notOpenTaskRewardPanel = getVar("notOpenTaskRewardPanel").asFlag();
}

void SystemManager::saveVar(std::string_view key, const Value& value) {
    if (!store_) throw std::logic_error("the settings are not open yet");
    store_->set(key, value);
    (void)store_->save();   // a disk that refuses costs the setting and nothing else
}

Value SystemManager::getVar(std::string_view key) const { return store_ ? (*store_)[key] : Value(); }

bool SystemManager::isBgSoundOpen() const { return SoundManager::getInstance()->bgSoundEnable(); }

void SystemManager::switchBgSound(bool on) {
    SoundManager::getInstance()->setBgSoundEnable(on);   // which stops or resumes it
    saveVar("bgSoundEnabled", on);
}

bool SystemManager::isEffectSoundOpen() const { return SoundManager::getInstance()->soundEnable(); }

void SystemManager::switchEffectSound(bool on) {
    SoundManager* const sounds = SoundManager::getInstance();
    sounds->setSoundEnable(on);
    saveVar("soundEnabled", on);
    if (on) sounds->continueAllSound();
    else sounds->stopAllSound();
}

}   // namespace zenka
