#include "runtime/sound/sounds.h"

#include "tests/support/outside.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <numbers>
#include <SDL.h>

namespace zenka {

namespace {

std::size_t loopOf(const std::string& piece) {   // in frames
    std::ifstream list(SOUNDS "loops.txt");
    std::string name;
    for (std::size_t frames; list >> name >> frames;)
        if (name == piece) return frames;
    throw std::runtime_error(piece + " does not loop");
}

class Listener : public Object {
public:
    void hear(const Ref<Voice>& voice) { listen(voice, Voice::END, &Listener::onEnd); }
    int ends = 0;

private:
    void onEnd() { ++ends; }
};

class SoundsTest : public Outside {
protected:
    SoundsTest() { sounds->listenIn(); }
    void TearDown() override {
        sounds = nullptr;
        workers = nullptr;
        Outside::TearDown();
    }

    void play(double seconds) {
        for (double end = clock->now() + seconds - 1e-6; clock->now() < end;) {
            clock->turn(Clock::STEP);
            heard.insert(heard.end(), sounds->unheard().begin(), sounds->unheard().end());
        }
    }

    Ref<Sound> load(const std::string& file, std::size_t loop = 0) {
        Ref<Sound> sound = sounds->load(SOUNDS + file, loop);
        EXPECT_TRUE(until([&] { return !answers->awaited(); }));
        return sound;
    }

    // The loudest of what is left of 64 frames when all smooth waves are taken away.
    double loudestClick(std::size_t from, std::size_t to) const {
        double loudest = 0;
        for (std::size_t begin = from; begin < to; begin += 64) {
            double sum = 0;
            for (std::size_t i = 2 * begin; i < 2 * begin + 128; ++i) {
                const double bend = heard[i - 4] - 3.0 * heard[i - 2] + 3.0 * heard[i] - heard[i + 2];
                sum += bend * bend;
            }
            loudest = std::max(loudest, std::sqrt(sum / 128));
        }
        return loudest;
    }

