// The channel that the game was started from, as the game asks it. Without one nothing happens, and questions have
// the answers that stand here.
#pragma once

#include "game/common/rechargevo.h"
#include "handover/iplatformrun.h"

namespace zenka {

class PlatformConfig {
public:
    static constexpr const char* P_MINE = "mine";

    static void setPlatformRunner(IPlatformRun* runner) { runner_ = runner; }
    static IPlatformRun* getPlatformRunner() { return runner_; }
    static bool hasRunner() { return runner_ != nullptr; }

    static void platformInit() {
        if (runner_) runner_->platformInit();
    }
    static void platformLogin(const Callback<>& onSuccess) {
        if (runner_) runner_->platformLogin(onSuccess);
    }
    static void platformChangeLogin(const Callback<>& onSuccess) {
        if (runner_) runner_->platformChangeLogin(onSuccess);
    }
    static Value getPlatformLoginCallBackData() { return runner_ ? runner_->userInfo() : Value(1); }
    static void platformExit() {
        if (runner_) runner_->platformExit();
    }
    static void tracking(const std::string& name, bool flag = false) {
        if (runner_) runner_->tracking(name, flag);
    }
    static std::string getVersion() { return runner_ ? runner_->getVersion() : "v0_0_0_0"; }
    static bool getIf30MPatch() { return runner_ && runner_->getIf30MPatch(); }

    // The offer for real money; the user has uid, username and grade.
    static void buyProduct(const RechargeVO& offer, const Value& user);

    // This edition has neither.
    static void platformPay() {}
    static bool isShowDuanxinChongzhi() { return false; }
    static void checkUpdateLevelPatch() {}

private:
    static inline IPlatformRun* runner_ = nullptr;
};

// The kind of device. Nobody tells it so far, so the game takes itself for one in a browser.
struct RuntimePlatformFlag {
    static constexpr const char* WEB = "platform_web";
    static constexpr const char* DESKTOP = "platform_desktop";
    static constexpr const char* ANDROID = "platform_android";
    static constexpr const char* IOS = "platform_ios";

    static bool checkIfInPhone(std::string_view flag) { return flag == ANDROID || flag == IOS; }
};

class RuntimePlatformCore : public Object {
public:
    static RuntimePlatformCore* getInstance();

    void setPlatform(const std::string& flag) { platform_ = flag; }
    const std::string& platform() const { return platform_; }
    bool ifInPhone() const { return RuntimePlatformFlag::checkIfInPhone(platform_); }

private:
    std::string platform_ = RuntimePlatformFlag::WEB;
};

}   // namespace zenka
