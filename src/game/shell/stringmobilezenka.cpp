#include "game/shell/stringmobilezenka.h"

#include "game/account/loginzenka.h"
#include "game/common/platformconfig.h"
#include "game/common/sys.h"
#include "game/common/zenkaconfig.h"
#include "game/resources/resourcevo.h"
#include "game/resources/soundmanager.h"
#include "game/resources/zenkatexturemanager.h"
#include "game/shell/embedassets.h"
#include "game/shell/gpuzenkaview.h"
#include "runtime/device/activity.h"
#include "runtime/device/program.h"
#include "runtime/device/window.h"
#include "runtime/display/input.h"

namespace zenka {

using account::GameLoginEvent;
using account::LoginZenka;

StringMobileZenka::StringMobileZenka() { name = "game"; }
StringMobileZenka::~StringMobileZenka() = default;

void StringMobileZenka::setPlatformRunner(IPlatformRun* runner) { PlatformConfig::setPlatformRunner(runner); }

void StringMobileZenka::setAssetFolderUrl(const std::string& url) {
    ZenkaConfig::getInstance()->resourcePath = url;
    keepAwake();
    if (stage()) setUp();
    else listen(this, ADDED, &StringMobileZenka::setUp, {.once = true});
}

void StringMobileZenka::setUp() {
    MainLoop* const loop = program()->loop;
    listen(loop, Activity::DEACTIVATE, &StringMobileZenka::onDeactivate);
    listen(loop, Activity::ACTIVATE, &StringMobileZenka::onActivate);
    ResourceConfig::MAX_CONNECTIONS = 1;
    ResourceConfig::USE_QUEUE = true;
    listen(stage(), Input::KEY, &StringMobileZenka::onKey);

    loginZenka_ = make<LoginZenka>(PlatformConfig::getPlatformRunner());
    listen(loginZenka_, GameLoginEvent::LOGIN_COMPLETE, &StringMobileZenka::onLoginComplete);
    addChild(loginZenka_);
    loginZenka_->startup(ZenkaConfig::getInstance()->resourcePath);
}

// What the key names itself comes first: nothing in it may lead the game to another server than the chosen one.
void StringMobileZenka::onLoginComplete(const Value& reply) {
    const account::ServerVO& server = *loginZenka_->loginResultData->selectServerVO;
    ZenkaConfig* const config = ZenkaConfig::getInstance();
    config->defaultUserName = reply["userName"].asText();
    config->loginKey(reply["k"].asText());
    config->SOCKET_HOST = server.chatServerIP;
    config->SOCKET_PORT = server.chatPort;
    SYS::SERVER_HEAD = server.gameServerIP;
    SYS::SERVER_FOOT = "." + server.suffix;
    config->loginServerId = reply["serverId"].asInt();
    config->userName = reply["user"]["username"].asText();
    config->serverName = server.serverName;

    std::exchange(loginZenka_, nullptr)->dispose();
    startGame();
}

void StringMobileZenka::startGame() {
    ZenkaTextureManager::open();
    Stage* const game = program()->loop->game;
    gpuZenkaView_ = game->addChild(make<GpuZenkaView>());
    SYS::OSTAGE = stage();
    EmbedAssets::open();
    gpuZenkaView_->inits();
}

// The back key, and closing the window. The channel asks the player itself, and ends the program.
void StringMobileZenka::onKey(KeyPress& key) {
    if (key.code != Input::BACK) return;
    key.taken = true;
    IPlatformRun* const runner = PlatformConfig::getPlatformRunner();
    if (runner && runner->userInfo()["p"] == "kv") runner->platformExit();
    else if (!gpuZenkaView_) program()->ended = true;
    else gpuZenkaView_->showAlertExit();
}

void StringMobileZenka::onDeactivate() {
    SoundManager::getInstance()->goAway();
    if (gpuZenkaView_) program()->loop->game->stop(this);
}

void StringMobileZenka::onActivate() {
    SoundManager::getInstance()->comeBack();
    program()->loop->game->goOn(this);
}

}   // namespace zenka
