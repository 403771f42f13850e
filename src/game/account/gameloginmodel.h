// Talks to the account server: registers, signs in, and gets the key to the chosen game server.
#pragma once

#include "game/account/gameloginevent.h"
#include "game/account/loginconfig.h"
#include "game/account/simpleloader.h"

namespace zenka::account {

class GameLoginModel : public Object {
public:
    static GameLoginModel* GetInstance();

    LoginConfig loginConfig;
    const Ref<LoginResultData> loginResultData = make<LoginResultData>();

    // What the player wants this device to do at the next start.
    bool autoLogin() const { return loginResultData->getDataRromLocal("autoLogin").asFlag(); }
    bool rememberUserName() const { return loginResultData->getDataRromLocal("rememberUserName").asFlag(); }
    void setAutoLogin(bool on) { loginResultData->saveToLocal("autoLogin", on); }
    void setRememberUserName(bool on) { loginResultData->saveToLocal("rememberUserName", on); }

    // Each request takes the place of one that is still under way.
    void registerUser(const std::string& userName, const std::string& password);
    void selfServerLogin(const std::string& userName, const std::string& password);   // saves the account first
    void platformLogin(const std::string& url, const Value& variables = {});          // of a channel's player
    void serverLogin(IPlatformRun* runner = nullptr);                                 // to the chosen server
    void leaveAccount();   // what is still on its way for it counts no longer, and neither do its servers

private:
    void onRegister(const std::string& reply);
    void onLogin(const std::string& reply);
    void onServerLogin(const std::string& reply);
    void onNoReply();
    void signIn(const Value& reply);
    void refuse(const char* reason) { raise(GameLoginDataEvent::REFUSED, reason); }

    const Ref<SimpleLoader> loader_ = make<SimpleLoader>();
    LoginUser registering_;
    int serverId_ = 0;   // that the player is on his way to
};

}   // namespace zenka::account
