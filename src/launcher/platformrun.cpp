#include "launcher/platformrun.h"

namespace zenka::launcher {

void PlatformRun::platformInit() {
    platform_ = KVPlatform::getInstance();
    platform_->init(onInitDone_);
}

void PlatformRun::platformLogin(const Callback<>& onSuccess) {
    login_ = onSuccess;
    listen(platform_, PlatformEvent::LOGIN_SUCCESS, &PlatformRun::onLogin);
    listen(platform_, PlatformEvent::LOGIN_FAIL, &PlatformRun::onLoginFailed);
    platform_->login();
}

void PlatformRun::onLogin() {
    unlisten(platform_, PlatformEvent::LOGIN_SUCCESS, &PlatformRun::onLogin);
    unlisten(platform_, PlatformEvent::LOGIN_FAIL, &PlatformRun::onLoginFailed);
    std::exchange(login_, {})();
}

void PlatformRun::platformChangeLogin(const Callback<>& onSuccess) {
    change_ = onSuccess;
    listen(platform_, PlatformEvent::SWITCH_LOGIN_SUCCESS, &PlatformRun::onChanged);
    listen(platform_, PlatformEvent::SWITCH_LOGIN_FAIL, &PlatformRun::onChangeFailed);
    platform_->switchLogin();
}

void PlatformRun::onChangeFailed() {
    unlisten(platform_, PlatformEvent::SWITCH_LOGIN_SUCCESS, &PlatformRun::onChanged);
    unlisten(platform_, PlatformEvent::SWITCH_LOGIN_FAIL, &PlatformRun::onChangeFailed);
}

void PlatformRun::onChanged() {
    onChangeFailed();
    std::exchange(change_, {})();
}

void PlatformRun::platformPay(const Value& order) {
    platform_->charge({{"uid", order["userId"]},
                       {"username", order["name"]},
                       {"grade", order["lv"]},
                       {"serverid", order["serverId"]}});
}

void PlatformRun::gotoBuyProduct(const Value& order) {
    platform_->buy({{"uid", order["userId"]},
                    {"username", order["name"]},
                    {"grade", order["lv"]},
                    {"attach", order["attach"]},
                    {"productPrice", order["productPrice"]}});
}

}   // namespace zenka::launcher
