// One call to the game server, from the moment it is asked for until it is answered.
#pragma once

#include "game/common/iremote.h"
#include "runtime/base/object.h"

#include <variant>

namespace zenka {

class ActionVo : public Object {
public:
    std::string url;
    Value obj;                               // the parameters, which become the request's body
    std::string command;                     // the server's action and method
    Callback<const Value&> callBackFun;      // hands an accepted reply to the service; gone once it has been used
    Callback<const Value&> myBackFun;        // whoever asked
    Callback<const std::string&> errorFun;   // tells the service that there is no reply, and why
    CallOptions options;

    // What the server gets. It stays as it is when the call is sent again, so that the server can tell: it gives the
    // answer that was lost, and does nothing twice.
    double token = 0;   // goes into the signature of some commands; 0: none
    int number = 0;     // of the calls of this run, since two purchases may have the same words
    std::string body;   // written when it is sent first
    double sent = 0;    // ... by the steady clock

    Value reply;   // nothing until it is answered
};

// What a waiting player waits for: a call, or the payment on the hosting page.
using Awaited = std::variant<Ref<ActionVo>, std::string>;
inline constexpr const char* BUSINESS_PAY = "businessPay";

// The ways of a call, raised everywhere.
struct NetMEvent {
    static constexpr EventName<ActionVo&> SYS_NET_REMOTE_ASKED{
        "SYS_NET_REMOTE_ASKED"};   // is wanted, and goes when the ones before it are through
    static constexpr EventName<ActionVo&> SYS_NET_REMOTE{"SYS_NET_REMOTE"};   // starts: the net module sends it
    static constexpr EventName<ActionVo&> SYS_NET_REMOTE_ANSWERED{
        "SYS_NET_REMOTE_ANSWERED"};                                                   // whoever asked hears it next
    static constexpr EventName<Awaited> SYS_NET_REMOTE_OVER{"SYS_NET_REMOTE_OVER"};   // has ended, answered or not
    static constexpr EventName<Value> SYS_STATUS_ERROR{"SYS_STATUS_ERROR"};           // a reply with "l" in it
    static constexpr EventName<Value> SYS_NET_REMOTE_LOST{"SYS_NET_REMOTE_LOST"};     // the server wants no more calls
    static constexpr EventName<std::string> SYS_NET_REMOTE_ERROR{"SYS_NET_REMOTE_ERROR"};   // no reply, and why
};

}   // namespace zenka
