// The player's beast. Raised everywhere.
#pragma once

#include "game/common/myevent.h"

namespace zenka {

struct BeastEvent : MyEvent {
    static constexpr EventName<> INIT_DATA_OK{"init_data_ok"};
    static constexpr EventName<> GOLD_TRAIN_SUCCESS{"gold_train_success"};
    static constexpr EventName<> ADVANCE_TRAIN_SUCEESS{"advance_train_suceess"};
    static constexpr EventName<> EXTREME_TRAIN_SUCCESS{"extreme_train_success"};
    static constexpr EventName<> UPGRADE_OK{"upgrade_ok"};
    static constexpr EventName<int> CHANGE_SKIN_SUCCESS{"change_skin_success"};   // the skin
};

}   // namespace zenka
