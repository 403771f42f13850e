// A feature has just opened, and its icon flies to the button where the player will find it. Raised everywhere.
#pragma once

#include "game/common/myevent.h"
#include "runtime/display/geometry.h"

namespace zenka {

struct FirstGuiderEvent : MyEvent {
    static constexpr EventName<int> FIND_FUNCTION_BUTTON_POS{"find_function_button_pos"};         // its FunctionType
    static constexpr EventName<Point> RETURN_FUNCTION_BUTTON_POS{"return_function_button_pos"};   // on the main screen
};

}   // namespace zenka
