// The battle as a whole: passes on what the shell and the HUD say to the battle, and shakes the picture.
#pragma once

#include "game/battle/core/maincontextevent.h"
#include "game/battle/core/zenkabattle.h"
#include "game/battle/map/chance.h"

namespace zenka::battle {

class MainMediator : public Mediator<BattleMainAppView> {
public:
    MainMediator();

private:
    void onEnter(BattleDataVo& battle);
    void onBegin();
    void onMapMove(const Point& by) { here->raise(MainContextEvent::MOVEMAP, by); }
    void onError();

    void shake();
    void calmDown();
    void onFrame();

    bool isStopShand_ = false;   // it comes to rest
    Chance shaking_;             // of its own: the battle's course does not depend on how it looks
};

}   // namespace zenka::battle
