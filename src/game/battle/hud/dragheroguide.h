// Shows a new player how a hero gets onto the field: a hand drags from the hero bar to a build point, over and over.
#pragma once

#include "game/ui/holemaskback.h"

namespace zenka::battle {

class GFirstBattle2Guide : public Display {
public:
    GFirstBattle2Guide();

    void setFirstP(Point from);   // this one first
    void setSencondPoint(Point to);
    void onResize(float width, float height) { cover_->reSizeMaskBack(width, height, cover_->maskRectagle()); }

private:
    void tapHere();
    void onTapFrame(int frame);
    void onGlided();
    void onPressed();
    FrameClip* clip(const char* name, bool loop);

    Point from_{96, 427}, to_{275, 261};
    HoleMaskBack* const cover_ = addChild(make<HoleMaskBack>());
    FrameClip *hand_ = nullptr, *pulse_ = nullptr, *aim_ = nullptr;   // bottom to top
};

}   // namespace zenka::battle
