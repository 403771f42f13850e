// A small mark that hops at the end of a spoken line: a tap goes on.
#pragma once

#include "game/ui/layout.h"
#include "runtime/display/motion.h"

namespace zenka {

class GoesOnMark : public Display {
public:
    GoesOnMark() {
        name = "GoesOnMark";
        setTouchable(false);
        mark_->setPivot(mark_->width() / 2, mark_->height());
        listen(this, ADDED, &GoesOnMark::hop);
    }

private:
    static constexpr float HEIGHT = 8;
    static constexpr double UP = 0.35;   // seconds, and down again

    void hop() { move(-HEIGHT); }
    void fall() { move(0); }
    void move(float y) {
        if (!stage()) return;
        stage()->clock->tween(mark_, UP, {toY(y)},
                              {.ease = Ease::QUAD_BOTH,
                               .takeOver = true,   // it has hopped elsewhere before
                               .then = y == 0 ? Callback<>(bind(&GoesOnMark::hop)) : bind(&GoesOnMark::fall)});
    }

    Label* const mark_ = addChild(make<Label>("▼", TextStyle{.size = 22, .colour = 0xffd97a}));
};

}   // namespace zenka
