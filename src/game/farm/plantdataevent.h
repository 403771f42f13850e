// What happens on the farm. Raised everywhere; the ones about a field bring its number, 1 to 15.
#pragma once

#include "game/common/myevent.h"

namespace zenka {

struct PlantDataEvent : MyEvent {
    static constexpr EventName<> UPDATEFIELD{"updateFiled"};                   // the fields can be shown as they are
    static constexpr EventName<> PLANTDATABACK{"PlantDataBack"};               // they have come from the server
    static constexpr EventName<> MATURE_STATE_CHANGE{"mature_state_change"};   // something is ripe, or no longer
    static constexpr EventName<> MATURE_STATE_CHANGE_1{"mature_state_change_1"};   // a field has grown for a second
    static constexpr EventName<int> PLANTSUCCED{"plantSucced"};
    static constexpr EventName<int> FERTILIZESUCCED{"fertilizeSucced"};
    static constexpr EventName<int, Value> GAINSUCCED{"gainSucced"};   // and the server's reply: what was harvested
    static constexpr EventName<int> OPENFIELDSUCCED{"openFieldSucced"};
    static constexpr EventName<> CLICK_OTHER{"click_other"};   // the player has tapped beside the fields

    // Nobody raises these yet.
    static constexpr EventName<> FERTILIZEFALSE{"fertilizeFalse"};
    static constexpr EventName<> GAIN_ERROR{"gain_error"};
};

// On a field's own record
struct FieldEvent {
    static constexpr EventName<> ONEFIELDUPDATE{"oneFieldUpdate"};   // its style
    static constexpr EventName<> TIMEMATURECHANGE{"timeMatureChange"};
    static constexpr EventName<> FERTILIZESUCCED{"fertilizeSucced"};
};

}   // namespace zenka
