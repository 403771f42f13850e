// The real window on a display, as a player has it before him. Other journeys draw without one, so only here a picture
// can fail to reach the screen.
#include "runtime/device/window.h"
#include "runtime/files/file.h"
#include "tests/journeys/game/package.h"

#include <thread>

namespace zenka {
namespace {

// A display of the test's own. It says its number when it is there, and goes with the last program that shows something.
class VirtualDisplay {
public:
    VirtualDisplay(const std::string& folder, ScreenSize size) : file_(folder + "Xvfb_screen0") {
        const std::string command = "exec timeout 600 Xvfb -displayfd 1 -terminate -nolisten tcp -fbdir " + folder +
                                    " -screen 0 " + std::to_string(size.width) + "x" + std::to_string(size.height) +
                                    "x24 2> /dev/null";
        std::FILE* const said = popen(command.c_str(), "r");
        int number = -1;
        if (!said || std::fscanf(said, "%d", &number) != 1) throw std::runtime_error("no virtual display starts");
        setenv("DISPLAY", (":" + std::to_string(number)).c_str(), 1);
        setenv("SDL_VIDEODRIVER", "x11", 1);
        // The driver stays to the end of the program, or what it keeps would look lost.
        if (SDL_Init(SDL_INIT_VIDEO) != 0 || SDL_GL_LoadLibrary(nullptr) != 0) throw std::runtime_error(SDL_GetError());
    }

    // What stands on it. Its file has a head of big-endian numbers, a list of colours, and rows of blue, green and red.
    Pixels look() const {
        const std::string file = *readFile(file_);
        const auto head = [&](std::size_t index) {
            std::size_t number = 0;
            for (std::size_t i = 0; i < 4; ++i) number = number << 8 | static_cast<std::uint8_t>(file[4 * index + i]);
            return number;
        };
        const std::size_t width = head(4), height = head(5), row = head(12), start = head(0) + 12 * head(19);
        Pixels pixels{static_cast<int>(width), static_cast<int>(height), {}};
        for (std::size_t y = 0; y < height; ++y)
            for (std::size_t x = 0; x < width; ++x)
                for (const std::size_t part : {2, 1, 0, 3})
                    pixels.bytes.push_back(static_cast<std::uint8_t>(file[start + y * row + 4 * x + part]));
        return pixels;
    }

private:
    const std::string file_;
};

// How far two pictures are from each other, of 255.
double difference(const Pixels& one, const Pixels& other) {
    if (one.width != other.width || one.height != other.height) return 255;
    double sum = 0;
    for (std::size_t i = 0; i < one.bytes.size(); ++i)
        if (i % 4 != 3) sum += std::abs(one.bytes[i] - other.bytes[i]);
    return sum / (static_cast<double>(one.bytes.size()) * 3 / 4);
}

class RealWindow : public PackageJourney {
protected:
    void TearDown() override {
        window = nullptr;
        PackageJourney::TearDown();
    }

    // The screen has to show the game as it is now, and something else than last time.
    void look(const std::string& where) {
        constexpr double SAME = 1, OTHER = 5;
        const Pixels now = window->picture();
        EXPECT_GT(difference(now, last), OTHER) << where << ": nothing has changed";
        double distance = 255;
        for (int tries = 0; distance > SAME && tries < 100; ++tries) {   // the display has a life of its own
            std::this_thread::sleep_for(std::chrono::milliseconds(20));
            turn(0);   // new pages may still be unpacked
            distance = difference(display.look(), now);
        }
        EXPECT_LT(distance, SAME) << where << ": the screen shows something else";
        last = now;
    }

    const VirtualDisplay display{folder, screen};
    Ref<Window> window;
    Pixels last;
};

TEST_F(RealWindow, ShowsEachWindowThatThePlayerOpens) {
    comeHome();
    window = make<Window>(loop, "test");
    wait(0.1);
    look("town");
    tap("newBtn_btnDeploy");
    ASSERT_TRUE(reach("heroUpdateButton"));
    wait(1);
    look("heroes");
    tap("yijianchuandaiButton");
    wait(1);
    tap("heroUpdateButton");
    wait(1);
    look("a hero grows");
}

}   // namespace
}   // namespace zenka
