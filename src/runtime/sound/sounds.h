// Music and effects. Files are decoded on other cores and kept as samples; what is played before that starts as soon
// as its samples are there. Every sound that plays has a channel of its own until it ends.
#pragma once

#include "runtime/base/clock.h"
#include "runtime/files/workers.h"
#include "runtime/sound/mixer.h"

#include <limits>

namespace zenka {

class Output;

// One sound file. Keep it as long as it may be played again.
class Sound : public Object {
private:
    friend class Sounds;
    friend class Voice;
    enum class State { DECODING, READY, BROKEN } state_ = State::DECODING;
    Samples samples_;
};

struct Play {
    static constexpr int FOR_EVER = std::numeric_limits<int>::max();

    double volume = 1;
    double from = 0;     // seconds
    double fadeIn = 0;   // seconds
    int times = 1;
};

// One sound that plays.
class Voice : public Object {
public:
    static constexpr EventName<> END{"voice_end"};   // it was played to its end, or its file is broken

    Voice(std::shared_ptr<Output> output, Sound* sound, const Play& how);

    // Seconds within the present round. To pause, keep this and stop; to go on, play from there.
    double position() const;
    void fade(double volume, double seconds);
    void stop(double seconds = 0);   // falls silent in that time and gives its channel back; raises nothing

private:
    friend class Sounds;
    void onDispose() override { stop(); }
    void start();   // its samples are there

    const std::shared_ptr<Output> output_;
    const Ref<Sound> sound_;
    Track track_;
};

class Sounds : public Object {
public:
    // SILENT is for tests: nothing is heard, and sounds play as fast as the clock goes.
    enum class Device { SPEAKERS, SILENT };

    Sounds(Clock* clock, Workers* workers, Device device = Device::SPEAKERS);

    bool hasOutput() const { return output_ != nullptr; }
    void onDeviceLost();                    // what plays goes on wherever the system plays now, or will
    void listenIn() { listened_ = true; }   // from now on a silent device mixes what nobody hears
    const std::vector<std::int16_t>& unheard() const { return unheard_; }   // its last frame step

    // The list of sounds tells after how many frames a piece of music repeats; its file is a little longer.
    Ref<Sound> load(const std::string& path, std::size_t loop = 0);

    // None if all channels are taken, or if there is no output.
    Ref<Voice> play(Sound* sound, const Play& how = {});

private:
    ~Sounds() override;
    void onDecoded(Sound* sound, Samples& samples);
    void onFrame();
    void playUnheard();

    const Ref<Clock> clock_;
    const Ref<Workers> workers_;
    const bool silent_;
    bool listened_ = false;
    const std::shared_ptr<Output> output_;   // none: there is no device
    std::vector<Ref<Voice>> voices_;
    std::vector<std::int16_t> unheard_;
    double due_ = 0;   // frames that a silent device has not played yet
};

}   // namespace zenka
