// All that the player hears, by its name in the sound list: effects, as many at a time as there are channels, and one
// background sound. The player switches both on and off; the device remembers that.
#pragma once

#include "runtime/sound/sounds.h"

#include <map>

namespace zenka {

class SoundManager : public Object {
public:
    static constexpr EventName<> BG_SOUND_COMPLETE{"bg_sound_complete"};   // it was played to its end

    SoundManager();
    static SoundManager* getInstance();   // on a device without sound this switches everything off

    bool soundEnable() const { return soundEnable_; }
    void setSoundEnable(bool enabled);   // what plays goes on
    bool bgSoundEnable() const { return bgSoundEnable_; }
    void setBgSoundEnable(bool enabled);

    void loadData(const std::string& base, std::string_view document);   // "sound.xml"; its files lie under the base
    // False if there is one of that name already. A loop goes round after so many frames; 0: after all.
    bool addSound(const std::string& source, const std::string& name, std::size_t loop = 0);
    void removeSound(const std::string& name) { sounds_.erase(name); }

    // Gives the id of its channel, or 0 if nothing plays. Times are milliseconds; ids count within one sound.
    int playSound(std::string_view name, double volume = 0.3, double startTime = 0, int loops = 0);
    void stopSound(std::string_view name, int id = -1);   // holds its place; -1: all channels of the sound
    void continueSound(std::string_view name, int id = -1);
    void fadeSound(std::string_view name, int id, double volume = 0, double seconds = 1);
    bool isSoundPaused(std::string_view name, int id) const;
    void stopAllSound();
    void continueAllSound();

    void playBgSound(const std::string& name, double volume = 0.9, double startTime = 0, int loops = Play::FOR_EVER);
    void playLastBgSound() { playBgSound(lastBgSound_); }
    void stopBgSound(bool fade = true, bool forget = false);   // holds its place
    void continueBgSound();
    // The game is put away: effects end, and music that begins meanwhile waits until the player is back.
    void goAway();
    void comeBack();
    Voice* bgChannel() const { return background_.voice.get(); }

private:
    struct ChannelObj {
        int id = 0;
        Ref<Voice> voice = nullptr;
        double position = 0;   // seconds
        double volume = 1;
        int loops = 1;
        bool paused = true;
    };
    struct SoundObj {
        std::string source;
        std::size_t loop;
        Ref<Sound> sound = nullptr;   // from its first use on
        std::vector<ChannelObj> channels = {};
    };
    SoundObj* find(std::string_view name);
    static ChannelObj* findChannel(SoundObj& sound, int id);
    bool start(SoundObj& sound, ChannelObj& channel, const Play& how);
    static void pause(ChannelObj& channel, double fade = 0);
    template <class Do> void eachChannel(std::string_view name, int id, Do action);
    void onEnd(const Event& event);
    void settle(Voice* voice, double volume);

    bool soundEnable_, bgSoundEnable_, away_ = false;
    std::map<std::string, SoundObj, std::less<>> sounds_;
    ChannelObj background_;
    std::string bgSound_, lastBgSound_;
};

}   // namespace zenka
