// A program with a resource folder of its own, whose files the test writes.
#pragma once

#include "game/common/zenkaconfig.h"
#include "game/resources/resourcefacade.h"
#include "runtime/device/program.h"
#include "runtime/display/input.h"
#include "runtime/files/file.h"
#include "tests/support/scene.h"

#include <chrono>
#include <unistd.h>

namespace zenka {

class Shelf : public Tidy {
protected:
    Shelf() {
        std::filesystem::create_directories(folder);
        device->dataFolder = folder;
        ResourceConfig::MAX_CONNECTIONS = 1;
    }
    void TearDown() override {
        loop->game->dispose(), loop->overlay->dispose();
        ear = nullptr, device = nullptr, loop = nullptr, times = nullptr, answers = nullptr;
        Tidy::TearDown();
        std::filesystem::remove_all(folder);
    }

    void write(const std::string& name, std::string_view content) {
        std::filesystem::create_directories(std::filesystem::path(folder + name).parent_path());
        ASSERT_TRUE(replaceFile(folder + name, content));
    }
    // A resource whose file is called as itself.
    ResourceVO* add(const std::string& name, const char* type, std::vector<std::string> groups = {"g"}) {
        return ResourceMap::getInstance()->addResourceVO(name, type, folder + name, std::move(groups));
    }

    void turn(double seconds = 1.0 / 60) {
        answers->deliver(answers->awaited() ? 0.001 : 0);
        times->turn(seconds), loop->turn();
    }
    // Goes on until this is so. False if it takes longer than anything may.
    template <class Condition> [[nodiscard]] bool until(Condition reached) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        while (!reached() && std::chrono::steady_clock::now() < end) turn();
        return reached();
    }
    // Until nothing is under way any more.
    void settle() {
        EXPECT_TRUE(until([this] { return !answers->awaited(); }));
    }

    const std::string folder = testing::TempDir() + "shelf" + std::to_string(getpid()) + "/";
    Ref<Answers> answers = make<Answers>();
    Ref<HandTimes> times = make<HandTimes>(answers);
    Ref<MainLoop> loop = make<MainLoop>(answers, times);
    Ref<Program> device = make<Program>(loop, Program::SILENT);
    Ref<Ear> ear = make<Ear>();
};

}   // namespace zenka
