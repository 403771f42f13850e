// The guide's finger: a hand on the control that the player is to tap next, and an unseen cover that lets touches through
// there alone. Views that can be pointed into are guide sprites:
//
//   view->addGuiderMc(view->newBtn_btnBag);   // and removeGuiderMC() once it is tapped
#pragma once

#include "game/ui/holemaskback.h"
#include "runtime/display/touch.h"

namespace zenka {

constexpr Rect GUIDE_GROWTH{-10, 0, 10, 0};   // of the hole around a control, unless its view says otherwise

class GuirdStarButton : public Display {
public:
    GuirdStarButton();

    void reSizeMaskByTarget(const Display* target, const Rect& grow = {});   // none: the hole stays where it is
    void resizeMask(const Rect& hole);                                       // hand and burst stay
    void setBgQuadVisible(bool visible) { bgQuad->setVisible(visible); }     // unseen, it lets everything through
    void onResize(float width, float height);

    HoleMaskBack* bgQuad = nullptr;
    FrameClip* handSuperEffect = nullptr;   // a burst, each time the hand has found its place
    FrameClip* handCursor = nullptr;

private:
    void onOutside(const Touch& touch);
    void burst();
    void onBurstEnd();
};

// What views have that can be pointed into. A host has one finger at most; asked again, it goes to the new place.
class GuideHost {
public:
    void addGuiderMc(const Display* target = nullptr, const Rect& grow = GUIDE_GROWTH);
    bool removeGuiderMC();   // false if there was none
    bool isPointing() const { return guide_.get() != nullptr; }

private:
    Ref<GuirdStarButton> guide_;
};

// The finger goes with its host, or an unseen cover would stay over the game.
class BaseGuiderSprite : public Display, public GuideHost {
public:
    BaseGuiderSprite() { listen(this, REMOVED, &BaseGuiderSprite::onLeaving); }
    virtual int imageGuiderID() const { return -1; }   // its picture guide; -1: none

private:
    void onLeaving() { removeGuiderMC(); }
};

// One finger for all views that are no hosts.
struct GuiderHelp {
    static void addGuider(Display* target, const Rect& grow = GUIDE_GROWTH);
    static bool removeGuider();
};

}   // namespace zenka
