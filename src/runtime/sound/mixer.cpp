#include "runtime/sound/mixer.h"

#include <algorithm>
#include <cmath>

namespace zenka {

namespace {

// A packed loop begins blurred, and runs on into its second round instead. So it jumps back from in there.
constexpr std::size_t RUN_ON = Samples::RATE / 10;

// Many blows at once are turned down together, and come back within a fifth of a second: cut off, they would crackle.
constexpr float CEILING = 29'000, COMES_BACK = 15.0f / Samples::RATE;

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
    for (std::size_t i = 0; i < 2 * frames; i += 2) {
        const float loudest = LOUDER * std::max(std::abs(sum_[i]), std::abs(sum_[i + 1]));
        held_ = std::min(held_ + (1 - held_) * COMES_BACK, CEILING / std::max(loudest, CEILING));
        for (const std::size_t side : {i, i + 1})
            out[side] = static_cast<std::int16_t>(std::lrint(LOUDER * held_ * sum_[side]));
    }
}

void Mixer::pass(std::size_t frames) {
    const auto held = hold();
    for (Track* track : tracks_)
        if (track->samples && !track->ended) addUp(*track, nullptr, frames);
}

}   // namespace zenka
