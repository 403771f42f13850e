// Shows how a skill gets onto the bar: a hand taps it, takes hold, carries it into its slot and lets go, over and over. The
// skill window adds it, and takes it off again.
#pragma once

#include "game/ui/holemaskback.h"

namespace zenka {

class DragSkillGuide : public Display {
public:
    DragSkillGuide();

    // Both in the units of the stage. Touches go through between them alone.
    void startDragAnimation(const Rect& start, const Rect& end);
    void onResize(float width, float height);

private:
    FrameClip* clip(const char* name, bool loop);
    void tap();
    void onTapFrame(int frame);
    void onCarried();
    void onLetGo();

    PunchMask* const mask_;
    FrameClip *const pressed_, *const tapping_, *const target_;
    Rect start_{96, 427, 80, 80}, end_{275, 261, 80, 80};
};

}   // namespace zenka
