#include "runtime/device/mainloop.h"

#include "runtime/text/keyboard.h"

#include <algorithm>

namespace zenka {

MainLoop::MainLoop(const Ref<Answers>& answers, const Ref<Times>& times, ScreenSize screen)
    : answers(answers), times(times), game(make<Stage>(screen.width, screen.height)),
      overlay(make<Stage>(screen.width, screen.height)), input(make<Input>(std::vector{game, overlay})),
      keyboard(make<Keyboard>(input, timers)), last_(times->steady()) {}

MainLoop::~MainLoop() = default;

void MainLoop::turn() {
    const double now = times->steady();
    const double passed = std::min(now - std::exchange(last_, now), Clock::MOST_STEPS * Clock::STEP);

    answers->deliver();
    eachClock([&](Clock& clock) { clock.runTimers(passed); });
    input->deliver();
    eachClock([](Clock& clock) { clock.runSteps(); });
    eachClock([&](Clock& clock) { clock.runTweens(passed); });
    raise(DRAW);
    freeReleased();
}

}   // namespace zenka
