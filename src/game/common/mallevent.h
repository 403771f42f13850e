// What the mall and those who send players there tell each other.
#pragma once

#include "runtime/base/event.h"

namespace zenka {

struct MallEvent {
    static constexpr EventName<std::string> MALL_START_ORDER{"mall_start_order"};   // the bag lacks this item
};

} // namespace zenka
