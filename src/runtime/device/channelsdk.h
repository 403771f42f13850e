// The channel operator's SDK: the player's channel account, payment and the exit dialog. All answers come as reports,
// never inside the call. DesktopChannel is the form for a desktop; tests bring a scripted one.
#pragma once

#include "runtime/base/object.h"
#include "runtime/base/value.h"

namespace zenka {

class ChannelSdk : public Object {
public:
    enum class Kind { INIT, LOGIN, LOGOUT, PAY, EXIT };
    enum Status { SUCCESS, FAILED, LEFT_LOGIN, EXIT_CONFIRMED, PLAYS_ON };
    struct Report {
        Kind kind;
        int status;
        Value data = {};
    };
    static constexpr EventName<Report> CALLBACK{"sdk_callback"};
    static constexpr int PORTRAIT_BY_HAND = 1, ERROR_LOG = 1;

    struct Setup {
        bool debug = false;
        int logLevel = ERROR_LOG;
        int gameId = 0, cpId = 0, serverId = 0;
        std::string serverName;
        bool payLog = true;
        bool again = false;
    };
    struct Payment {
        bool repeatable = true;
        double amount = 0;
        int serverId = 0;
        std::string roleId, roleName, roleLevel, custom, notifyUrl, transactionId;
    };

    virtual void setOrientation(int code) = 0;
    virtual void init(const Setup& setup) = 0;
    virtual void login(bool withGameAccount, const std::string& gameAccountTitle) = 0;
    virtual std::string sid() = 0;   // the login ticket
    virtual void logout() = 0;
    virtual void createFloatButton() = 0;
    virtual void showFloatButton(double x, double y, bool visible) = 0;
    virtual void pay(const Payment& payment) = 0;
    virtual void submitExtendData(const std::string& kind, const std::string& json) = 0;
    virtual void exit() = 0;
    virtual void shutDown() = 0;
};

}   // namespace zenka
