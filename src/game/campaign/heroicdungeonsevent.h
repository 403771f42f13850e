// The hero dungeons. Raised everywhere.
#pragma once

#include "game/common/myevent.h"

namespace zenka {

struct HeroicDungeonsEvent : MyEvent {
    static constexpr EventName<> HEROIC_DUNGEONS_INITED{"heroic_dungeons_inited"};
    static constexpr EventName<Value> HERO_SAODANG_DATA{"hero_saodang_data"};   // a sweep's reply: "tNum" battles
    static constexpr EventName<> HEROIC_EITEMLIST_FULL{"hero_eitemlist_full"};
    static constexpr EventName<int> HEROIC_GOTO_INDEX{"hero_goto_index"};
};

}   // namespace zenka
