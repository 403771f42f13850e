#include "launcher/kvplatform.h"

#include "runtime/device/program.h"
#include "runtime/device/settings.h"
#include "runtime/files/json.h"

namespace zenka::launcher {

KVPlatform* KVPlatform::getInstance() { return program()->only<KVPlatform>(); }

void KVPlatform::init(const Callback<>& onReady) {
    onReady_ = onReady;
    sdk_ = program()->channel;
    sdk_->setOrientation(ChannelSdk::PORTRAIT_BY_HAND);
    listen(sdk_, ChannelSdk::CALLBACK, &KVPlatform::onReport);
    setUp(false);
}

void KVPlatform::setUp(bool again) {
    sdk_->init({.gameId = setting("gameid").asInt(),
                .cpId = setting("cpid").asInt(),
                .serverName = SERVER_NAME,
                .again = again});
}

void KVPlatform::login() {
    constexpr double LOOK_AGAIN = 0.3;
    if (ready_) sdk_->login(false, "");
    else program()->loop->timers->after(LOOK_AGAIN, bind(&KVPlatform::login));
}

void KVPlatform::switchLogin() { sdk_->logout(); }

void KVPlatform::charge(const Value& order) { pay(order, "0", order["serverid"].asText()); }
void KVPlatform::buy(const Value& order) { pay(order, order["productPrice"].asText(), order["attach"].asText()); }

void KVPlatform::pay(const Value& order, const std::string& amount, const std::string& custom) {
    sdk_->pay({.amount = Value(amount).asNumber(),
               .roleId = order["uid"].asText(),
               .roleName = order["username"].asText(),
               .roleLevel = order["grade"].asText(),
               .custom = custom});
}

void KVPlatform::submitData(const Value& role) {
    const Value data{{"roleId", role["roleId"].asText()},
                     {"roleName", role["roleName"].asText()},
                     {"roleLevel", role["roleLevel"].asText()},
                     {"zoneId", role["serverId"].asNumber()},
                     {"zoneName", role["serverName"].asText()}};
    sdk_->submitExtendData("loginGameRole", writeJson(data));
}

void KVPlatform::exit() { sdk_->exit(); }

void KVPlatform::onReport(const ChannelSdk::Report& report) {
    switch (report.kind) {
    case ChannelSdk::Kind::INIT: return onInit(report.status);
    case ChannelSdk::Kind::LOGIN: return onLogin(report.status);
    case ChannelSdk::Kind::LOGOUT:
        return sdk_->login(false, "");   // also when the player left by the channel's own menu
    case ChannelSdk::Kind::PAY:
        if (report.status == ChannelSdk::SUCCESS) raise(PlatformEvent::CHARGE);
        return;
    case ChannelSdk::Kind::EXIT:
        if (report.status != ChannelSdk::EXIT_CONFIRMED) return;
        sdk_->shutDown();
        program()->ended = true;
    }
}

void KVPlatform::onInit(int status) {
    if (status != ChannelSdk::SUCCESS) return setUp(true);
    ready_ = true;
    std::exchange(onReady_, {})();
}

void KVPlatform::onLogin(int status) {
    if (status == ChannelSdk::LEFT_LOGIN) return;
    if (status != ChannelSdk::SUCCESS) return raise(PlatformEvent::LOGIN_FAIL);

    userInfo.set("u", sdk_->sid());
    sdk_->createFloatButton();
    raise(loggedIn_ ? PlatformEvent::SWITCH_LOGIN_SUCCESS : PlatformEvent::LOGIN_SUCCESS);
    sdk_->showFloatButton(0, 70.5, true);
    loggedIn_ = true;
}

}   // namespace zenka::launcher
