// A sign that jumps over a button as long as something new waits behind it.
#pragma once

#include "game/common/gameclock.h"
#include "game/ui/layout.h"

namespace zenka {

class JumpingSign {
public:
    explicit JumpingSign(const char* pictures = "newTip", float rate = 12) : pictures_(pictures), rate_(rate) {}

    bool shown() const { return clip_ && clip_->parent(); }
    void show(Display* over, Point at) {
        if (!clip_) clip_ = make<FrameClip>(LayoutPictures("base_ui_gpu").textures(pictures_));
        clip_->name = pictures_;
        clip_->rate = rate_;
        clip_->moveTo(at.x, at.y);
        clip_->playOn(gameClock());
        over->addChild(clip_);
    }
    void hide() {
        if (!shown()) return;
        clip_->stop();
        clip_->removeFromParent();
    }

private:
    const char* const pictures_;
    const float rate_;
    Ref<FrameClip> clip_;
};

}   // namespace zenka
