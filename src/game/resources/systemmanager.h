// The game's own settings on this device: sounds, quality, and what no longer opens by itself.
#pragma once

#include "runtime/base/object.h"
#include "runtime/files/store.h"

#include <optional>

namespace zenka {

class SystemManager : public Object {
public:
    static SystemManager* getInstance();

    void setStage();   // once, at the start: applies what is stored

    void saveVar(std::string_view key, const Value& value);
    Value getVar(std::string_view key) const;

    bool notOpenTaskPanel = false, notOpenTaskRewardPanel = false;
    void notPopTaskPanel() { saveVar("openTaskPanel", notOpenTaskPanel = true); }   // the key says the opposite
    void popTaskPanel() { saveVar("openTaskPanel", notOpenTaskPanel = false); }
    void notPopTaskRewardPanel() { saveVar("notOpenTaskRewardPanel", notOpenTaskRewardPanel = true); }
    void popTaskRewardPanel() { saveVar("notOpenTaskRewardPanel", notOpenTaskRewardPanel = false); }

    void openBgSound() { switchBgSound(true); }
    void closeBgSound() { switchBgSound(false); }
    bool isBgSoundOpen() const;
    void openEffectSound() { switchEffectSound(true); }
    void closeEffectSound() { switchEffectSound(false); }
    bool isEffectSoundOpen() const;

    // Only remembered: everything is drawn at one quality.
    void openHightQuality() { saveVar("hightQuality", hightQuality_ = true); }
    void closeHightQuality() { saveVar("hightQuality", hightQuality_ = false); }
    bool isHightQuality() const { return hightQuality_; }

private:
    void switchBgSound(bool on);
    void switchEffectSound(bool on);

    std::optional<Store> store_;
    bool hightQuality_ = true;
};

}   // namespace zenka
