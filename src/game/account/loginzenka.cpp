#include "game/account/loginzenka.h"

#include "game/account/gameloginui.h"
#include "game/account/mainquote.h"
#include "game/common/gameclock.h"
#include "game/resources/resourcefacade.h"
#include "game/resources/soundmanager.h"
#include "runtime/device/program.h"
#include "runtime/net/http.h"

namespace zenka::account {

namespace {
constexpr double UNTIL_MUSIC = 1;   // seconds: whoever walks right in hears the town's
}

LoginZenka::LoginZenka(IPlatformRun* runner)
    : loginResultData(GameLoginModel::GetInstance()->loginResultData), runner_(runner),
      model_(GameLoginModel::GetInstance()) {
    name = "login";
    MainQuote::init(this);
    listen(model_, GameLoginDataEvent::REGISTER_COMPLETE, &LoginZenka::onRegistered);
    listen(model_, GameLoginDataEvent::PLATFROM_LOGIN_COMPLETE, &LoginZenka::onSignedIn);
    listen(model_, GameLoginDataEvent::SERVER_LOGIN_COMPLETE, &LoginZenka::onServerLogin);
    listen(model_, GameLoginDataEvent::REFUSED, &LoginZenka::onRefused);
    listen(model_, GameLoginDataEvent::SERVER_REFUSED, &LoginZenka::onServerRefused);
}

void LoginZenka::onDispose() { pictures_->clear(); }

// Start

void LoginZenka::startup(const std::string& resourcePath) {
    path_ = resourcePath;
    pictures_->resPath = path_;
    pictures_->initRES(bind(&LoginZenka::onPictures), bind(&LoginZenka::onMissing));
}

void LoginZenka::onPictures() {
    program()->http->send({.url = localPath(path_) + "assets/loginConfig.xml"}, bind(&LoginZenka::onConfiguration));
}

void LoginZenka::onConfiguration(const HttpReply& reply) {
    try {
        if (!reply.error.empty()) throw DataError(reply.error);
        model_->loginConfig.update(reply.body);
    } catch (const DataError&) {
        onMissing();
        throw std::runtime_error("加载配置文件出错！");
    }
    addScreens();   // until one of them is shown, the town in the evening lies behind the channel's questions
    if (runner_) return runner_->platformLogin(bind(&LoginZenka::signIn));

    const bool known = !loginResultData->userName().empty() && !loginResultData->passwrod().empty();
    if (!known || !model_->autoLogin()) return showView(LOGIN);
    ui_->hideAll();
    signIn();
}

// A file of the installation cannot be read. The player may have it again in a moment, or leave.
void LoginZenka::onMissing() {
    dialog_ = make<DeviceDialog>("警告", "登录界面加载失败，请重试。如果一直失败，请重新安装游戏。",
                                 std::vector<std::string>{"重试"});
    listen(dialog_, DeviceDialog::ANSWER, &LoginZenka::startAgain);
    addChild(dialog_);
}

void LoginZenka::addScreens() {
    if (ui_) return;   // he has changed his account
    gameClock()->after(UNTIL_MUSIC, bind(&LoginZenka::loadSounds));
    ui_ = addChild(make<GameLoginUI>());
    listen(ui_, GameLoginEvent::REGISTER, &LoginZenka::onRegister);
    listen(ui_, GameLoginEvent::PLATFROM_LOGIN, &LoginZenka::onLogin);
    listen(ui_, GameLoginEvent::SERVER_LOGIN, &LoginZenka::onEnter);
    listen(ui_, GameLoginEvent::SELECT_SERVER, &LoginZenka::onSelectServer);
    listen(ui_, GameLoginEvent::SELECTED_SERVER, &LoginZenka::onSelectedServer);
    listen(ui_, GameLoginEvent::SWITCH_USER, &LoginZenka::onSwitchUser);
}

void LoginZenka::loadSounds() {
    program()->http->send({.url = localPath(path_) + "assets/sound.xml"}, bind(&LoginZenka::onSounds));
}

// Without the list the entrance is silent, and the town says what is wrong.
void LoginZenka::onSounds(const HttpReply& reply) {
    if (!reply.error.empty()) return;
    SoundManager::getInstance()->loadData(localPath(path_) + "image/", reply.body);
    SoundManager::getInstance()->playBgSound("login_scene");
}

void LoginZenka::showView(View view) {
    switch (view) {
    case LOGIN: return ui_->showLoginAndRegister(true);
    case ENTRANCE: return ui_->waitingEnterPanel();
    case SERVERS: return ui_->showSelectServerWindow();
    }
}

// The account

void LoginZenka::signIn() {
    if (runner_) model_->platformLogin(runner_->getPlatformLoginURL(), runner_->userInfo());
    else model_->selfServerLogin(loginResultData->userName(), loginResultData->passwrod());
}

void LoginZenka::onSignedIn() {
    // Who is only signed in anew stays where he is, before the same server.
    const auto before = std::exchange(renewedFor_, {});
    if (ServerVO* const server = before ? loginResultData->findServerVO(*before) : nullptr)
        loginResultData->selectServerVO = server;
    else showView(loginResultData->selectServerVO ? ENTRANCE : SERVERS);
}

// Whoever has no screen yet gets the one from which he can try again.
void LoginZenka::onRefused(const std::string& reason) {
    if (!reason.empty()) MainQuote::open(reason);
    if (ui_->showsNothing()) showView(runner_ ? ENTRANCE : LOGIN);
}

void LoginZenka::onSwitchUser() {
    renewedFor_.reset();
    model_->leaveAccount();
    if (runner_) {
        showView(ENTRANCE);   // which names no server now
        return runner_->platformChangeLogin(bind(&LoginZenka::signIn));
    }
    loginResultData->saveUserData("", "");
    startAgain();
}

// The game server

// Without any server, the account server has not been reached yet.
void LoginZenka::onSelectServer() {
    if (loginResultData->serverList.empty()) signIn();
    else showView(SERVERS);
}

void LoginZenka::onSelectedServer(ServerVO* server) {
    loginResultData->selectServerVO = server;
    if (renewedFor_ && server) renewedFor_ = server->serverID;
    showView(ENTRANCE);
}

void LoginZenka::onEnter() {
    if (loginResultData->selectServerVO) model_->serverLogin(runner_);
    else onSelectServer();
}

// Whoever has waited here for long has a session that is over. The next tap brings a new one.
void LoginZenka::onServerRefused() {
    renewedFor_ = loginResultData->selectServerVO->serverID;
    signIn();
}

}   // namespace zenka::account
