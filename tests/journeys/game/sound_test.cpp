// What a player hears of his battles. The device keeps silent, but mixes all that would come out of it.
#include "game/resources/soundmanager.h"
#include "runtime/sound/sounds.h"
#include "tests/journeys/game/package.h"

#include <cmath>

namespace zenka {

namespace {

class Tape : public Object {
public:
    explicit Tape(Program* device) : sounds_(device->sounds) {
        sounds_->listenIn();
        listen(device->loop->timers, Clock::FRAME, &Tape::run);
    }
    std::vector<std::int16_t> take() { return std::exchange(heard_, {}); }

private:
    void run() { heard_.insert(heard_.end(), sounds_->unheard().begin(), sounds_->unheard().end()); }

    Sounds* const sounds_;
    std::vector<std::int16_t> heard_;
};

// In dB below the loudest that there is, in moments of 50 ms in which anything sounds.
struct Loudness {
    static constexpr double SILENCE = -50;
    double usual = SILENCE, strong = SILENCE, peak;

    explicit Loudness(const std::vector<std::int16_t>& heard) {
        constexpr std::size_t MOMENT = 2 * Samples::RATE / 20;
        std::vector<double> moments;
        double loudest = 1;
        for (std::size_t begin = 0; begin + MOMENT <= heard.size(); begin += MOMENT) {
            double power = 1;
            for (std::size_t i = begin; i < begin + MOMENT; ++i) {
                const double sample = heard[i];
                power += sample * sample, loudest = std::max(loudest, std::abs(sample));
            }
            if (const double level = decibels(std::sqrt(power / MOMENT)); level > SILENCE) moments.push_back(level);
        }
        peak = decibels(loudest);
        if (moments.empty()) return;
        std::ranges::sort(moments);
        usual = moments[moments.size() / 2], strong = moments[moments.size() * 9 / 10];
    }
    static double decibels(double sample) { return 20 * std::log10(sample / 32768); }
};

constexpr double TOO_LOUD = -0.1;   // dB: from here on it is cut off

class Heard : public PackageJourney {
protected:
    Loudness listenFor(double seconds, const std::string& what) {
        tape->take();
        wait(seconds);
        const Loudness loudness(tape->take());
        std::printf("%-26s usual %6.1f dB, strong %6.1f dB, peak %6.1f dB\n", what.c_str(), loudness.usual,
                    loudness.strong, loudness.peak);
        return loudness;
    }
    void fight(const std::string& where, const char* begin) {
        constexpr double CLEAR = 6;   // dB: twice the pressure
        SoundManager* const sounds = SoundManager::getInstance();
        wait(5);   // everybody has taken his place
        const Loudness music = listenFor(10, where + ", its music");
        tap(begin);
        sounds->setBgSoundEnable(false);
        wait(3);
        const Loudness blows = listenFor(20, where + ", its blows");
        sounds->setBgSoundEnable(true);
        const Loudness both = listenFor(20, where + ", both");
        EXPECT_GT(blows.strong, music.usual + CLEAR) << where << ": blows sink into the music";
        EXPECT_LT(both.peak, TOO_LOUD);
    }

    void TearDown() override {
        tape = nullptr;
        PackageJourney::TearDown();
    }
    Ref<Tape> tape = make<Tape>(device.get());
};

}   // namespace

TEST_F(Heard, BlowsStandOutFromTheMusic) {
    comeHome();
    const Loudness town = listenFor(10, "town, music alone");
    EXPECT_GT(town.usual, -26) << "too soft for a phone on the road";
    tap("CSM"), tap("mapBut3"), tap("point_3_4"), tap("zhandouButton");
    ASSERT_TRUE(reach("btn_oneKeyAddTowers", 300));
    tap("btn_oneKeyAddTowers");
    fight("a stage", "btn_begin");
}

TEST_F(Heard, ACrowdOfMonstersIsNotTooLoud) {
    comeHome();
    enterEndlessRun();
    fight("an endless run", "btn_autoFight");
    const Loudness crowd = listenFor(180, "an endless run, later");
    picture("crowd");
    EXPECT_LT(crowd.peak, TOO_LOUD);
}

}   // namespace zenka
