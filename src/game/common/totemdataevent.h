// The star altar. Raised everywhere.
#pragma once

#include "game/common/itemid.h"
#include "game/common/myevent.h"

namespace zenka {

struct TotemConfig {
    static constexpr const char* itemId = ItemId::STAR_STONE;                     // pays for everything there
    static constexpr const char* totemNameArr[] = {"", "天盾", "幻魔", "灵刃"};   // by the altar's number
};

struct TotemDataEvent : MyEvent {
    static constexpr EventName<> allDataUpdate{"alldataUpdate"};
    static constexpr EventName<int> totemLvUp{"totemLvUp"};   // the point that was reached
    static constexpr EventName<> totemGradeUp{"totemGradeUp"};
    static constexpr EventName<Value> severReturn{"severReturn"};            // the server has refused: its reply
    static constexpr EventName<> checkTotemCanClick{"checkTotemCanClick"};   // the stones may have changed
    static constexpr EventName<int> totemCanClick{"totemCanClick"};   // the new state; in the altar's module only
};

}   // namespace zenka
