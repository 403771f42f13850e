// From the start to the game: accounts, the list of servers, and what can go wrong on the way.
#include "game/account/gameloginmodel.h"
#include "game/common/sys.h"
#include "game/common/zenkaconfig.h"
#include "game/shell/stringmobilezenka.h"
#include "runtime/device/activity.h"
#include "runtime/device/channelsdk.h"
#include "runtime/files/file.h"
#include "runtime/text/inputfield.h"
#include "server/accounts.h"
#include "tests/journeys/game/package.h"

namespace zenka {

namespace {

class Account : public PackageJourney {
protected:
    void fill(const std::string& userName, const std::string& password) {
        write("userName", userName);
        write("passwrod", password);
    }
    void registerPlayer(const std::string& userName, const std::string& password, const std::string& again) {
        tap("RegisterButtonLabel");
        fill(userName, password);
        write("confirm", again);
        tap("confirmButtonLabel");
    }
    void signIn(const std::string& userName, const std::string& password) {
        fill(userName, password);
        tap("LoginButtonLabel");
    }
    // With files of his own, some of which are bad.
    void enterWith(const std::function<void(const std::string& assets)>& harm) {
        namespace fs = std::filesystem;
        const std::string resources = folder + "resources/", assets = resources + "assets/";
        fs::create_directories(assets);
        fs::create_directory_symlink(fs::absolute(std::string(RESOURCES) + "image"), resources + "image");
        fs::copy(std::string(RESOURCES) + "assets", assets);
        harm(assets);
        root = loop->overlay->addChild(make<StringMobileZenka>());
        root->setAssetFolderUrl("file://" + resources);
        ASSERT_TRUE(reach("LoginButtonLabel"));
        registerPlayer("axin", "123456", "123456");
        tap("LoginButtonLabel");
        tap("EnterButton");
    }
    // The start-up has loaded everything, and the game's layers are there.
    bool entersTheGame() {
        return until([] { return SYS::apps != nullptr; });
    }
    std::string textOf(const char* field) { return dynamic_cast<InputField*>(find(field))->text(); }
    std::string filesOfTheDevice() {
        std::string all;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder + "device"))
            if (entry.is_regular_file()) all += readFile(entry.path()).value_or("");
        return all;
    }
};

}   // namespace

TEST_F(Account, APlayerOfTheChannelEntersWithOneTapAndMayChangeHisAccount) {
    startFromChannel();
    ASSERT_TRUE(reach("檐下一区"));
    wait(1);
    picture("entrance");
    const auto name = [&] { return device->only<account::GameLoginModel>()->loginResultData->userName(); };
    const std::string first = name();
    tap("切换账号");
    ASSERT_TRUE(reach("用哪个账号登录？"));
    picture("accounts");
    tap("新账号");
    ASSERT_TRUE(until([&] { return name() != first; }));
    const std::string second = name();
    for (const std::string& next : {first, second}) {
        tap("切换账号");
        tap("另一个账号");
        ASSERT_TRUE(until([&] { return name() == next; })) << "nobody loses his town by looking at another account";
    }

    EXPECT_EQ(filesOfTheDevice().find(device->channel->sid()), std::string::npos)
        << "the ticket lies there for all to read";

    tap("EnterButton");
    ASSERT_TRUE(entersTheGame());
    picture("loading");
    const ZenkaConfig* const config = ZenkaConfig::getInstance();
    EXPECT_EQ(config->serverName, "檐下一区");
    EXPECT_EQ(config->loginServerId, 1);
    EXPECT_EQ(config->serverId, "1");
    EXPECT_EQ(config->SOCKET_PORT, server->chatPort());
    EXPECT_EQ(SYS::SERVER_HEAD + "login" + SYS::SERVER_FOOT, server->url("/game1/login.action"));
}

TEST_F(Account, TheFirstPlayerRegistersChoosesAServerAndIsKnownAtTheNextStart) {
    start();
    ASSERT_TRUE(reach("记住账户"));
    picture("form");
    registerPlayer("听雨眠", "lamp77", "lamp77");
    picture("register");
    ASSERT_TRUE(reach("LoginButtonLabel"));
    EXPECT_EQ(textOf("userName") + " " + textOf("passwrod"), "听雨眠 lamp77");
    tap("auto");
    tap("LoginButtonLabel");
    ASSERT_TRUE(reach("檐下一区"));
    tap("SelectServerButton");
    ASSERT_TRUE(reach("灯市二区"));
    picture("servers");
    tap("灯市二区");
    tap("EnterButton");
    ASSERT_TRUE(entersTheGame());
    EXPECT_EQ(ZenkaConfig::getInstance()->userName, "听雨眠");
    EXPECT_EQ(filesOfTheDevice().find("lamp77"), std::string::npos) << "the password lies there for all to read";

    restart();
    start();
    ASSERT_TRUE(reach("灯市二区"));
    tap("SelectServerButton");
    ASSERT_TRUE(reach("砚山四区"));
    picture("played");
    tap("CloseButton");
    tap("切换账号");
    ASSERT_TRUE(reach("userName"));
    EXPECT_EQ(textOf("userName"), "账户");
    restart();
    start();
    EXPECT_TRUE(reach("userName")) << "who has left his account has to sign in again";
}

