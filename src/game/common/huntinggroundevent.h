// Into a battle and back, and what the campaign reports. Raised everywhere, unless something else is said.
#pragma once

#include "game/common/myevent.h"

namespace zenka {

class BattleDataVo;
class Display;
class HuntingPointVo;

struct HuntingGroundEvent : MyEvent {
    // Starts
    static constexpr EventName<BattleDataVo&> ENTER_TO_BATTLE{"enter_to_battle"};
    static constexpr EventName<Value> ENTER_TO_BATTLE_PVP{"enter_to_battle_pvp"};   // a recorded fight, to be replayed
    static constexpr EventName<BattleDataVo&> ENTER_TO_BATTLE_PVB{"enter_to_battle_pvb"};

    // The module's resources have come
    static constexpr EventName<> RESOURCE_LOADED_BATTLE{"resource_loaded_battle"};
    static constexpr EventName<> RESOURCE_LOADED_BATTLE_PVP{"resource_loaded_battle_pvp"};
    static constexpr EventName<> RESOURCE_LOADED_BATTLE_PVB{"resource_loaded_battle_pvb"};
    static constexpr EventName<> BATTLEPVPRESOURCELOADED{"BATTLEPVPRESOURCELOADED"};

    // Ends
    static constexpr EventName<> HUNTING_BACK_TO_WORLDMAP{"hunting_back_to_worldmap"};
    static constexpr EventName<> END_BATTLE_PVP{"end_battle_pvp"};
    static constexpr EventName<> END_BATTLE_PVB{"end_battle_pvb"};
    static constexpr EventName<int> HUNTING_CROSS_POINT{"hunting_cross_point"};       // a stage was won: its map id
    static constexpr EventName<Value> END_BATTLE_SHENGWANG{"end_battle_shengwang"};   // the last wave's reply, as below
    static constexpr EventName<Value> END_BATTLE_HERO{"end_battle_hero"};

    // The campaign; the first, third and fourth within its module
    static constexpr EventName<Value> HUNTING_INIT_SUCCESS{"hunting_init_success"};   // the reply, as the next two
    static constexpr EventName<Value> HUNTING_GAIN_SUCCESS{"hunting_gain_success"};
    static constexpr EventName<Value> HUNTING_FORCE_GAIN_SUCCESS{"hunting_force_gain_success"};
    static constexpr EventName<HuntingPointVo> HUNTING_MAP_DATA_CHANGE{"hunting_map_data_change"};   // passed just now
    static constexpr EventName<int, bool> HUNTING_CAN_GAIN{"hunting_can_gain"};   // seconds until then, and whether now
    static constexpr EventName<int> LIE_CHANG_SAO_DANG{"lie_chang_sao_dang"};     // so many battles were swept
    static constexpr EventName<int> JING_YING_FU_BEN_SAO_DANG{"jing_ying_fu_ben_sao_dang"};   // so many elite stages
    static constexpr EventName<> HUNTING_POINT_DATA_CHANGE{"hunting_point_data_change"};
    static constexpr EventName<> HUNTING_POINT_MC_CHANGE{"hunting_point_mc_change"};

    // On the world map's view: the region button that was tapped
    static constexpr EventName<Display*> CLICK_WORLD_MAP{"CLICK_WORLD_MAP"};
};

}   // namespace zenka
