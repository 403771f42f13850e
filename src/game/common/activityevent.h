// What counts toward the day's activity. Raised everywhere.
#pragma once

#include "game/common/myevent.h"

namespace zenka {

struct ActivityEvent : MyEvent {
    static constexpr EventName<int, int> TRIGGER_ACTIVITY{"trigger_activity"};   // its id, and how many times
    static constexpr EventName<Value> ERROR_SERVER{"activity_error_server"};     // the reply's error code
    static constexpr EventName<int> CAN_GET_REWARD{"can_get_reward"};            // so many boxes can be opened
    static constexpr EventName<> GET_REWARD_SUCCESS{"get_reward_success"};
    static constexpr EventName<> RESET_ACTIVITY{"reset_activity"};   // a new day
    static constexpr EventName<> CLICK_GOTO{"click_goto"};
};

}   // namespace zenka
