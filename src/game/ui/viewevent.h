// What windows say about themselves.
#pragma once

#include "runtime/base/event.h"

namespace zenka {

struct ViewEvent {
    static constexpr EventName<> ALL_READY{"allReady"};     // a panel can be shown
    static constexpr EventName<> SHOW_INED{"showIned"};     // it is shown
    static constexpr EventName<> SHOW_OUTED{"showOuted"};   // it has closed, and is gone right after
    static constexpr EventName<> COMPLETE{"complete"};      // a window has arrived; from now on it can be touched
};

}   // namespace zenka
