// Events of the account login.
#pragma once

#include "game/account/loginresultdata.h"

namespace zenka::account {

struct LoginUser {
    std::string userName, passwrod;
};

// What the player wants. The screens raise these, and they go up to whoever shows the screens.
struct GameLoginEvent {
    static constexpr EventName<LoginUser> REGISTER{"register"};
    static constexpr EventName<LoginUser> PLATFROM_LOGIN{"platform_login"};
    static constexpr EventName<> SERVER_LOGIN{"serverLogin"};
    static constexpr EventName<> SELECT_SERVER{"select_server"};
    static constexpr EventName<ServerVO*> SELECTED_SERVER{"selected_server"};   // none if there is none to choose
    static constexpr EventName<> SWITCH_USER{"switch_user"};
    // The way into the game is open: brings the account server's reply, with the id of the chosen server as "serverId".
    static constexpr EventName<Value> LOGIN_COMPLETE{"loginComplete"};
};

// What the account server has answered.
struct GameLoginDataEvent {
    static constexpr EventName<std::string> REGISTER_COMPLETE{"register_complete"};
    static constexpr EventName<Value> PLATFROM_LOGIN_COMPLETE{"platfrom_login_complete"};
    static constexpr EventName<Value> SERVER_LOGIN_COMPLETE{"server_login_complete"};
    static constexpr EventName<std::string> REFUSED{"login_refused"};   // the reason, for the player; it may be empty
    static constexpr EventName<> SERVER_REFUSED{"server_refused"};      // the way to the game server, after REFUSED
};

}   // namespace zenka::account
