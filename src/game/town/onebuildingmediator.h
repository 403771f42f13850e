// Turns a touch on a building into its click.
#pragma once

#include "game/town/onebuildingview.h"
#include "runtime/display/touch.h"
#include "runtime/module/module.h"

namespace zenka {

class OneBuildingMediator : public Mediator<OneBuildingView> {
public:
    OneBuildingMediator();

private:
    void onCreated();
    void onTouch(const Touch& touch);
    void onAnimationOver(const Value& what);

    Tap tap_{view, taps::AXIS_15};
};

}   // namespace zenka
