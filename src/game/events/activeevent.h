// What the month card and the rebate tell everybody.
#pragma once

#include "game/common/myevent.h"
#include "runtime/base/value.h"

namespace zenka {

struct ActiveEvent : MyEvent {
    static constexpr EventName<Value> ERROR_SERVER{"active_error_server"};   // the code
    static constexpr EventName<> GET_MONTHCARD_SUCCESS{"get_monthcard_success"};
    static constexpr EventName<> GET_MONTHCARD_INFO_SUCCESS{"get_monthcard_info_success"};
    static constexpr EventName<> BUY_MONTHCARD_SUCCESS{"buy_monthcard_success"};
    static constexpr EventName<> REB_INIT_SUCCESS{"reb_init_success"};
    static constexpr EventName<Value> REB_GET_REWARD_SUCCESS{"reb_get_reward_success"};   // money, oMoney, item
};

}   // namespace zenka
