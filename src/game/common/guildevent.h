#pragma once

#include "game/common/myevent.h"

namespace zenka {

class GuildVO;

struct GuildEvent : MyEvent {
    static constexpr EventName<> Faction_State_Change{"Faction_State_Change"};   // the player's guild is another
    static constexpr EventName<Value> Request_Guild_Data_Error{"Request_Guild_Data_Error"};   // the server's code

    // The server has answered.
    static constexpr EventName<Value> All_Guilds_Data_Back{"All_Guilds_Data_Back"};
    static constexpr EventName<> Guild_Create_Success{"Guild_Create_Success"};
    static constexpr EventName<int> Request_Enter_Guild_Success{"Request_Enter_Guild_Success"};   // the guild's id
    static constexpr EventName<int> Cancel_Request_Enter_Guild_Success{"Cancel_Request_Enter_Guild_Success"};
    static constexpr EventName<GuildVO&> View_Other_Guild_Data_Back{"View_Other_Guild_Data_Back"};
    static constexpr EventName<> Disband_Guild_Data_Back{"Disband_Guild_Data_Back"};
    static constexpr EventName<> Exit_Guild_Data_Back{"Exit_Guild_Data_Back"};
    static constexpr EventName<> Application_for_Membership_Data_Back{"Application_for_Membership_Data_Back"};
    static constexpr EventName<int, bool> Application_Handler_Result_Data_Back{
        "Application_Handler_Result_Data_Back"};   // who, and whether he is a member now
    static constexpr EventName<> All_Request_Enter_Guild_Data_Back{"All_Request_Enter_Guild_Data_Back"};
    static constexpr EventName<> Change_Guild_info_Back{"Change_Guild_info_Back"};
    static constexpr EventName<> Transfer_Guild_Data_Back{"Transfer_Guild_Data_Back"};
    static constexpr EventName<> Change_Position_Data_Back{"Change_Position_Data_Back"};
    static constexpr EventName<> My_Position_Change{"My_Position_Change"};   // somebody else has changed it
    static constexpr EventName<> Kick_Member_Data_Back{"Kick_Member_Data_Back"};
    static constexpr EventName<> Search_Guild_Data_Back{"Search_Guild_Data_Back"};
    static constexpr EventName<> Guild_Log_Msg_Data_Back{"Guild_Log_Msg_Data_Back"};

    // Its buildings
    static constexpr EventName<> Enter_Demon_Platform_Data_Back{"Enter_Demon_Platform_Data_Back"};
    static constexpr EventName<Value> JoinIn_Fengmo_Data_Back{"JoinIn_Fengmo_Data_Back"};
    static constexpr EventName<> Guild_Activity_Data_Back{"Guild_Activity_Data_Back"};
    static constexpr EventName<int, int> Guild_Build_Guild_Build_Back{
        "Guild_Build_Guild_Build_Back"};   // the contribution, and which building
    static constexpr EventName<> Guild_Fengmo_Success{"Guild_Fengmo_Success"};
    static constexpr EventName<> Guild_Fengmo_invite_Success{"Guild_Fengmo_invite_success"};
    static constexpr EventName<> Guild_Open_Burn_Incense_Back{"Guild_Open_Burn_Incense_Back"};
    static constexpr EventName<> Guild_Burn_Incense_Success_Back{"Guild_Burn_Incense_Success_Back"};
    static constexpr EventName<> Guild_Activity_State_Data_Back{"Guild_Activity_State_Data_Back"};
    static constexpr EventName<> Guild_Activity_No_All_Finish{"Guild_Activity_No_All_Finish"};
};

}   // namespace zenka
