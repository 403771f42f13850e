// Covers over the whole screen that let touches through in one place alone.
#pragma once

#include "runtime/display/image.h"

namespace zenka {

class HoleMaskBack : public Display {
public:
    void reSizeMaskBack(float width, float height, const Rect& hole = {});
    // Cuts the hole around an object, grown by the offset in each of its four numbers. Nothing for no object.
    void reSizeMaskByTarget(const Display* target, const Rect& offset = {});
    void hide();

    const Rect& maskRectagle() const { return hole_; }   // in the space of its parent
    bool isShow() const { return isShow_; }

protected:
    virtual void cut(const Rect& hole);

private:
    float width_ = 0, height_ = 0;
    Rect hole_;
    bool isShow_ = false;
};

// The same without an object: the rectangle is in the units of the game's stage.
class PunchMask : public Display {
public:
    void punchMask(const Rect& hole);
};

}   // namespace zenka
