// Talks to the channel operator's SDK and tells in events what it answers.
#pragma once

#include "handover/iplatformrun.h"
#include "runtime/device/channelsdk.h"

namespace zenka::launcher {

struct PlatformEvent {
    static constexpr EventName<> LOGIN_SUCCESS{"login_success"};   // the first login
    static constexpr EventName<> LOGIN_FAIL{"login_fail"};
    static constexpr EventName<> SWITCH_LOGIN_SUCCESS{"switch_login_success"};   // each later one
    static constexpr EventName<> SWITCH_LOGIN_FAIL{"switch_login_fail"};
    static constexpr EventName<> CHARGE{"charge"};
};

class KVPlatform : public Object, public IPlatformMain {
public:
    static KVPlatform* getInstance();

    void init(const Callback<>& onReady);   // tries until it succeeds
    void login();                           // waits for the initialisation
    void switchLogin();
    void charge(const Value& order);
    void buy(const Value& order);
    void submitData(const Value& role) override;
    void exit();
    bool hasBeenLogined() const { return loggedIn_; }

    const Value userInfo{{"p", "kv"}};   // and "u", the login ticket, after a login

private:
    static constexpr const char* SERVER_NAME = "星垣奇谭";

    void setUp(bool again);
    void pay(const Value& order, const std::string& amount, const std::string& custom);
    void onReport(const ChannelSdk::Report& report);
    void onInit(int status);
    void onLogin(int status);

    Ref<ChannelSdk> sdk_;
    bool ready_ = false, loggedIn_ = false;
    Callback<> onReady_;
};

}   // namespace zenka::launcher