// Each leaves the player on the form, where he can try again.
TEST_F(Account, WhatIsWrongWithAnAccountIsToldAndMendedOnTheForm) {
    start();
    ASSERT_TRUE(reach("LoginButtonLabel"));
    tap("LoginButtonLabel");
    EXPECT_TRUE(reach("用户名长度不能小于3位！"));
    signIn("axin", "12345");
    EXPECT_TRUE(reach("密码长度不能少于6位！"));
    signIn("axin", "123456");
    EXPECT_TRUE(reach("用户名不存在！"));

    registerPlayer("axin", "12345", "1234");
    EXPECT_TRUE(reach("两次输入的密码不同！"));
    tap("RetrunButtoLabel");
    registerPlayer("a&b=c", "123456", "123456");
    EXPECT_TRUE(reach("用户名不合法！"));
    picture("refused");
    tap("RetrunButtoLabel");
    registerPlayer("axin", "123456", "123456");
    ASSERT_TRUE(reach("LoginButtonLabel"));
    registerPlayer("axin", "654321", "654321");
    EXPECT_TRUE(reach("该用户名已存在！"));
    tap("RetrunButtoLabel");
    signIn("axin", "654321");
    EXPECT_TRUE(reach("密码不正确！"));
    signIn(" axin ", "123456");
    EXPECT_TRUE(reach("EnterButton"));
}

TEST_F(Account, ABadAnswerIsToldAndTheNextTryCounts) {
    using server::Trouble;
    start();
    ASSERT_TRUE(reach("LoginButtonLabel"));
    registerPlayer("axin", "123456", "123456");
    ASSERT_TRUE(reach("LoginButtonLabel"));
    const std::pair<Trouble, const char*> troubles[] = {{Trouble::NO_JSON, "登录失败！"},
                                                        {Trouble::NOTHING, "登录失败！"},
                                                        {Trouble::FAILURE, "登录失败！"},
                                                        {Trouble::BREAK_OFF, "服务器请求失败！"}};
    for (const auto& [trouble, notice] : troubles) {
        server->trouble("login", trouble);
        tap("LoginButtonLabel");
        EXPECT_TRUE(reach(notice));
        ASSERT_TRUE(until([&] { return !shows(notice); }));
    }
    times->slow = true;   // the first try is never answered, and the player loses patience
    server->trouble("login", Trouble::SILENCE);
    tap("LoginButtonLabel");
    ASSERT_TRUE(until([&] { return !server->hasTrouble(); }, 1e6));
    tap("LoginButtonLabel");
    times->slow = false;
    ASSERT_TRUE(reach("EnterButton"));

    tap("SelectServerButton");
    tap("砚山四区");
    tap("EnterButton");
    EXPECT_TRUE(reach("这个区现在没开"));
    picture("closed");
    tap("SelectServerButton");
    tap("旧货山三区");
    tap("EnterButton");
    EXPECT_TRUE(entersTheGame());
}

TEST_F(Account, WhoWaitsAtTheGateForHoursStillGetsIn) {
    start();
    ASSERT_TRUE(reach("LoginButtonLabel"));
    registerPlayer("axin", "123456", "123456");
    tap("LoginButtonLabel");
    tap("SelectServerButton");
    tap("灯市二区");
    turn(2 * server::Accounts::SESSION_LASTS);
    tap("EnterButton");
    ASSERT_TRUE(reach("服务器登陆失败！"));
    ASSERT_TRUE(until([&] { return !answers->awaited(); }));
    EXPECT_TRUE(shows("灯市二区"));
    tap("EnterButton");
    ASSERT_TRUE(entersTheGame());
    EXPECT_EQ(ZenkaConfig::getInstance()->serverName, "灯市二区");
}

TEST_F(Account, WhoFindsNoServerAtTheStartGetsInOnceItIsBack) {
    server->setReachable(false);
    startFromChannel();
    ASSERT_TRUE(reach("服务器请求失败！"));
    ASSERT_TRUE(reach("请选择服务器"));
    const std::string ticket = device->channel->sid();
    server->setReachable(true);
    tap("EnterButton");
    ASSERT_TRUE(reach("檐下一区"));
    EXPECT_EQ(device->channel->sid(), ticket) << "it is the same player";
    tap("EnterButton");
    EXPECT_TRUE(entersTheGame());
}

