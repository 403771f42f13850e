#include "runtime/sound/sounds.h"

#include <algorithm>
#include <cmath>
#include <SDL.h>
#include <SDL_mixer.h>
#include <stdexcept>

namespace zenka {

namespace {

constexpr int BLOCK = 1024;              // frames that the device asks for at a time: 23 ms
constexpr std::size_t MP3_LEAD = 1105;   // frames of silence that the format puts in front: a blow would be heard late
constexpr double SOFTLY = 0.005;         // seconds; a sound that starts or stops in its middle would click

std::size_t framesIn(double seconds) {
    return static_cast<std::size_t>(std::lround(std::max(0.0, seconds) * Samples::RATE));
}

}   // namespace

// The device and what it plays. Decoding needs the device, so whoever decodes keeps it open.
class Output {
public:
    static std::shared_ptr<Output> open(bool silent);
    ~Output();

    bool openNext();   // false if there is none
    Mixer mixer;

private:
    static void fill(void* mixer, Uint8* bytes, int size) {
        static_cast<Mixer*>(mixer)->mix(reinterpret_cast<std::int16_t*>(bytes), static_cast<std::size_t>(size) / 4);
    }
    SDL_AudioDeviceID next_ = 0;   // in place of a lost one; that stays open for decoding
};

std::shared_ptr<Output> Output::open(bool silent) {
    if (silent) SDL_SetHint(SDL_HINT_AUDIODRIVER, "dummy");
    const bool there = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0;
    if (silent) SDL_ResetHint(SDL_HINT_AUDIODRIVER);
    if (!there) return nullptr;
    if (Mix_OpenAudioDevice(Samples::RATE, AUDIO_S16SYS, 2, BLOCK, nullptr, 0) != 0) {
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        return nullptr;
    }

    Mix_Init(MIX_INIT_MP3);
    Mix_AllocateChannels(0);   // it opens the device and decodes; all mixing is ours
    const auto output = std::make_shared<Output>();
    if (!silent) Mix_HookMusic(&fill, &output->mixer);
    return output;
}

bool Output::openNext() {
    const SDL_AudioSpec wanted{.freq = Samples::RATE,
                               .format = AUDIO_S16SYS,
                               .channels = 2,
                               .samples = BLOCK,
                               .callback = &fill,
                               .userdata = &mixer};
    const SDL_AudioDeviceID next = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (next == 0) return false;
    Mix_HookMusic(nullptr, nullptr);
    if (next_ != 0) SDL_CloseAudioDevice(next_);
    next_ = next;
    SDL_PauseAudioDevice(next, 0);
    return true;
}

Output::~Output() {
    if (next_ != 0) SDL_CloseAudioDevice(next_);
    Mix_HookMusic(nullptr, nullptr);
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

Voice::Voice(std::shared_ptr<Output> output, Sound* sound, const Play& how)
    : output_(std::move(output)), sound_(sound) {
    track_.place = framesIn(how.from);
    track_.times = std::max(1, how.times);
    track_.aim = static_cast<float>(how.volume);
    track_.fading = framesIn(how.from > 0 ? std::max(how.fadeIn, SOFTLY) : how.fadeIn);
    track_.volume = track_.fading > 0 ? 0 : track_.aim;
}

void Voice::start() {
    const auto held = output_->mixer.hold();
    track_.place %= sound_->samples_.round();
    track_.samples = &sound_->samples_;
}

double Voice::position() const {
    const auto held = output_->mixer.hold();
    const std::size_t place = track_.samples ? track_.place % track_.samples->round() : track_.place;
    return static_cast<double>(place) / Samples::RATE;
}

void Voice::fade(double volume, double seconds) {
    const auto held = output_->mixer.hold();
    if (track_.leaving) return;
    track_.aim = static_cast<float>(volume);
    track_.fading = framesIn(std::max(seconds, SOFTLY));
}

void Voice::stop(double seconds) {
    const auto held = output_->mixer.hold();
    track_.aim = 0;
    track_.fading = framesIn(std::max(seconds, SOFTLY));
    track_.leaving = true;
    if (!track_.samples) track_.ended = true;
}

Sounds::Sounds(Clock* clock, Workers* workers, Device device)
    : clock_(clock), workers_(workers), silent_(device == Device::SILENT), output_(Output::open(silent_)) {
    if (output_) listen(clock, Clock::FRAME, &Sounds::onFrame);
}

Sounds::~Sounds() {
    for (Voice* voice : voices_) output_->mixer.remove(&voice->track_);
}

void Sounds::onDeviceLost() {
    constexpr double AGAIN = 5;   // seconds
    if (!output_->openNext()) clock_->after(AGAIN, bind(&Sounds::onDeviceLost));
}

Ref<Sound> Sounds::load(const std::string& path, std::size_t loop) {
    const auto sound = make<Sound>();
    if (!output_) return sound;

    const auto decode = [path, loop, output = output_] {
        const std::unique_ptr<Mix_Chunk, void (*)(Mix_Chunk*)> chunk(Mix_LoadWAV(path.c_str()), &Mix_FreeChunk);
        if (!chunk || chunk->alen < 4) throw std::runtime_error("there is no sound in " + path);
        Samples samples;
        samples.loop = loop;
        const std::size_t frames = chunk->alen / 4, lead = path.ends_with(".mp3") ? std::min(MP3_LEAD, frames - 1) : 0;
        const auto* const first = reinterpret_cast<const std::int16_t*>(chunk->abuf);
        samples.data.assign(first + 2 * lead, first + 2 * frames);
        return samples;
    };
    workers_->run(decode, bind(&Sounds::onDecoded, sound.get()));
    return sound;
}

void Sounds::onDecoded(Sound* sound, Samples& samples) {
    sound->state_ = samples.data.empty() ? Sound::State::BROKEN : Sound::State::READY;
    sound->samples_ = std::move(samples);
    if (sound->state_ == Sound::State::BROKEN) return;   // whoever plays it ends with the next frame step

    for (Voice* voice : voices_)
        if (voice->sound_ == sound) voice->start();
}

Ref<Voice> Sounds::play(Sound* sound, const Play& how) {
    if (!output_) return nullptr;

    auto voice = make<Voice>(output_, sound, how);
    if (sound->state_ == Sound::State::READY) voice->start();
    if (!output_->mixer.add(&voice->track_)) return nullptr;
    voices_.push_back(voice);
    return voice;
}

void Sounds::onFrame() {
    if (silent_) playUnheard();

    std::vector<Ref<Voice>> ended;
    const auto over = [](Voice* voice) { return voice->track_.ended || voice->sound_->state_ == Sound::State::BROKEN; };
    {
        const auto held = output_->mixer.hold();
        std::ranges::copy_if(voices_, std::back_inserter(ended), over);
    }
    for (Voice* voice : ended) {
        output_->mixer.remove(&voice->track_);
        std::erase(voices_, voice);
        if (!voice->track_.leaving) voice->raise(Voice::END);
    }
}

void Sounds::playUnheard() {
    due_ += Samples::RATE * Clock::STEP;
    const auto frames = static_cast<std::size_t>(due_);
    due_ -= static_cast<double>(frames);
    if (!listened_) return output_->mixer.pass(frames);
    unheard_.resize(2 * frames);
    output_->mixer.mix(unheard_.data(), frames);
}

}   // namespace zenka
