// The elite stages, and sweeping them and the campaign. Raised everywhere.
#pragma once

#include "game/common/myevent.h"

namespace zenka {

struct TopFightDataEvent : MyEvent {
    static constexpr EventName<int> TOPFIGHT_BATTLE_DATA{"topfight_battle_data"};         // a stage was won: its map id
    static constexpr EventName<Value> TOPFIGHT_SHAODANG_DATA{"topfight_shaodang_data"};   // a sweep's reply
    static constexpr EventName<Value> TOPFIGHT_CHONGZHI_DATA{"topfight_chongzhi_data"};   // a reset's, or nothing
    static constexpr EventName<bool> TOPFIGHT_SHAODHANG{"topfight_shaodang"};   // asks for a sweep: selling, or not
    static constexpr EventName<> TOPFIGHT_SHAODHANG_CLOSE{"topfight_shaodang_close"};
    static constexpr EventName<> TOPFIGHT_IMPORT_DATA{"topfight_import_data"};
};

}   // namespace zenka
