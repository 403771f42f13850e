// What happens to the player's account. Raised everywhere.
#pragma once

#include "runtime/base/event.h"
#include "runtime/base/value.h"

namespace zenka {

struct UserMEvent {
    static constexpr EventName<Value> ERROR_SERVER{"comm_error_server"};   // the server has refused: its error code
};

} // namespace zenka
