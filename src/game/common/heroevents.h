// What happens to the player's heroes. Raised everywhere.
#pragma once

#include "game/common/myevent.h"

namespace zenka {

struct HeroDataEvent : MyEvent {
    static constexpr EventName<> HREODATAISUPDATE{"heroDataIsUpdate"};
    static constexpr EventName<> DELETEHERO{"deleteHero"};
    static constexpr EventName<int> HEROLEVELUP{"heroLevelUp"};   // the static hero id, as the next one
    static constexpr EventName<int> HEROGETEXP{"HEROGETEXP"};
    static constexpr EventName<std::string> HEROTAKEONEQUIP{"heroTakeOnEquip"};   // the piece's place in the bag
    static constexpr EventName<> SAVE_SKILL_CONFIG_SUCCESS{"SAVE_SKILL_CONFIG_SUCCESS"};
    static constexpr EventName<> SKILL_DRAG_END{"SKILL_DRAG_END"};
};

// Of the hero windows
struct HeroBoardEvent : MyEvent {
    static constexpr EventName<> CLICKNAME{"CLICKNAME"};
    static constexpr EventName<> CLICKEQUIP{"CLICKEQUIP"};
    static constexpr EventName<> TAKE_ON_SUCCESS{"take_on_success"};
    static constexpr EventName<> TAKE_OFF_SUCCESS{"take_off_success"};
    static constexpr EventName<std::string> SEE_OTHER_PLAYER_INFO{"SEE_OTHER_PLAYER_INFO"};   // a player link's text
};

}   // namespace zenka
