// Raised within the battle; each runs a command.
#pragma once

#include "game/battle/frame/events.h"
#include "runtime/display/geometry.h"

namespace zenka {
class BattleDataVo;
}

namespace zenka::battle {

class UserDataVo;

struct MainContextEvent : BaseEvent {
    static constexpr EventName<BattleDataVo&> ENTERTOBATTLEFIELD{"enterToBattleField"};
    static constexpr EventName<> BEGINBATTLE{"beginBattle"};
    static constexpr EventName<Point> MOVEMAP{"moveMap"};
};

struct LoadBattleResourceEvent : BaseEvent {
    static constexpr EventName<UserDataVo&> LOAD_RESOURCE_START{"load_battle_resource_start"};
};

}   // namespace zenka::battle
