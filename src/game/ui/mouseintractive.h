// What a finger does to a cell, a map or a check box, as five events and five functions to override. A touch that has
// gone 15 units to a side, up or down is a drag, and no tap any more. Cells light up at ONMOUSEOVER, go dark at
// ONMOUSEMOVEFAR, and act at ONMOUSECLICK; so they stand in a scroller without further ado.
#pragma once

#include "game/common/zenkaconfig.h"
#include "runtime/display/image.h"
#include "runtime/display/touch.h"

namespace zenka {

template <class Base> class MouseIntractive : public Base {
public:
    static constexpr EventName<> ONMOUSEOVER{"onMouseOver"};         // pressed
    static constexpr EventName<> ONMOUSEMOVE{"onMouseMove"};         // each move of the finger until it is lifted
    static constexpr EventName<> ONMOUSEMOVEFAR{"onMouseMoveFar"};   // the touch has just become a drag
    static constexpr EventName<> ONMOUSEUP{"onMouseUp"};             // lifted, wherever that is
    static constexpr EventName<> ONMOUSECLICK{"onMouseClick"};       // and it was a tap

    Touch touch;   // the latest; it stays, so that whoever drags the cell can look where the finger is
    float moveFarDistance = static_cast<float>(ZenkaConfig::getInstance()->touchWucha);

protected:
    template <class... Args> explicit MouseIntractive(Args&&... args) : Base(std::forward<Args>(args)...) {
        this->listen(this, Touch::EVENT, &MouseIntractive::onTouch);
    }

    // Whoever overrides one of these decides whether its event is still raised.
    virtual void onMouseOver() { this->raise(ONMOUSEOVER); }
    virtual void onMouseMove() { this->raise(ONMOUSEMOVE); }
    virtual void onMouseMoveFar() { this->raise(ONMOUSEMOVEFAR); }
    virtual void onMouseUp() { this->raise(ONMOUSEUP); }
    virtual void onMouseClick() { this->raise(ONMOUSECLICK); }

    bool isMoved() const { return tap_.dragging(); }

private:
    void onTouch(const Touch& now) {
        touch = now;
        const bool dragged = isMoved();
        switch (now.phase) {
        case Touch::Phase::BEGAN:
            tap_.setLimit(moveFarDistance);
            tap_.follow(now);
            return onMouseOver();
        case Touch::Phase::MOVED:
            tap_.follow(now);
            if (isMoved() && !dragged) onMouseMoveFar();
            return onMouseMove();
        case Touch::Phase::ENDED:
            onMouseUp();   // it still knows whether it was a drag
            if (tap_.follow(now)) onMouseClick();
            return;
        default: return;
        }
    }

    Tap tap_{this, taps::AXIS_15};
};

class MouseIntractiveSprite : public MouseIntractive<Display> {};

class MouseIntractiveReel : public MouseIntractive<FrameClip> {
public:
    explicit MouseIntractiveReel(std::vector<Ref<Texture>> textures, float framesPerSecond = 12)
        : MouseIntractive(std::move(textures)) {
        rate = framesPerSecond;
    }
};

// A picture with two states, which its owner sets.
class ZenkaMouseInteractiveReel : public MouseIntractiveReel {
public:
    ZenkaMouseInteractiveReel(const std::string& atlas, const std::string& prefix);
};

}   // namespace zenka
