// A device with a small installation, an update server, and fingers that answer dialogs.
#pragma once

#include "launcher/updatetool.h"
#include "runtime/device/desktopextension.h"
#include "runtime/files/digest.h"
#include "runtime/files/file.h"
#include "tests/support/archive.h"
#include "tests/support/gamefonts.h"
#include "tests/support/outside.h"
#include "tests/support/server.h"

namespace zenka::launcher {

inline std::string versions(const std::string& lowest, const std::string& newest, const std::string& shell = "11") {
    return "<root><minVerstion>" + lowest + "</minVerstion><maxVerstion>" + newest + "</maxVerstion>"
         + "<platform name=\"kv.apk\" md5=\"" + shell + "\"/></root>";
}

class Installation : public Outside {
protected:
    Installation() {
        write("install/platformConfig.xml", "<root><id>2</id><platform id=\"2\" name=\"kv\"/></root>");
        write("install/resource.zip", archive({{"verstions.xml", versions("1", "1")}, {"sword.txt", "rusty"}}));
        std::filesystem::create_directories(folder + "data");
        server.serve("/up/verstions.xml", versions("1", "2"));
        server.serve("/up/resource/1_2.zip", archive({{"sword.txt", "sharp"}, {"verstions.xml", versions("1", "2")}}));
        restart();
    }
    void TearDown() override {
        stop();
        Outside::TearDown();
    }

    void restart() {
        stop();
        player = make<Program>(make<MainLoop>(), Sounds::Device::SILENT);
        player->installFolder = folder + "install/";
        player->dataFolder = folder + "data/";
        player->extension = make<DesktopExtension>();
        view = make<ProloadView>(player->loop->overlay);
        updater = make<UpdateTool>(make<Entrance>(player->extension), view);
        updater->start(server.url("/up"));
        ear = make<Ear>();
        ear->hear(updater, UpdateTool::COMPLETE, "complete");
    }
    void stop() {
        if (player) player->loop->game->dispose(), player->loop->overlay->dispose();
        player = nullptr, updater = nullptr, view = nullptr, ear = nullptr;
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
    bool completes() { return waitFor([&] { return !ear->heard.empty(); }); }

    Display* find(Display* under, const std::string& name) {
        if (under->name == name) return under;
        for (const auto& child : under->children())
            if (Display* found = find(child.get(), name)) return found;
        return nullptr;
    }
    // Waits for a dialog with this button and presses it.
    bool press(const std::string& button) {
        Display* found = nullptr;
        if (!waitFor([&] { return (found = find(player->loop->overlay, button)) != nullptr; })) return false;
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
    std::string resource(const std::string& name) { return readFile(folder + "data/resource/" + name).value_or("(none)"); }

    Server server;
    Ref<Program> player;
    Ref<ProloadView> view;
    Ref<UpdateTool> updater;
    Ref<Ear> ear;
};

} // namespace zenka::launcher
