// Words that float over the stage, from features that know no window. Raised everywhere.
#pragma once

#include "game/common/myevent.h"

namespace zenka {

struct StageMessageEvent : MyEvent {
    static constexpr EventName<std::string> SEND_MESSAGE{"sendMessage"};
    static constexpr EventName<Value> SEND_ERROR{"sendError"};
};

}   // namespace zenka
