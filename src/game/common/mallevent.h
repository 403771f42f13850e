// What the mall and those who send players there tell each other.
#pragma once

#include "runtime/base/event.h"
#include "runtime/base/value.h"

namespace zenka {

struct MallEvent {
    static constexpr EventName<> MALL_UPDATE_COMPLETE{"mall_update_complete"};   // other goods, or an offer has ended
    static constexpr EventName<Value> MALL_BUY_COMPELTE{"mall_buy_complete"};    // the server's reply
    static constexpr EventName<std::string> MALL_BUY_EQUIP{
        "mall_buy_equip"};   // for the workshop: the piece's place in the bag
    static constexpr EventName<std::string> MALL_START_ORDER{"mall_start_order"};   // the bag lacks this item
};

}   // namespace zenka
