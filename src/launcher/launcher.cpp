// The program that a player starts.
//   launcher INSTALL DATA [--new] [--screen WIDTHxHEIGHT] [--headless PICTURE [NAME ...]]
// With --new he begins anew, and finds whoever he was before by changing his account.
// Without a screen it says what it reached and leaves a picture of it. It taps what has these names, one after the
// other, as soon as each is there; a number waits so many seconds.
#include "launcher/main.h"
#include "runtime/device/channelsdk.h"
#include "runtime/device/desktopchannel.h"
#include "runtime/device/desktopextension.h"
#include "runtime/device/nativeextension.h"
#include "runtime/device/program.h"
#include "runtime/device/settings.h"
#include "runtime/device/window.h"
#include "runtime/display/finger.h"
#include "runtime/files/file.h"
#include "runtime/render/picture_file.h"
#include "runtime/text/fonts.h"

#include <cstdio>
#include <fcntl.h>
#include <filesystem>
#include <functional>
#include <future>
#include <malloc.h>
#include <optional>
#include <SDL_hints.h>
#include <span>
#include <sys/file.h>

using namespace zenka;

namespace {

constexpr double PATIENCE = 60;   // seconds, for each step without a player; a wave may have to end first
constexpr double REST = 1;        // without any answer to wait for: then it has arrived

// Plays without a player. The last thing that was tapped may load much before it shows.
void playAlone(const Program& program, double began, const launcher::Main& root, std::span<char*> names,
               const std::function<bool()>& turn) {
    MainLoop& loop = *program.loop;
    const auto until = [&](const auto& reached) {
        const double since = loop.times->steady();
        while (!reached())
            if (!turn() || loop.times->steady() - since > PATIENCE) return false;
        return true;
    };
    const bool started = until([&] { return root.game() != nullptr; });
    for (const auto& [step, when] : root.steps()) std::printf("%s after %.2f s\n", step.c_str(), when - began);
    if (!started) throw std::runtime_error("the game was not reached; the picture shows what is in the way");
    for (const char* name : names) {
        if (const int seconds = std::atoi(name)) {
            const double since = loop.times->steady();
            while (loop.times->steady() - since < seconds && turn()) {}
            continue;
        }
        Finger finger(*loop.input);
        std::optional<Point> spot;
        const auto ready = [&] {
            const Display* const thing = loop.input->find([=](const Display& each) { return each.name == name; });
            return (spot = finger.ready(thing, loop.times->steady())).has_value();
        };
        if (!until(ready))
            throw std::runtime_error(std::string(name) + " was not reached; the picture shows what is in the way");
        loop.input->press(*spot), loop.input->lift(*spot);
        std::printf("%s after %.2f s\n", name, finger.since() - began);
    }
    double since = loop.times->steady();
    until([&] {
        if (loop.answers->awaited()) since = loop.times->steady();
        return loop.times->steady() - since > REST;
    });
    std::printf("at rest after %.2f s\n", since - began);
}

// At the end all that is shown goes first: a battle under way still asks for its program.
struct Curtain {
    const Ref<MainLoop> loop;
    ~Curtain() {
        loop->game->dispose(), loop->overlay->dispose();
        freeReleased();
    }
};

// Until the program ends. Two games on one device would take each other's account.
void takeDevice(const std::string& data) {
    std::filesystem::create_directories(data);
    const int folder = open(data.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (flock(folder, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK)
        throw std::runtime_error("somebody already plays with " + realPlace(data));
}

void play(const std::string& install, const std::string& data, bool anew, ScreenSize screen,
          std::span<char*> headless) {
    takeDevice(data);
    const auto times = make<Times>();
    const double began = times->steady();
    readSettings(install);
    auto opened = std::async(std::launch::async, [shipped = install + "fonts.txt"] {   // beside the graphics driver
        return fonts().addAll(std::filesystem::exists(shipped) ? shipped : FONT_LIST, "/usr/share/fonts/");
    });
    const auto program = make<Program>(make<MainLoop>(make<Answers>(), times, screen));
    program->installFolder = install;
    program->dataFolder = data;
    program->extension = make<DesktopExtension>();
    const auto channel = make<DesktopChannel>();
    program->channel = channel;
    if (anew && !channel->beginAnew()) throw std::runtime_error("no new account can be written to " + realPlace(data));
    const auto window = make<Window>(program->loop, "星垣奇谭");
    if (!opened.get()) throw std::runtime_error("the game's fonts are not installed");
    const auto root = program->loop->overlay->addChild(make<launcher::Main>());
    const Curtain curtain{program->loop};
    const auto turn = [&] {
        window->takeEvents();
        program->loop->turn();
        return !program->ended && !program->loop->input->closed();
    };
    if (headless.empty()) {
        while (turn()) {}
        return;
    }
    const auto leavePicture = [&] { writePicture(headless.front(), window->picture()); };
    try {
        playAlone(*program, began, *root, headless.subspan(1), turn);
    } catch (const std::exception&) {
        leavePicture();
        throw;
    }
    leavePicture();
}

}   // namespace

int main(int count, char** words) try {
    mallopt(M_ARENA_MAX, 1);                 // or each core that unpacks pictures keeps as much as it ever needed
    mallopt(M_MMAP_THRESHOLD, 256 * 1024);   // a picture's memory goes back when the picture does
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");   // Ctrl+C and kill end the game; only its window asks
    if (count < 3) {
        std::fputs("usage: launcher INSTALL DATA [--new] [--screen WIDTHxHEIGHT] [--headless PICTURE [NAME ...]]\n",
                   stderr);
        return 2;
    }
    const std::span<char*> all(words, static_cast<std::size_t>(count));
    auto rest = all.subspan(3);
    const bool anew = !rest.empty() && std::string_view(rest[0]) == "--new";
    if (anew) rest = rest.subspan(1);
    ScreenSize screen;
    if (rest.size() > 1 && std::string_view(rest[0]) == "--screen") {
        if (std::sscanf(rest[1], "%dx%d", &screen.width, &screen.height) != 2 || screen.width < 1 || screen.height < 1)
            throw std::runtime_error("a screen's size looks like 1280x720");
        rest = rest.subspan(2);
    }
    const bool headless = rest.size() > 1 && std::string_view(rest[0]) == "--headless";
    // From the working folder, which stays the same where somebody renames what it lies in.
    const auto folder = [](const char* path) {
        return (std::filesystem::path("/proc/self/cwd") / path).string() + "/";
    };
    play(folder(words[1]), folder(words[2]), anew, screen, headless ? rest.subspan(1) : std::span<char*>());
    freeReleased();
    return 0;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
