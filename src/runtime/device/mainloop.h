// The main loop: what happens in one turn, in its order.
#pragma once

#include "runtime/base/clock.h"
#include "runtime/device/times.h"
#include "runtime/display/display.h"
#include "runtime/files/answers.h"

namespace zenka {

class Input;
class Keyboard;

struct ScreenSize {
    int width = 960, height = 640;   // in pixels; the stages keep this size, whatever becomes of the window
};

class MainLoop : public Object {
public:
    static constexpr EventName<> DRAW{"draw"};

    explicit MainLoop(const Ref<Answers>& answers = make<Answers>(), const Ref<Times>& times = make<Times>(),
                      ScreenSize screen = {});

    const Ref<Answers> answers;
    const Ref<Times> times;
    const Ref<Stage> game, overlay;            // the overlay lies above the game
    const Ref<Clock> timers = make<Clock>();   // for what goes on while the game stands still
    const Ref<Input> input;
    const Ref<Keyboard> keyboard;

    bool away = false;   // nobody sees the game; see activity.h

    void turn();
    void wake() { last_ = times->steady(); }   // time spent in the background does not count

protected:
    ~MainLoop() override;

private:
    // Any part of a turn may stop the game's stage, or let it go on.
    void eachClock(auto part) {
        part(*timers);
        for (Stage* stage : {game.get(), overlay.get()})
            if (stage->running()) part(*stage->clock);
    }

    double last_;
};

}   // namespace zenka
