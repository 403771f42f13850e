// For tests of what comes from outside: answers, a clock turned by hand and a folder.
#pragma once

#include "runtime/files/answers.h"
#include "tests/support/scene.h"

#include <chrono>
#include <filesystem>
#include <fstream>
#include <unistd.h>

namespace zenka {

class Outside : public Tidy {
protected:
    Outside() { std::filesystem::create_directories(folder); }

    void TearDown() override {
        answers = nullptr;
        clock = nullptr;
        Tidy::TearDown();
        std::filesystem::remove_all(folder);
    }

    // Turns the main loop until this is so. False if it takes longer than any answer may.
    template <class Condition> [[nodiscard]] bool until(Condition reached) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        while (!reached() && std::chrono::steady_clock::now() < end) {
            answers->deliver(0.01);
            clock->turn(answers->awaited() ? 0 : Clock::STEP);
        }
        return reached();
    }

    const std::string folder = testing::TempDir() + "outside" + std::to_string(getpid()) + "/";
    Ref<Clock> clock = make<Clock>();
    Ref<Answers> answers = make<Answers>();
};

}   // namespace zenka