// The new account's servers are not known yet. What still stands on the screen is the old one's.
TEST_F(Account, WhoHasLeftHisAccountDoesNotEnterWithItAfterABadAnswer) {
    startFromChannel();
    ASSERT_TRUE(reach("檐下一区"));
    const auto name = [&] { return device->only<account::GameLoginModel>()->loginResultData->userName(); };
    const std::string first = name();
    server->trouble("login", server::Trouble::BREAK_OFF);
    tap("切换账号");
    tap("新账号");
    ASSERT_TRUE(reach("服务器请求失败！"));
    tap("EnterButton");
    ASSERT_TRUE(until([&] { return name() != first || SYS::apps; }));
    EXPECT_EQ(SYS::apps, nullptr) << "he is in the town that he has left";
    tap("EnterButton");
    ASSERT_TRUE(entersTheGame());
    EXPECT_NE(ZenkaConfig::getInstance()->userName, first);
}

TEST_F(Account, ARememberedNameStandsInTheForm) {
    start();
    ASSERT_TRUE(reach("LoginButtonLabel"));
    const std::string name = "檐下听雨眠灯市看花人来过";   // as long as the form allows
    registerPlayer(name, "lamp77", "lamp77");
    ASSERT_TRUE(reach("remember"));
    tap("remember");
    restart();
    start();
    ASSERT_TRUE(reach("userName"));
    EXPECT_EQ(textOf("userName") + textOf("passwrod"), name);
}

TEST_F(Account, WithoutItsFilesTheLoginAsksAndBeginsOnceTheyAreThere) {
    const std::string resources = folder + "resources/";
    std::filesystem::create_directories(resources);
    root = loop->overlay->addChild(make<StringMobileZenka>());
    root->setAssetFolderUrl("file://" + resources);
    for (const char* part : {"image", "assets"}) {   // first the pictures are missing, then the configuration
        ASSERT_TRUE(reach("登录界面加载失败"));
        std::filesystem::create_directory_symlink(std::filesystem::absolute(std::string(RESOURCES) + part),
                                                  resources + part);
        tap("重试");
        ASSERT_TRUE(until([&] { return !answers->awaited(); }));
    }
    EXPECT_TRUE(reach("记住账户"));
    ASSERT_EQ(trace.size(), 1u);
    EXPECT_TRUE(trace[0].ends_with("加载配置文件出错！")) << trace[0];
    trace.clear();
}

TEST_F(Account, WithoutItsConfigurationTheGameSaysSo) {
    enterWith([](const std::string& assets) { std::filesystem::remove(assets + "config.xml"); });
    EXPECT_TRUE(reach("资源加载失败：config.xml"));
    wait(1);
    picture("told");
    EXPECT_EQ(trace.size(), 1u);
    trace.clear();
}

TEST_F(Account, ADamagedListIsNamed) {
    enterWith([](const std::string& assets) { ASSERT_TRUE(replaceFile(assets + "language.xml", "<")); });
    EXPECT_TRUE(reach("资源加载失败：language"));
}

TEST_F(Account, InTheBackgroundTheGameStandsStill) {
    startFromChannel();
    ASSERT_TRUE(reach("EnterButton"));
    loop->raise(Activity::DEACTIVATE), loop->raise(Activity::ACTIVATE);
    tap("EnterButton");
    ASSERT_TRUE(entersTheGame());
    for (const bool running : {true, false}) {   // what stood still already still does when the player is back
        if (!running) loop->game->stop(loop->game);
        loop->raise(Activity::DEACTIVATE);
        EXPECT_FALSE(loop->game->running());
        loop->raise(Activity::ACTIVATE);
        EXPECT_EQ(loop->game->running(), running);
    }
}

TEST_F(Account, TheBackKeyAsksTheChannelOrLeavesTheLogin) {
    start();
    ASSERT_TRUE(reach("LoginButtonLabel"));
    pressKey(Input::BACK);
    EXPECT_TRUE(device->ended);

    restart();
    start();
    ASSERT_TRUE(reach("LoginButtonLabel"));
    registerPlayer("axin", "123456", "123456");
    tap("LoginButtonLabel");
    tap("EnterButton");
    ASSERT_TRUE(entersTheGame());
    pressKey(Input::BACK), pressKey(Input::BACK);
    ASSERT_TRUE(reach("是否退出游戏？"));
    tap("btnCancel");
    EXPECT_FALSE(shows("是否退出游戏？")) << "it was asked twice";

    restart();
    startFromChannel();
    ASSERT_TRUE(reach("EnterButton"));
    pressKey(Input::BACK);
    EXPECT_TRUE(reach("要离开游戏吗？"));
    EXPECT_FALSE(device->ended);
    tap("离开");
    EXPECT_TRUE(until([&] { return device->ended; }));
}

}   // namespace zenka
