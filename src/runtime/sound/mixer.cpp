#include "runtime/sound/mixer.h"

#include <algorithm>
#include <cmath>

namespace zenka {

namespace {

// A packed loop begins blurred, and runs on into its second round instead. So it jumps back from in there.
constexpr std::size_t RUN_ON = Samples::RATE / 10;

// Without a sum, the track only goes on.
void addUp(Track& track, float* sum, std::size_t frames) {
    const Samples& samples = *track.samples;
    while (frames > 0 && !track.ended) {
        const bool again = track.times > 1;
        const std::size_t end = again ? std::min(samples.round() + RUN_ON, samples.frames()) : samples.round();
        std::size_t count = std::min(frames, end - std::min(track.place, end));
        if (track.fading > 0) count = std::min(count, track.fading);

        const float step = track.fading > 0 ? (track.aim - track.volume) / static_cast<float>(track.fading) : 0;
        if (sum) {
            const std::int16_t* from = samples.data.data() + 2 * track.place;
            for (std::size_t i = 0; i < count; ++i) {
                const float volume = track.volume + step * static_cast<float>(i);
                sum[2 * i] += volume * from[2 * i];
                sum[2 * i + 1] += volume * from[2 * i + 1];
            }
            sum += 2 * count;
        }
        frames -= count;
        track.place += count;
        if (track.fading > 0) {
            track.fading -= count;
            track.volume = track.fading > 0 ? track.volume + step * static_cast<float>(count) : track.aim;
            track.ended = track.fading == 0 && track.leaving;
        }
        if (track.place < end) continue;
        if (again) {
            track.place -= samples.round();
            --track.times;
        } else {
            track.ended = true;
        }
    }
}

}   // namespace

bool Mixer::add(Track* track) {
    const auto held = hold();
    if (tracks_.size() == MOST) return false;
    tracks_.push_back(track);
    return true;
}

void Mixer::remove(Track* track) {
    const auto held = hold();
    std::erase(tracks_, track);
}

void Mixer::mix(std::int16_t* out, std::size_t frames) {
    sum_.assign(2 * frames, 0);
    {
        const auto held = hold();
        for (Track* track : tracks_)
            if (track->samples && !track->ended) addUp(*track, sum_.data(), frames);
    }
    for (std::size_t i = 0; i < 2 * frames; ++i)
        out[i] = static_cast<std::int16_t>(std::lrint(std::clamp(sum_[i], -32768.0f, 32767.0f)));
}

void Mixer::pass(std::size_t frames) {
    const auto held = hold();
    for (Track* track : tracks_)
        if (track->samples && !track->ended) addUp(*track, nullptr, frames);
}

}   // namespace zenka
