// The pets at the heroes' sides. Raised everywhere.
#pragma once

#include "game/common/myevent.h"

namespace zenka {

class HeroPetVO;

struct HeroPetEvent : MyEvent {
    static constexpr EventName<HeroPetVO*> Pet_Take_On_Success{
        "Pet_Take_On_Success"};   // the pet; none if it is unknown
    static constexpr EventName<> Pet_Take_Off_Success{"Pet_Take_Off_Success"};
    static constexpr EventName<> Pet_Grow_Value_Change{"Pet_Grow_Value_Change"};
    static constexpr EventName<Value> Pet_Tunshi_Upgrade_Success{"Pet_Tunshi_Upgrade_Success"};   // exp and level
    static constexpr EventName<> Pet_Open_Second_Skill_Success{"Pet_Open_Second_Skill_Success"};
    static constexpr EventName<> Pet_Refresh_Second_Skill_Success{"Pet_Refresh_Second_Skill_Success"};
    static constexpr EventName<> Pet_Open_Race_Skill_Success{"Pet_Open_Race_Skill_Success"};
    static constexpr EventName<> Pet_User_Operate_times_back{"Pet_User_Operate_times_back"};
    static constexpr EventName<int> Buy_Ingot_Success{"Buy_Ingot_Success"};   // the new balance
};

}   // namespace zenka
