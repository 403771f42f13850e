#include "game/resources/soundmanager.h"

#include "game/resources/resourcefacade.h"
#include "game/resources/system.h"
#include "runtime/device/program.h"
#include "runtime/files/xml.h"

#include <random>

namespace zenka {

namespace {
constexpr double FADE_IN = 3, FADE_OUT = 1, SETTLE = 1;   // seconds, of the background
constexpr int RANDOM_IDS = 100'000;

double seconds(double milliseconds) { return milliseconds / 1000; }
}   // namespace

SoundManager::SoundManager()
    : soundEnable_(System::getEffectSondEnabed()), bgSoundEnable_(System::getBackGroundSondEnabed()) {}

SoundManager* SoundManager::getInstance() {
    auto* const manager = program()->only<SoundManager>();
    if (!program()->sounds->hasOutput()) {
        manager->setSoundEnable(false);
        manager->setBgSoundEnable(false);
    }
    return manager;
}

void SoundManager::setSoundEnable(bool enabled) {
    if (std::exchange(soundEnable_, enabled) != enabled) System::setEffectSondEnabed(enabled);
}

void SoundManager::setBgSoundEnable(bool enabled) {
    if (std::exchange(bgSoundEnable_, enabled) != enabled) System::setBackGroundSondEnabed(enabled);
    if (enabled) continueBgSound();
    else stopBgSound(false);
}

// The list

void SoundManager::loadData(const std::string& base, std::string_view document) {
    const pugi::xml_document list = readXml(document);
    for (const pugi::xml_node item : list.document_element().child("soundList").children("soundItem"))
        addSound(base + item.attribute("soundUrl").value(), item.attribute("soundName").value(),
                 item.attribute("loop").as_uint());
}

bool SoundManager::addSound(const std::string& source, const std::string& name, std::size_t loop) {
    return sounds_.try_emplace(name, SoundObj{source, loop}).second;
}

SoundManager::SoundObj* SoundManager::find(std::string_view name) {
    const auto found = sounds_.find(name);
    return found == sounds_.end() ? nullptr : &found->second;
}

SoundManager::ChannelObj* SoundManager::findChannel(SoundObj& sound, int id) {
    const auto found = std::ranges::find(sound.channels, id, &ChannelObj::id);
    return found == sound.channels.end() ? nullptr : &*found;
}

// Effects

bool SoundManager::start(SoundObj& sound, ChannelObj& channel, const Play& how) {
    Sounds* const sounds = program()->sounds;
    if (!sound.sound) sound.sound = sounds->load(localPath(sound.source), sound.loop);
    const Ref<Voice> voice = sounds->play(sound.sound, how);
    if (!voice) return false;

    channel.voice = voice;
    channel.paused = false;
    listen(voice, Voice::END, &SoundManager::onEnd);
    return true;
}

int SoundManager::playSound(std::string_view name, double volume, double startTime, int loops) {
    SoundObj* const sound = soundEnable_ && !away_ ? find(name) : nullptr;
    if (!sound) return 0;

    ChannelObj channel{.volume = volume, .loops = loops};
    if (!start(*sound, channel, {.volume = volume, .from = seconds(startTime), .times = loops})) return 0;

    static std::minstd_rand chance;
    channel.id = std::max(1, toInt(program()->loop->times->steady() * 1000));
    while (findChannel(*sound, channel.id)) channel.id = static_cast<int>(chance() % (RANDOM_IDS - 1)) + 1;
    sound->channels.push_back(channel);
    return channel.id;
}

void SoundManager::onEnd(const Event& event) {
    if (background_.voice.get() == &event.source) {
        background_.voice = nullptr;
        return raise(BG_SOUND_COMPLETE);
    }
    for (auto& [name, sound] : sounds_)
        std::erase_if(sound.channels, [&](const ChannelObj& one) { return one.voice.get() == &event.source; });
}

void SoundManager::pause(ChannelObj& channel, double fade) {
    if (channel.paused || !channel.voice) return;
    channel.position = channel.voice->position();
    channel.voice->stop(fade);
    channel.paused = true;
}

template <class Do> void SoundManager::eachChannel(std::string_view name, int id, Do action) {
    SoundObj* const sound = find(name);
    if (!sound) return;
    for (ChannelObj& channel : sound->channels)
        if (id == -1 || channel.id == id) action(*sound, channel);
}

void SoundManager::stopSound(std::string_view name, int id) {
    eachChannel(name, id, [](SoundObj&, ChannelObj& channel) { pause(channel); });
}

void SoundManager::continueSound(std::string_view name, int id) {
    if (!soundEnable_) return;
    eachChannel(name, id, [this](SoundObj& sound, ChannelObj& channel) {
        if (channel.paused)
            start(sound, channel, {.volume = channel.volume, .from = channel.position, .times = channel.loops});
    });
}

void SoundManager::fadeSound(std::string_view name, int id, double volume, double seconds) {
    eachChannel(name, id, [&](SoundObj&, ChannelObj& channel) {
        channel.volume = volume;
        if (!channel.paused) channel.voice->fade(volume, seconds);
    });
}

bool SoundManager::isSoundPaused(std::string_view name, int id) const {
    const auto sound = sounds_.find(name);
    if (sound == sounds_.end()) return false;
    const auto channel = std::ranges::find(sound->second.channels, id, &ChannelObj::id);
    return channel != sound->second.channels.end() && channel->paused;
}

void SoundManager::stopAllSound() {
    for (const auto& [name, sound] : sounds_) stopSound(name);
}

void SoundManager::continueAllSound() {
    for (const auto& [name, sound] : sounds_) continueSound(name);
}

// The background

void SoundManager::playBgSound(const std::string& name, double volume, double startTime, int loops) {
    if (name.empty()) return;

    stopBgSound(false);
    if (SoundObj* const last = find(lastBgSound_); last && lastBgSound_ != name)
        last->sound = nullptr;   // a minute of music takes ten megabytes
    bgSound_ = lastBgSound_ = name;
    background_ = {.position = seconds(startTime), .volume = volume, .loops = loops};
    SoundObj* const sound = find(name);
    if (bgSoundEnable_ && sound && !away_)
        start(*sound, background_, {.volume = volume, .from = seconds(startTime), .fadeIn = FADE_IN, .times = loops});
}

void SoundManager::stopBgSound(bool fade, bool forget) {
    pause(background_, fade ? FADE_OUT : 0);
    if (!forget) return;
    background_ = {};
    bgSound_.clear();
}

// It comes back at full volume, and then finds its own.
void SoundManager::continueBgSound() {
    SoundObj* const sound = find(bgSound_);
    if (!bgSoundEnable_ || away_ || !background_.paused || !sound) return;

    if (start(*sound, background_, {.from = background_.position, .times = background_.loops}))
        program()->loop->timers->after(Clock::STEP,
                                       bind(&SoundManager::settle, background_.voice.get(), background_.volume));
}

void SoundManager::goAway() {
    away_ = true;
    stopAllSound();
    stopBgSound(false);
}

void SoundManager::comeBack() {
    away_ = false;
    continueBgSound();
}

void SoundManager::settle(Voice* voice, double volume) { voice->fade(volume, SETTLE); }

}   // namespace zenka
