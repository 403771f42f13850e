// A device with a small installation, an update server, and fingers that answer dialogs.
#pragma once

#include "launcher/updatetool.h"
#include "runtime/device/desktopextension.h"
#include "runtime/device/nativeextension.h"
#include "runtime/device/program.h"
#include "runtime/display/input.h"
#include "runtime/files/digest.h"
#include "runtime/files/file.h"
#include "tests/support/archive.h"
#include "tests/support/fulldisk.h"
#include "tests/support/gamefonts.h"
#include "tests/support/outside.h"
#include "tests/support/server.h"

#include <csignal>
#include <unistd.h>

namespace zenka::launcher {

inline std::string versions(const std::string& lowest, const std::string& newest, const std::string& shell = "11",
                            const std::string& whole = "22") {
    return "<root><minVerstion>" + lowest + "</minVerstion><maxVerstion>" + newest + "</maxVerstion>" +
           "<platform name=\"kv.apk\" md5=\"" + shell + "\"/><wholePackage name=\"kvWholePackage.apk\" md5=\"" + whole +
           "\"/></root>";
}

// The device as a test wants it.
class Phone : public DesktopExtension {
public:
    std::optional<int> network;   // below 0: none; 1: mobile data
    std::string installed;        // the programs that its installer was given

    Value call(const std::string& function, const Value::List& arguments) override {
        if (function == "NetworkState" && network) return *network;
        if (function != "InstallApp") return DesktopExtension::call(function, arguments);
        installed += std::filesystem::path(arguments.at(0).asText()).filename().string();
        return {};
    }
};

// The program itself, as a process of its own.
inline pid_t startLauncher(const std::string& install, const std::string& data) {
    const pid_t child = fork();
    if (child != 0) return child;
    std::signal(SIGINT, SIG_DFL);   // whoever runs the tests in the background ignores it
    setenv("SDL_VIDEODRIVER", "offscreen", 1), setenv("SDL_AUDIODRIVER", "dummy", 1);
    const auto program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "launcher";
    execl(program.c_str(), "launcher", install.c_str(), data.c_str(), nullptr);
    _exit(1);
}

class Installation : public Outside {
protected:
    Installation() {
        write("install/platformConfig.xml", "<root><id>2</id><platform id=\"2\" name=\"kv\"/></root>");
        write("install/resource.zip", archive({{"verstions.xml", versions("1", "1")}, {"sword.txt", "rusty"}}));
        forget();
        server.serve("/up/verstions.xml", versions("1", "2"));
        const std::string packed = versions("1", "2", "10");   // before the program that the server's list names now
        server.serve("/up/resource/1_2.zip", archive({{"sword.txt", "sharp"}, {"verstions.xml", packed}}));
        restart();
    }
    void TearDown() override {
        stop();
        Outside::TearDown();
    }

    void forget() {   // all that the device has
        stop();
        std::filesystem::remove_all(folder + "data");
        std::filesystem::create_directories(folder + "data");
    }
    void switchOn() {
        stop();
        player = make<Program>(make<MainLoop>(), Program::SILENT);
        player->installFolder = folder + "install/";
        player->dataFolder = folder + "data/";
        player->extension = phone = make<Phone>();
    }
    void restart() {
        switchOn();
        startUpdater();
    }
    void startUpdater() {
        view = make<ProloadView>(player->loop->overlay);
        updater = make<UpdateTool>(make<Entrance>(player->extension), view);
        updater->start(server.url("/up"));
        ear = make<Ear>();
        ear->hear(updater, UpdateTool::COMPLETE, "complete");
    }
    void stop() {
        if (player) player->loop->game->dispose(), player->loop->overlay->dispose();
        player = nullptr, phone = nullptr, updater = nullptr, view = nullptr, ear = nullptr;
        freeReleased();
    }

    template <class Condition> bool waitFor(Condition reached) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        while (!reached() && std::chrono::steady_clock::now() < end) {
            player->loop->answers->deliver(0.01);
            player->loop->turn();
        }
        return reached();
    }
    bool completes() {
        return waitFor([&] { return !ear->heard.empty(); });
    }

    Display* find(Display* under, const std::string& name) {
        if (under->name == name) return under;
        for (const auto& child : under->children())
            if (Display* found = find(child.get(), name)) return found;
        return nullptr;
    }
    // Whether a dialog says this, sooner or later.
    bool says(const std::string& words) {
        const std::function<bool(Display*)> holds = [&](Display* under) {
            const auto* label = dynamic_cast<Label*>(under);
            return (label && label->text().find(words) != std::string::npos) ||
                   std::ranges::any_of(under->children(), [&](auto& child) { return holds(child.get()); });
        };
        return waitFor([&] { return holds(player->loop->overlay); });
    }
    // Waits for a dialog with this button and presses it.
    bool press(const std::string& button) {
        Display* found = nullptr;
        if (!waitFor([&] { return (found = find(player->loop->overlay, button)) != nullptr; })) return false;
        const Clock& clock = *player->loop->overlay->clock;
        const double seen = clock.now();
        waitFor([&] { return clock.now() - seen > 0.8; });   // he reads it first
        const Rect place = found->bounds(player->loop->overlay);
        const Point middle{place.x + place.width / 2, place.y + place.height / 2};
        player->loop->input->press(middle), player->loop->turn();
        player->loop->input->lift(middle), player->loop->turn();
        return true;
    }

    void write(const std::string& path, const std::string& bytes) {
        std::filesystem::create_directories(std::filesystem::path(folder + path).parent_path());
        ASSERT_TRUE(replaceFile(folder + path, bytes));
    }
    std::string resource(const std::string& name) {
        return readFile(folder + "data/resource/" + name).value_or("(none)");
    }

    Server server;
    Ref<Program> player;
    Ref<Phone> phone;
    Ref<ProloadView> view;
    Ref<UpdateTool> updater;
    Ref<Ear> ear;
};

}   // namespace zenka::launcher
