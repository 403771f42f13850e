// The account login: signs the player in, by the channel that he comes from or with an account of his own, lets him
// choose a game server, and tells with LOGIN_COMPLETE that the way into the game is open.
#pragma once

#include "game/account/gameloginmodel.h"
#include "game/account/res.h"
#include "runtime/device/devicedialog.h"

namespace zenka::account {

class GameLoginUI;

class LoginZenka : public Display {
public:
    explicit LoginZenka(IPlatformRun* runner = nullptr);   // the channel's; none: accounts of one's own

    void startup(const std::string& resourcePath);

    enum View { LOGIN = 0, ENTRANCE = 2, SERVERS = 3 };
    void showView(View view);

    const Ref<LoginResultData> loginResultData;

private:
    void onPictures();
    void onConfiguration(const HttpReply& reply);
    void onMissing();
    void startAgain() { startup(path_); }
    void addScreens();
    void loadSounds();
    void onSounds(const HttpReply& reply);

    void signIn();
    void onSignedIn();
    void onRefused(const std::string& reason);

    void onRegister(const LoginUser& user) { model_->registerUser(user.userName, user.passwrod); }
    void onRegistered() { showView(LOGIN); }
    void onLogin(const LoginUser& user) { model_->selfServerLogin(user.userName, user.passwrod); }
    void onSelectServer();
    void onSelectedServer(ServerVO* server);
    void onSwitchUser();
    void onEnter();
    void onServerRefused();
    void onServerLogin(const Value& reply) { raise(GameLoginEvent::LOGIN_COMPLETE, reply); }
    void onDispose() override;

    IPlatformRun* const runner_;
    GameLoginModel* const model_;
    const Ref<RES> pictures_ = RES::getInstance();   // held: a closed window ends the program before this
    std::string path_;
    GameLoginUI* ui_ = nullptr;
    std::optional<int> renewedFor_;   // the server before which he waits while his session is renewed
    Ref<DeviceDialog> dialog_;
};

}   // namespace zenka::account
