// The events of a game server's first days. Raised everywhere.
#pragma once

#include "game/common/myevent.h"

namespace zenka {

class LimitGoodsInfo;

// Other features raise some of these texts, too: listen with sameClass.
struct OpenServerEvent : MyEvent {
    static constexpr EventName<> INIT_DATA_SUCCESS{"init_data_success"};

    // A reward was claimed: its id
    static constexpr EventName<int> GET_LEVELGROW_REWARD_SUCCESS{"get_levelgrow_reward_success"};
    static constexpr EventName<int> GET_FRIENDINVITE_REWARD_SUCCESS{"get_friendinvite_reward_success"};
    static constexpr EventName<int> GET_TOTALCHARGE_REWARD_SUCCESS{"get_totalcharge_reward_success"};
    static constexpr EventName<> GET_FIRSTCHARGE_REWARD_SUCCESS{"get_firstcharge_reward_success"};
    static constexpr EventName<> GET_DAILY_CHARGE_REWARD_SUCCESS{"get_daily_charge_reward_success"};

    static constexpr EventName<> VIEW_LIMIT_GOODS_SUCCESS{"view_limit_goods_success"};
    static constexpr EventName<LimitGoodsInfo> BUY_LIMIT_GOODS_SUCCESS{"buy_limit_goods_success"};
};

}   // namespace zenka