    Ref<Workers> workers = make<Workers>(answers, 2);
    Ref<Sounds> sounds = make<Sounds>(clock, workers, Sounds::Device::SILENT);
    std::vector<std::int16_t> heard;
};

}   // namespace

// The file runs on behind the loop's end, so the same moments can be heard with a seam and without one.
TEST_F(SoundsTest, MusicGoesRoundWithoutASeam) {
    constexpr std::size_t BEFORE = Samples::RATE / 20, AFTER = Samples::RATE * 19 / 100;
    double stumble = 0;
    for (const std::string piece : {"main_scene", "login_scene", "fight_scene"}) {
        const std::size_t loop = loopOf(piece);
        const double seconds = static_cast<double>(loop) / Samples::RATE;
        const auto playFile = [&](std::size_t knownLoop, const Play& how, double length) {
            Ref<Sound> music = load(piece + ".mp3", knownLoop);
            Ref<Voice> voice = sounds->play(music, how);
            heard.clear();
            play(length);
            voice->stop();
            clock->turn(Clock::STEP);
        };

        playFile(0, {.from = seconds - 1}, 1.3);
        const double without = loudestClick(Samples::RATE - BEFORE, Samples::RATE + AFTER);
        playFile(loop, {.times = 3}, 3 * seconds);
        const double first = loudestClick(loop - BEFORE, loop + AFTER);
        const double second = loudestClick(2 * loop - BEFORE, 2 * loop + AFTER);
        EXPECT_LT(std::max(first, second), 1.1 * without) << piece;

        playFile(0, {.from = seconds - 1, .times = 2}, 1.5);
        stumble = std::max(stumble, loudestClick(Samples::RATE, Samples::RATE * 14 / 10) / without);
    }
    EXPECT_GT(stumble, 5) << "a whole file that goes round is heard to stumble, or the lines above say nothing";
}

TEST_F(SoundsTest, AnEffectIsHeardWhenItStarts) {
    for (const char* effect : {"click_button.mp3", "hammer_hit.mp3", "gate_hit.mp3", "stone_die.mp3"}) {
        heard.clear();
        Ref<Sound> sound = load(effect);
        Ref<Voice> voice = sounds->play(sound);
        play(0.2);
        const auto loud = [](int sample) { return std::abs(sample) > 300; };
        EXPECT_LT(std::ranges::find_if(heard, loud) - heard.begin(), 2 * Samples::RATE / 100) << effect;
    }
}

TEST_F(SoundsTest, MusicFadesOutAndGoesOnAtItsPlace) {
    Ref<Sound> music = load("main_scene.mp3");
    Ref<Voice> first = sounds->play(music);
    play(4);
    const std::vector<std::int16_t> straight = std::move(heard);

    first->stop();
    play(Clock::STEP);
    Ref<Voice> second = sounds->play(music, {.fadeIn = 1});
    play(2);
    const double place = second->position();
    EXPECT_EQ(place, 2);
    second->stop(1);
    play(2);
    EXPECT_EQ(std::count(heard.end() - Samples::RATE, heard.end(), 0), Samples::RATE) << "it has not fallen silent";

    heard.clear();
    Ref<Voice> third = sounds->play(music, {.from = place, .fadeIn = 0.5});
    play(2);
    EXPECT_TRUE(std::equal(heard.begin() + Samples::RATE, heard.end(), straight.begin() + 5 * Samples::RATE));
}

TEST_F(SoundsTest, AVolumeIsAShareOfTheFiles) {
    const Ref<Sound> blow = load("hammer_hit.mp3");
    const auto playAt = [&](double volume) {
        heard.clear();
        const Ref<Voice> voice = sounds->play(blow, {.volume = volume});
        play(0.2);
        voice->stop();
        play(Clock::STEP);
        return std::move(heard);
    };
    const auto full = playAt(0.4), quarter = playAt(0.1);
    ASSERT_EQ(full.size(), quarter.size());
    EXPECT_GT(std::ranges::max(full), 1000);
    for (std::size_t i = 0; i < full.size(); ++i) ASSERT_NEAR(quarter[i], full[i] / 4.0, 1.01) << i;
}

TEST_F(SoundsTest, AnEndIsToldOnceAndFreesItsChannel) {
    Ref<Sound> click = load("click_button.mp3");
    Ref<Listener> listener = make<Listener>();
    for (std::size_t i = 0; i < Mixer::MOST; ++i) listener->hear(sounds->play(click, {.volume = 0.3, .times = 2}));
    EXPECT_FALSE(sounds->play(click));
    EXPECT_TRUE(sounds->hasOutput());
    play(0.3);
    EXPECT_EQ(listener->ends, 0);
    play(1);
    EXPECT_EQ(listener->ends, int(Mixer::MOST));

    Ref<Voice> stopped = sounds->play(click);
    listener->hear(stopped);
    stopped->stop();
    Ref<Sound> missing = sounds->load(folder + "missing.mp3");
    listener->hear(sounds->play(missing));
    EXPECT_TRUE(until([&] { return !answers->awaited(); }));
    play(1);
    EXPECT_EQ(listener->ends, int(Mixer::MOST) + 1) << "a stopped sound says nothing, a broken one ends at once";
    expectedTrace = {"Workers failed at work for another core: there is no sound in " + folder + "missing.mp3"};
}

TEST_F(SoundsTest, SpeakersPlayByThemselvesOrAreNotThere) {
    const auto openWith = [&](const char* driver) {
        sounds = nullptr;
        freeReleased();
        SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, driver, SDL_HINT_OVERRIDE);
        sounds = make<Sounds>(clock, workers);
        SDL_ResetHint(SDL_HINT_AUDIODRIVER);
    };
    setenv("SDL_DISKAUDIOFILE", (folder + "heard").c_str(), 1);
    openWith("disk");
    Ref<Listener> listener = make<Listener>();
    Ref<Sound> click = sounds->load(SOUNDS "click_button.mp3");
    listener->hear(sounds->play(click));
    EXPECT_TRUE(until([&] { return listener->ends == 1; }));
    for (int lost = 1; lost <= 2; ++lost) {   // the next device plays
        sounds->onDeviceLost();
        listener->hear(sounds->play(click));
        EXPECT_TRUE(until([&] { return listener->ends == 1 + lost; }));
    }

    openWith("none");
    EXPECT_FALSE(sounds->hasOutput());
    click = sounds->load(SOUNDS "click_button.mp3");
    EXPECT_FALSE(sounds->play(click));
}

}   // namespace zenka
