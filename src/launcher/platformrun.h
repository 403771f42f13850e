// The channel runner that the launcher hands to the game.
#pragma once

#include "launcher/kvplatform.h"

namespace zenka::launcher {

class PlatformRun : public Object, public IPlatformRun {
public:
    static inline std::string loginURL;   // of the account server; from platformConfig.xml

    explicit PlatformRun(const Callback<>& onInitDone = {}) : onInitDone_(onInitDone) {}

    std::string getPlatformLoginURL() override { return loginURL; }
    IPlatformMain* getPlatformMain() override { return platform_; }
    void setPlatform(const std::string&) override {}
    void platformInit() override;
    void platformLogin(const Callback<>& onSuccess) override;
    Value userInfo() override { return platform_ ? platform_->userInfo : Value(); }
    void platformChangeLogin(const Callback<>& onSuccess) override;
    void platformPay(const Value& order) override;
    void gotoBuyProduct(const Value& order) override;
    void platformExit() override { platform_->exit(); }
    bool getIf30MPatch() override { return false; }
    void updateLevelPatch(const Callback<>&) override {}
    void tracking(const std::string&, bool) override {}
    std::string getVersion() override { return ""; }

private:
    void onLogin();
    void onLoginFailed() { platform_->login(); }
    void onChanged();
    void onChangeFailed();

    const Callback<> onInitDone_;
    Callback<> login_, change_;
    Ref<KVPlatform> platform_;
};

}   // namespace zenka::launcher
