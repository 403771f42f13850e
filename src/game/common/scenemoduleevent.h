// The main screen's own words. Raised everywhere.
#pragma once

#include "game/common/myevent.h"

namespace zenka {

struct SceneModuleEvent : MyEvent {
    static constexpr EventName<> ACTION_NOT_OPEN{"action_not_open"};   // the player wants what is not there yet
    static constexpr EventName<> CHANGE_BTN_EVENT{"change_btn_event"};
};

}   // namespace zenka
