// The base of the small windows: a dark mask over the whole screen, and a content that springs out of its middle.
// A tap beside the content closes it. Whoever opens a window adds it to a layer and lets it appear:
//
//   SYS::STAGE->addChild(make<SweepWindow>(stage))->showFromRight();
//
// From its making until it has appeared, the whole game takes no touches.
#pragma once

#include "game/ui/layout.h"
#include "game/ui/viewevent.h"
#include "runtime/display/touch.h"

namespace zenka {

class MyWindowEffect : public Display {
public:
    MyWindowEffect();

    virtual void showFromRight();   // raises ViewEvent::COMPLETE when it has appeared
    virtual void hideView();

protected:
    virtual void onShowComplete();
    virtual void onHideComplete() { dispose(); }   // whoever shows his window again replaces this
    virtual void onBackClick() { hideView(); }     // the mask was tapped

    void build(const Layout& layout) { layout.build(this, contentContainer); }
    void centre(float width, float height);   // the content, which has this size

    Display* contentContainer = nullptr;

private:
    static const Layout LAYOUT;

    void onMask(const Touch& touch);
    void giveTouchesBack();

    enum class Life : char { APPEARING, OPEN, CLOSING } life_ = Life::APPEARING;
    NineSlice* mask_ = nullptr;
    Tap tap_{this, taps::AXIS_15};
};

// A small window on a framed board.
class BaseSmallPopupPanel : public MyWindowEffect {
public:
    static constexpr float WIDTH = 490, HEIGHT = 334;

    BaseSmallPopupPanel();

    void hideView() override { dispose(); }   // at once

protected:
    void inTheMiddle() { centre(WIDTH, HEIGHT); }

    NineSlice* $bg = nullptr;
    NineSlice* $kuang = nullptr;

private:
    static const Layout LAYOUT;
};

}   // namespace zenka
