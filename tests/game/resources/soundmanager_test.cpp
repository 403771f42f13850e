#include "game/resources/soundmanager.h"
#include "game/resources/systemmanager.h"
#include "runtime/sound/sounds.h"
#include "tests/game/resources/shelf.h"

namespace zenka {
namespace {

// A sound of so many seconds, one even tone.
std::string wave(double seconds) {
    const auto number = [](std::uint32_t value, int bytes) {
        std::string text;
        for (; bytes-- > 0; value >>= 8) text += static_cast<char>(value);
        return text;
    };
    const auto frames = static_cast<std::uint32_t>(seconds * Samples::RATE);
    std::string file = "RIFF" + number(36 + frames * 4, 4) + "WAVEfmt " + number(16, 4) + number(1, 2) + number(2, 2) +
                       number(Samples::RATE, 4) + number(Samples::RATE * 4, 4) + number(4, 2) + number(16, 2) + "data" +
                       number(frames * 4, 4);
    for (std::uint32_t i = 0; i < frames * 2; ++i) file += number(8000, 2);
    return file;
}

class SoundsByName : public Shelf {
protected:
    SoundsByName() {
        device->sounds->listenIn();
        write("short.wav", wave(0.5)), write("long.wav", wave(4));
        manager()->loadData(folder, R"(<sound><soundList>
            <soundItem soundName="click" soundClass="3" soundUrl="short.wav"/>
            <soundItem soundName="click" soundClass="3" soundUrl="long.wav"/>
            <soundItem soundName="town" soundClass="3" soundUrl="long.wav"/></soundList></sound>)");
    }
    static SoundManager* manager() { return SoundManager::getInstance(); }
    void wait(double seconds) {
        settle();
        for (; seconds > 1e-9; seconds -= Clock::STEP) turn(Clock::STEP);
    }
};

TEST_F(SoundsByName, EffectsHaveChannelsOfTheirOwn) {
    const int first = manager()->playSound("click"), second = manager()->playSound("click");
    EXPECT_NE(first, 0);
    EXPECT_NE(second, 0);
    EXPECT_NE(first, second);
    EXPECT_EQ(manager()->playSound("nobody"), 0);

    wait(0.25);
    manager()->stopSound("click", second);
    wait(1);
    EXPECT_TRUE(manager()->isSoundPaused("click", second));   // the first one has ended
    manager()->continueSound("click", second);
    EXPECT_FALSE(manager()->isSoundPaused("click", second));
    wait(1);
    manager()->stopSound("click");
    EXPECT_FALSE(manager()->isSoundPaused("click", second));
}

TEST_F(SoundsByName, MusicFadesInAndGoesOnAtItsPlace) {
    constexpr double FULL = 8000 * 0.9 * Mixer::LOUDER;
    manager()->playBgSound("town");
    wait(2);
    const double place = manager()->bgChannel()->position();
    EXPECT_NEAR(place, 2, 0.2);
    EXPECT_LT(device->sounds->unheard()[0], FULL * 0.75);   // two of three seconds
    manager()->stopBgSound(false);
    wait(1);
    EXPECT_EQ(device->sounds->unheard()[0], 0);
    manager()->continueBgSound();
    EXPECT_NEAR(manager()->bgChannel()->position(), place, 0.01);
    wait(2);
    EXPECT_NEAR(device->sounds->unheard()[0], FULL, 100);
    manager()->playBgSound("");
    EXPECT_GT(device->sounds->unheard()[0], 0);
}

TEST_F(SoundsByName, MusicThatWasSwitchedOffBeginsWhenItIsSwitchedOn) {
    manager()->setBgSoundEnable(false);
    manager()->playBgSound("town");
    EXPECT_FALSE(manager()->bgChannel());
    manager()->setBgSoundEnable(true);
    ASSERT_TRUE(manager()->bgChannel());
    EXPECT_EQ(manager()->bgChannel()->position(), 0);
}

TEST_F(SoundsByName, TheSwitchesOutliveTheProgram) {
    manager()->setSoundEnable(false);
    EXPECT_EQ(manager()->playSound("click"), 0);
    SystemManager::getInstance()->setStage();
    SystemManager::getInstance()->closeBgSound();
    SystemManager::getInstance()->notPopTaskPanel();

    device = nullptr;
    freeReleased();
    device = make<Program>(loop, Program::SILENT);
    device->dataFolder = folder;
    EXPECT_FALSE(manager()->soundEnable());
    EXPECT_FALSE(manager()->bgSoundEnable());
    SystemManager::getInstance()->setStage();
    EXPECT_TRUE(SystemManager::getInstance()->notOpenTaskPanel);
    EXPECT_TRUE(SystemManager::getInstance()->getVar("openTaskPanel").asFlag());
    EXPECT_TRUE(SystemManager::getInstance()->isHightQuality());
}

}   // namespace
}   // namespace zenka
