// The jar that is shaken for prizes. Raised everywhere.
#pragma once

#include "game/common/myevent.h"

namespace zenka {

struct HappyBreakJarEvent : MyEvent {
    static constexpr EventName<> START_BREAK_JAR{"start_break_jar"};                       // the server has drawn
    static constexpr EventName<> START_BREAK_JAR_DATA_BACK{"start_break_jar_data_back"};   // the prize is booked
};

}   // namespace zenka
