// What happens to the player's account. Raised everywhere.
#pragma once

#include "game/common/myevent.h"

namespace zenka {

class UserVo;

struct AlertRequest {   // with the buttons "确定" and "取消"
    std::string msg;
    Callback<> okCallBack = {}, cancelCallBack = {};
};

struct GotItem {   // floats as "name x count"
    std::string name;
    Value count;
};

struct UserMEvent : MyEvent {
    static constexpr EventName<Value> ERROR_SERVER{"comm_error_server"};   // the server has refused: its error code
    static constexpr EventName<std::vector<GotItem>> GET_ITEM{"comm_get_item"};

    static constexpr EventName<UserVo> UPDATE_USER_NAME_PIC{"UPDATE_USER_NAME_PIC"};
    static constexpr EventName<UserVo> UPDATE_USER_EXP{"UPDATE_USER_EXP"};   // the tasks have to hear it first
    static constexpr EventName<UserVo> USER_LV_UP{"USER_LV_UP"};
    static constexpr EventName<UserVo> UPDATE_USER_BONUSSTAR{"UPDATE_USER_BONUSSTAR"};
    static constexpr EventName<UserVo> UPDATE_USER_MENOY{"UPDATE_USER_MENOY"};     // gold
    static constexpr EventName<UserVo> UPDATE_USER_ZMENOY{"UPDATE_USER_ZMENOY"};   // premium currency
    static constexpr EventName<UserVo> UPDATE_USER_SCORE{"UPDATE_USER_SCORE"};     // coupons
    static constexpr EventName<UserVo> UPDATE_USER_POWER{"UPDATE_USER_POWER"};
    static constexpr EventName<UserVo> UPDATE_USER_VIP{"UPDATE_USER_VIP"};
    static constexpr EventName<UserVo> UPDATE_USER_FACTION_CONTRIBUTION{"UPDATE_USER_FACTION_CONTRIBUTION"};
    static constexpr EventName<UserVo> UPDATE_USER_buyOZmoney{"UPDATE_USER_buyOZmoney"};
    static constexpr EventName<UserVo> UPDATE_USER_STARSOUL{"update_user_starsoul"};
    static constexpr EventName<> UPDATE_User_Fame{"update_user_fame"};
    static constexpr EventName<> UPDATE_DAILY_CHARGE_OMONEY{"update_daily_charge_omoney"};

    static constexpr EventName<UserVo> UPDATE_USER_PHYSICAL{"UPDATE_USER_PHYSICAL"};   // stamina
    static constexpr EventName<> ADD_PHYSICAL{"ADD_PHYSICAL"};                         // asks to buy some
    static constexpr EventName<UserVo> BUY_PHYSICAL_COUNT{"BUY_PHYSICAL_COUNT"};
    static constexpr EventName<Value> ADD_PHYSICAL_DATABACK{"ADD_PHYSICAL_DATA_BACK"};   // the reply, refused or not

    static constexpr EventName<> ADD_HERO{"add_hero_event"};
    static constexpr EventName<> UPDATA_FIGHT_VALUE{"update_fight_value"};   // a hero is stronger or weaker than before

    static constexpr EventName<> UPDATE_ONLINEBOX_TEP{"UPDATE_ONLINEBOX_TEP"};
    static constexpr EventName<Value> GET_ONLINEBOX_SUCCESS{"get_onlinebox_success"};   // the reply

    static constexpr EventName<> USER_CHENTMI_3HOURS{"USER_CHENTMI_3HOURS"};   // played without a rest today
    static constexpr EventName<> USER_CHENTMI_5HOURS{"USER_CHENTMI_5HOURS"};

    static constexpr EventName<AlertRequest> SHOW_ALERT{"INIT_SHOW_ALERT"};
    static constexpr EventName<std::string> SHOW_ALERT_2{"show_alert_2"};
    static constexpr EventName<> RECHARGE_INIT_START{"recharge_init_start"};        // opens the recharge window
    static constexpr EventName<int> Game_UPDATE_USER_VIP{"game_UPDATE_USER_VIP"};   // a recharge has raised the grade
    static constexpr EventName<> RemoteServiceLoadViewSHOWEVENT{"RemoteServiceLoadViewSHOWEVENT"};   // a page pays
    static constexpr EventName<> BugBackUIViewSHOWEVENT{"BugBackUIViewSHOWEVENT"};   // the player reports a problem

    // Of the battle
    static constexpr EventName<> ExitFistBattle{"ExitFistBattle"};              // the scripted first one is over
    static constexpr EventName<> ExitBattleByError{"ExitBattleByError"};        // it could not be entered
    static constexpr EventName<std::string> ENDLESSADDINFO{"ENDLESSADDINFO"};   // news of the battle: a boss is dead
};

}   // namespace zenka
