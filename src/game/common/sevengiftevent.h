// The boxes of the player's first seven days. Raised everywhere.
#pragma once

#include "game/common/myevent.h"

namespace zenka {

struct SevenGiftEvent : MyEvent {
    static constexpr EventName<> GET_SEVEN_GIFT_SUCCESS{"get_seven_gift_success"};
    static constexpr EventName<> HAS_UNGET_GIFT{"seven_has_unget_gift"};   // a box waits ...
    static constexpr EventName<> HAS_NO_GIFT{"seven_has_no_gift"};         // ... or none does
};

}   // namespace zenka
