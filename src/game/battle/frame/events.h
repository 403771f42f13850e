// What every record and view of a battle says.
#pragma once

#include "game/common/myevent.h"

namespace zenka::battle {

// Event classes of the battle are structs with this base. Their events travel on a record, within the battle ("here"),
// or to all modules ("everywhere").
struct BaseEvent : MyEvent {
    static constexpr EventName<> VOISRELEASE{"voIsRelease"};   // a record, when it ends; it can still be asked
};

// Raised by views on themselves
struct BaseGpuEvent {
    static constexpr EventName<> IMPORTVO{"importVo"};                            // it has got its record
    static constexpr EventName<std::string> PLAYATLASTFRAME{"playAtLastFrame"};   // the name of the clip
};

}   // namespace zenka::battle
