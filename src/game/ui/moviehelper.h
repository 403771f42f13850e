// Plays an effect in its place, once, and takes it away.
//   MovieHelper::getInstance()->playMovie(clip, this, 120, 80, bind(&StarView::onLit));
#pragma once

#include "runtime/display/image.h"

namespace zenka {

class MovieHelper : public Object {
public:
    enum Plays { ONCE, ON_AND_ON };   // on and on, its owner takes it off, and nobody is called

    static MovieHelper* getInstance();

    void playMovie(const Ref<FrameClip>& clip, Display* parent, float x = 0, float y = 0, const Callback<>& then = {},
                   Plays plays = ONCE);

private:
    void onEnd(const Callback<>& then, const Event& event);
};

}   // namespace zenka
