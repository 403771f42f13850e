// The game without its windows: a silent program with clocks that are turned by hand, and the root context.
#pragma once

#include "runtime/device/program.h"
#include "runtime/display/input.h"
#include "tests/support/scene.h"

namespace zenka {

class Game : public Tidy {
protected:
    void TearDown() override {
        loop->game->dispose(), loop->overlay->dispose(), root->dispose();
        root = nullptr, device = nullptr, loop = nullptr, times = nullptr, answers = nullptr;
        Tidy::TearDown();
    }

    void turn(double seconds = 1.0 / 60) { times->turn(seconds), loop->turn(); }
    void wait(double seconds) {
        for (; seconds > 0; seconds -= 0.125) turn(0.125);   // the loop makes no longer steps
    }

    Ref<Answers> answers = make<Answers>();
    Ref<HandTimes> times = make<HandTimes>(answers);
    Ref<MainLoop> loop = make<MainLoop>(answers, times);
    Ref<Program> device = make<Program>(loop, Program::SILENT);
    Ref<Context> root = make<Context>(loop->game.get());
};

}   // namespace zenka
