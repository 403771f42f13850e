// What happens to the player's account. Raised everywhere.
#pragma once

#include "runtime/base/event.h"
#include "runtime/base/value.h"

namespace zenka {

struct AlertRequest {   // with the buttons "确定" and "取消"
    std::string msg;
    Callback<> okCallBack = {}, cancelCallBack = {};
};

struct UserMEvent {
    static constexpr EventName<Value> ERROR_SERVER{"comm_error_server"};   // the server has refused: its error code
    static constexpr EventName<AlertRequest> SHOW_ALERT{"INIT_SHOW_ALERT"};
    static constexpr EventName<int> Game_UPDATE_USER_VIP{"game_UPDATE_USER_VIP"};   // a recharge has raised the grade
    static constexpr EventName<> RemoteServiceLoadViewSHOWEVENT{"RemoteServiceLoadViewSHOWEVENT"};   // the page is paying
    static constexpr EventName<> BugBackUIViewSHOWEVENT{"BugBackUIViewSHOWEVENT"};   // the player reports a problem
};

} // namespace zenka
