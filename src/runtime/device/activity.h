// Raised on the main loop: the game goes to the background, where nobody sees or hears it, and comes back.
#pragma once

#include "runtime/base/event.h"

namespace zenka {

struct Activity {
    static constexpr EventName<> ACTIVATE{"activate"};
    static constexpr EventName<> DEACTIVATE{"deactivate"};
};

}   // namespace zenka
