// Between the shell and the battle that it hosts.
#pragma once

#include "game/common/myevent.h"

namespace zenka {

class BattleDataVo;

// The battle raises the first two of each on its module's view, the shell the third one everywhere.
struct BattleToModuleEvent : MyEvent {
    static constexpr EventName<> BATTLEFIELDCREATOVER{"battleFieldCreatOver"};   // the field stands
    static constexpr EventName<> OUTFROMBATTLEFIELD{"outFromBattleField"};       // the player leaves
    static constexpr EventName<BattleDataVo&> ENTERTOBATTLEFIELD{"enterToBattleField"};

    // Everywhere: the reply to what was bought for premium currency in an endless battle
    static constexpr EventName<Value> ENDLESSBUYBUFFOK{"ENDLESSBUYBUFFOK"};
    static constexpr EventName<Value> ENDLESSBUYBIGEFFECTOK{"ENDLESSBUYBIGEFFECTOK"};
};

// The replay of a recorded fight
struct BattlePVPToModuleEvent : MyEvent {
    static constexpr EventName<> BATTLEPVPFIELDCREATOVER{"PVPbattleFieldCreatOver"};
    static constexpr EventName<> OUTFROMBATTLEPVPFIELD{"PVPoutFromBattleField"};
    static constexpr EventName<Value> ENTERTOBATTLEPVPFIELD{"enterToBattlePVPField"};
};

}   // namespace zenka
