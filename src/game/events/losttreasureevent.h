// Digging for lost treasure. Raised everywhere.
#pragma once

#include "game/common/myevent.h"

namespace zenka {

// Other features raise some of these texts, too: listen with sameClass.
struct LostTreasureEvent : MyEvent {
    static constexpr EventName<Value> ERROR_SERVER{"error_server"};   // the error code
    static constexpr EventName<> REFRESH_EXCHANGE_COUNTS{"reduce_exchange_counts"};
    static constexpr EventName<double> EXCHANGE_SUCCESS{"exchange_success"};   // the gold
};

}   // namespace zenka
