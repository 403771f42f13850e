// A player with scripted fingers before the two stages, and all clocks turned by hand.
#pragma once

#include "runtime/controls/button.h"
#include "runtime/controls/list.h"
#include "runtime/controls/scroller.h"
#include "runtime/device/mainloop.h"
#include "runtime/display/drawing.h"
#include "runtime/display/image.h"
#include "runtime/display/input.h"
#include "runtime/display/motion.h"
#include "tests/support/scene.h"

namespace zenka {

class Player : public Tidy {
public:
    static inline ScreenSize screenSize;   // of the stages that are made from now on

protected:
    void TearDown() override {
        game->dispose(), overlay->dispose();
        loop = nullptr, game = overlay = nullptr, times = nullptr, answers = nullptr;
        Tidy::TearDown();
    }

    void turn(double seconds = 1.0 / 60) { times->turn(seconds), loop->turn(); }
    void wait(double seconds) {
        for (; seconds > 1e-9; seconds -= 1.0 / 60) turn();
    }

    void press(Point at) { input().press(at, 1), turn(); }
    void lift(Point at) { input().lift(at, 1), turn(); }
    void tap(Point at) { press(at), lift(at); }
    // The finger moves evenly, and stays down.
    void drag(Point from, Point to, double seconds) {
        press(from);
        const int turns = std::max(1, static_cast<int>(std::lround(seconds * 60)));
        for (int i = 1; i <= turns; ++i) {
            const float share = static_cast<float>(i) / static_cast<float>(turns);
            input().move({from.x + (to.x - from.x) * share, from.y + (to.y - from.y) * share}, 1);
            turn();
        }
    }
    Input& input() { return *loop->input; }

    Ref<Answers> answers = make<Answers>();
    Ref<HandTimes> times = make<HandTimes>(answers);
    Ref<MainLoop> loop = make<MainLoop>(answers, times, screenSize);
    Ref<Stage> game = loop->game, overlay = loop->overlay;
};

}   // namespace zenka
