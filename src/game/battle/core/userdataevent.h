// What happens to the battle as a whole.
#pragma once

#include "game/battle/frame/events.h"
#include "game/common/battleresultevent.h"

namespace zenka {
class MonsterInfoVo;
}

namespace zenka::battle {

class UserDataVo;

struct UserDataEvent : BaseEvent, BattleResultEvent {
    // On the session's record
    static constexpr EventName<> CHANGED_HP{"changed_hp"};
    static constexpr EventName<> CHANGED_ENERGY{"changed_energy"};
    static constexpr EventName<> CHANGED_MONEY{"changed_money"};
    static constexpr EventName<> CHANGED_LEVELID{"changed_levelId"};
    static constexpr EventName<> CHANGED_WAVEID{"changed_waveId"};
    static constexpr EventName<> CHANGED_ZONGJISHA{"CHANGED_ZONGJISHA"};
    static constexpr EventName<> CHANGED_DANGQIANJISHA{"CHANGED_DANGQIANJISHA"};

    // All others are raised everywhere. The battle's course:
    static constexpr EventName<UserDataVo&> IMPORTUSERDATA{"importUserData"};   // the towers stand, the HUD comes
    static constexpr EventName<> WAVEISSTART{"waveIsStart"};
    static constexpr EventName<int, int> UPDATE_MONSTER_PROCESS{
        "UPDATE_MONSTER_PROCESS"};   // frame of the wave, of so many
    static constexpr EventName<std::vector<Ref<MonsterInfoVo>>> UPDATE_MONSTER_FIGHT_VALUE{
        "update_monster_fight_value"};
    static constexpr EventName<> ALL_MONSTER_OUTED{"ALL_MONSTER_OUTED"};
    static constexpr EventName<> CHANGE_FIGHT_VALUE{"change_fight_value"};   // other towers stand on the field
    static constexpr EventName<> ESCSHOWTOWER{
        "escShowTower"};   // nothing is dragged any more; ShowTowerEvent has it, too

    // Waves that start by themselves
    static constexpr EventName<bool> AUTO_BATTLE_STATE_CHANGE{"auto_battle_state_change"};
    static constexpr EventName<int> AUTO_BATTLE_TIME_CHANGE{"auto_battle_time_change"};   // seconds left

    // Bought in an endless battle: the reply
    static constexpr EventName<Value> EndLessGoldBuyBuffOK{"EndLessGoldBuyBuffOK123"};
    static constexpr EventName<Value> YuanBaoBuyBigEffectOK{"YuanBaoBuyBigEffectOK123"};
};

}   // namespace zenka::battle
