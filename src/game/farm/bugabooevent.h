// The pest that lives on the farm. Raised everywhere.
#pragma once

#include "game/common/myevent.h"

namespace zenka {

struct BugabooEvent {
    static constexpr EventName<> BUGABOO_UPDATE{"BUGABOO_UPDATE"};                  // it was driven off
    static constexpr EventName<Value> DRIVE_BUGABOO_ERROR{"drive_bugaboo_error"};   // the server's error code
    static constexpr EventName<> BUGABOO_GOTO_JUMP{"bugaboo_goto_jump"};
};

}   // namespace zenka
