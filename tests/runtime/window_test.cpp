// The game's window and what else a device tells, on SDL's driver without a screen.
#include "runtime/device/activity.h"
#include "runtime/device/desktopextension.h"
#include "runtime/device/hostpage.h"
#include "runtime/device/motionsensor.h"
#include "runtime/device/program.h"
#include "runtime/device/window.h"
#include "runtime/display/input.h"
#include "tests/support/player.h"
#include "tests/support/screen.h"

#include <GLES3/gl3.h>
#include <unistd.h>

namespace zenka {
namespace {

class Windows : public Player {
protected:
    void TearDown() override {
        window = nullptr;
        Player::TearDown();
    }
    void tell(unsigned type, int what = 0) {
        SDL_Event event{};
        event.type = type;
        event.window.event = static_cast<Uint8>(what);
        SDL_PushEvent(&event);
        window->takeEvents();
    }

    const Screen driver;   // stays to the end
    Ref<Window> window = make<Window>(loop, "test");
};

TEST_F(Windows, ShowsTheSameAfterAPhoneTookItsContextAway) {
    game->addChild(make<Quad>(300.f, 200.f, 0x40a0ff))->setAlpha(0.5f);
    overlay->addChild(make<Quad>(100.f, 400.f, 0xffffff))->flatten();
    turn();
    const Pixels before = window->picture();
    EXPECT_GT(before.bytes[0], 0);

    SDL_Window* const shown = SDL_GL_GetCurrentWindow();
    SDL_GL_DeleteContext(SDL_GL_GetCurrentContext());
    SDL_GL_CreateContext(shown);
    tell(SDL_RENDER_DEVICE_RESET);
    turn();
    EXPECT_EQ(window->picture().bytes, before.bytes);
}

TEST_F(Windows, IsDrawnAgainWhenAnotherOneNoLongerLiesOverIt) {
    game->addChild(make<Quad>(2000.f, 2000.f, 0x40a0ff));
    turn();
    const auto corner = [] {
        std::uint32_t pixel = 0;
        glReadPixels(0, 0, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, &pixel);
        return pixel;
    };
    const std::uint32_t before = corner();
    glClear(GL_COLOR_BUFFER_BIT);
    ASSERT_NE(corner(), before);
    tell(SDL_WINDOWEVENT, SDL_WINDOWEVENT_EXPOSED);
    turn();
    EXPECT_EQ(corner(), before);
}

TEST_F(Windows, TellsOnceThatTheGameGoesAwayAndComesBack) {
    const auto ear = make<Ear>();
    ear->hear(loop, Activity::DEACTIVATE, "away");
    ear->hear(loop, Activity::ACTIVATE, "back");
    ear->hear(game->clock, Clock::FRAME, "step");
    tell(SDL_WINDOWEVENT, SDL_WINDOWEVENT_MINIMIZED), tell(SDL_APP_WILLENTERBACKGROUND);
    times->turn(100);
    tell(SDL_APP_DIDENTERFOREGROUND), tell(SDL_WINDOWEVENT, SDL_WINDOWEVENT_RESTORED);
    loop->turn();
    EXPECT_EQ(ear->heard, "away back") << "the time between does not count";

    keepAwake();
    EXPECT_FALSE(SDL_IsScreenSaverEnabled());
    tell(SDL_QUIT);
    turn();
    EXPECT_TRUE(loop->input->closed());
}

TEST_F(Windows, TheInputMethodRestsUntilAFieldIsTouched) {
    SDL_StartTextInput();   // SDL begins so, wherever there are keys
    window = nullptr, freeReleased();
    window = make<Window>(loop, "test");
    EXPECT_FALSE(SDL_IsTextInputActive());
}

TEST_F(Windows, ShowsNoMorePicturesThanTheDisplayAlsoWhereItsDriverDoesNotWait) {
    constexpr int PICTURES_OF_A_DISPLAY = 60;
    Display* const moving = game->addChild(make<Quad>(10, 10, 0xffffff));
    const auto start = std::chrono::steady_clock::now();
    for (int i = 0; i < PICTURES_OF_A_DISPLAY / 2; ++i) {
        window->takeEvents();
        moving->setX(static_cast<float>(i));
        turn();
    }
    EXPECT_GT(std::chrono::steady_clock::now() - start, std::chrono::milliseconds(450));
}

TEST_F(Windows, AnAnswerEndsItsSleep) {
    window->takeEvents();
    const auto come = [] { return SDL_HasEvents(SDL_FIRSTEVENT, SDL_LASTEVENT) == SDL_TRUE; };
    EXPECT_FALSE(come());
    loop->answers->soon(make<Ear>()->call("answer"));
    EXPECT_TRUE(come());
}

TEST_F(Windows, WithoutADisplayTheGameSaysSoAndDoesNotPlayUnseen) {
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    const auto start = [] {
        SDL_Quit();
        SDL_ClearHints();
        for (const char* name : {"SDL_VIDEODRIVER", "WAYLAND_DISPLAY"}) unsetenv(name);
        setenv("DISPLAY", "nowhere", 1);
        try {
            const auto other = make<MainLoop>();
            const auto unseen = make<Window>(other, "test");
        } catch (const std::runtime_error& error) {
            std::fputs(error.what(), stderr);
            _exit(1);
        }
        _exit(0);
    };
    EXPECT_EXIT(start(), testing::ExitedWithCode(1), "there is no display");
}

TEST(Devices, AMovedDeviceIsFeltInMultiplesOfItsWeight) {
    struct Shaken : Object {
        explicit Shaken(MotionSensor* sensor) { listen(sensor, MotionSensor::UPDATE, &Shaken::feel); }
        void feel(const MotionSensor::Acceleration& felt) { last = felt; }
        MotionSensor::Acceleration last{};
    };
    const auto sensor = make<MotionSensor>();
    setMotionSensor(sensor);
    const auto shaken = make<Shaken>(sensor);
    SDL_Event event{};
    EXPECT_FALSE(giveMotion(event));
    event.type = SDL_SENSORUPDATE;
    event.sensor.data[1] = -2 * SDL_STANDARD_GRAVITY;
    EXPECT_TRUE(giveMotion(event));
    EXPECT_NEAR(shaken->last.y, -2, 1e-6);
    setMotionSensor(nullptr);
}

TEST(Devices, AnInstallerIsHandedToTheSystemAndWhatADesktopLacksDoesNothing) {
    const auto device = make<Program>(make<MainLoop>(), Program::SILENT);
    const auto extension = make<DesktopExtension>();
    std::string opened;
    setBrowser([&](const std::string& address) { opened = address; });
    extension->call("InstallApp", {"/data/kv.apk"});
    setBrowser({});
    EXPECT_EQ(opened, "file:///data/kv.apk");
    EXPECT_FALSE(extension->call("Vibrate", {500}).has());
    device->loop->game->dispose(), device->loop->overlay->dispose();
}

}   // namespace
}   // namespace zenka
