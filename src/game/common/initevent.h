// The way from the static tables to the player's town, and the turns of the server's day.
#pragma once

#include "game/common/myevent.h"

namespace zenka {

struct InitEvent : MyEvent {
    // Within the main module
    static constexpr EventName<> INIT_PARSE_DATA{"INIT_PARSE_DATA"};   // fill the static tables
    static constexpr EventName<> INIT_USER_LOGIN{"INIT_USER_LOGIN"};   // they are full: sign in to the game server
    static constexpr EventName<> INIT_TOTEM{"INIT_USER_TOTEM"};        // ask for the star altar
    static constexpr EventName<> INIT_USER_FRIEND{"INIT_USER_FRIEND"};
    static constexpr EventName<> INIT_PLANT{"INIT_PLANT"};

    // Everywhere
    static constexpr EventName<> INIT_LOGIN_OK{"INIT_LOGIN_OK"};                 // on the game's root stage, too
    static constexpr EventName<> INIT_USER_LOGIN_LOST{"INIT_USER_LOGIN_LOST"};   // the server has refused
    static constexpr EventName<> INIT_USER_LOGIN_COMPLETE{"INIT_USER_LOGIN_COMPLETE"};   // the chat may connect
    static constexpr EventName<> INIT_TASKINFO{"INIT_TASKINFO"};                         // ask for the tasks
    static constexpr EventName<> INIT_PET{"INIT_PET"};
    // A new day: at once for what this side counts by itself, 10 s later for what is asked of the server.
    static constexpr EventName<> NEW_DAY{"NEW_DAY"};
    static constexpr EventName<> INIT_UPDATASERVER_TIMER{"INIT_UPDATASERVER_TIMER"};
    static constexpr EventName<int> INIT_UPDATASERVER_TIMER_HOURS{"INIT_UPDATASERVER_TIMER_HOURS"};   // 0 to 23
};

}   // namespace zenka
