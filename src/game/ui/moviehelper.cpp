/*
 * Puts a clip on a parent, runs it from its first frame on the game clock and, for ONCE, waits for
 * its END to take it off again and call back.
 */
#include "game/ui/moviehelper.h"

#include "game/common/gameclock.h"
#include "runtime/device/program.h"

namespace zenka {

MovieHelper* MovieHelper::getInstance() { return program()->only<MovieHelper>(); }

void MovieHelper::playMovie(const Ref<FrameClip>& clip, Display* parent, float x, float y, const Callback<>& then,
                            Plays plays) {
    parent->addChild(clip)->moveTo(x, y);
    clip->setFrame(0);
    clip->playOn(gameClock());
    if (plays == ONCE)
        listenWith(clip, FrameClip::END, boundFor<const Event&>(bind(&MovieHelper::onEnd, then)), false,
                   {.once = true});
}

void MovieHelper::onEnd(const Callback<>& then, const Event& event) {
    auto& clip = static_cast<FrameClip&>(event.source);
    clip.stop();   // it may be one that loops
    clip.removeFromParent();
    // Last, so that the callback finds the clip already off its parent.
    then();
}

}   // namespace zenka
