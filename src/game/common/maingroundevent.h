// What others ask of the town's ground, and of the icons over it. Raised everywhere.
#pragma once

#include "game/common/myevent.h"

namespace zenka {

class Display;
class OpenListInfo;

struct GroundPlace {   // a building by the row of its function, or else a point of the ground
    const OpenListInfo* openListInfo = nullptr;
    double x = 0, y = 0;
};

struct LentIcon {
    std::string id;                  // its FunctionType, as text
    Display* mcContaint = nullptr;   // who borrows it
    bool isGuiderInfo = false;
};

struct MainGroundEvent : MyEvent {
    static constexpr EventName<GroundPlace> MOVE_GROUND_POSITION{"moveGroundPosition"};
    static constexpr EventName<LentIcon> MOVE_FUNCTION_ICON_TO_POINT{"moveFunctionIconToPoint"};
    static constexpr EventName<LentIcon> MOVE_FUNCTION_ICON_TO_HOME{"moveFunctionIconToHome"};
    static constexpr EventName<std::string> SHOW_FUNCTION_ICON_TO_BAR{"show_function_icon_to_bar"};   // its id

    // Nobody raises or hears these yet.
    static constexpr EventName<> MOVE_GROUND_COMPLETE{"moveGroundComplete"};
    static constexpr EventName<> MOVE_GROUND_CANCEL{"moveGroundCancel"};
    static constexpr EventName<std::string> HIDE_FUNCTION_ICON_FROM_BAR{"hide_function_icon_from_bar"};
};

}   // namespace zenka
