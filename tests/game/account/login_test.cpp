// The talk with the account server, word by word.
#include "game/account/gameloginmodel.h"
#include "runtime/device/settings.h"
#include "runtime/files/digest.h"
#include "runtime/files/file.h"
#include "tests/support/game.h"
#include "tests/support/server.h"

#include <unistd.h>

namespace zenka::account {

namespace {

class Login : public Game {
protected:
    Login() {
        std::filesystem::create_directories(folder);
        device->dataFolder = folder;
        readSettings(ASSETS "/");
        changeSetting("accountServer", web.url("/a/"));
        web.serve([this](const Server::Request& request) {
            asked = request.path;
            return Server::Reply{reply};
        });
        model = GameLoginModel::GetInstance();
        model->loginConfig.update(*readFile(ASSETS "/loginConfig.xml"));
        ear->hear(model, GameLoginDataEvent::PLATFROM_LOGIN_COMPLETE, "in");
        ear->hear(model, GameLoginDataEvent::SERVER_LOGIN_COMPLETE, "gone");
        ear->hear(model, GameLoginDataEvent::REFUSED, "refused");
    }
    void TearDown() override {
        ear = nullptr;
        Game::TearDown();
        std::filesystem::remove_all(folder);
    }
    std::string heard() {
        while (answers->awaited()) answers->deliver(0.01), turn(0);
        return std::exchange(ear->heard, "");
    }
    std::string signIn(const std::string& playedSid, const std::string& servers) {
        reply = R"({"code": 0, "user": {"sessCode": "s", "username": "axin", "playedSid": ")" + playedSid +
                R"("}, "servers": [)" + servers + "]}";
        model->platformLogin(web.url("/b/user!login.action"), {{"p", "kv"}, {"u", "a&b"}});
        return heard();
    }

    const std::string folder = testing::TempDir() + "login" + std::to_string(getpid()) + "/";
    std::string reply, asked;
    Server web;
    GameLoginModel* model;
    Ref<Ear> ear = make<Ear>();
};

struct Channel : Object, IPlatformRun {
    std::string url;
    std::string getPlatformLoginURL() override { return url; }
    IPlatformMain* getPlatformMain() override { return nullptr; }
    void setPlatform(const std::string&) override {}
    void platformInit() override {}
    void platformLogin(const Callback<>&) override {}
    Value userInfo() override { return {}; }
    void platformChangeLogin(const Callback<>&) override {}
    void platformPay(const Value&) override {}
    void gotoBuyProduct(const Value&) override {}
    void platformExit() override {}
    bool getIf30MPatch() override { return false; }
    void updateLevelPatch(const Callback<>&) override {}
    void tracking(const std::string&, bool) override {}
    std::string getVersion() override { return ""; }
};

}   // namespace

TEST_F(Login, WhateverThePlayerTypesStaysOneValueOfTheAddress) {
    const LoginConfig& config = model->loginConfig;
    EXPECT_EQ(config.getPlatformLoginURL("檐&ps=1", "%pwd%#"),
              web.url("/a/user!login.action?u=%E6%AA%90%26ps%3D1&ps=%25pwd%25%23"));

    const std::string url = config.getRegisterURL("檐 a", "1=2"), time = url.substr(url.rfind('=') + 1);
    EXPECT_EQ(time, "1600000000000");
    EXPECT_NE(url.find("&k=" + md5("檐 a1=2" + time + setting("registerKey").asText()) + "&"), std::string::npos)
        << "the plain texts are signed";
}

TEST_F(Login, TheWayToAGameServerStartsWhereTheChannelSignsIn) {
    const auto channel = make<Channel>();
    for (const auto& [login, way] :
         {std::pair{"http://c/z/user!login.action", "http://c/z/user!gotogame.action?u=a%26&sid=3&c=s"},
          {"http://c/z/other.do", "http://c/z/other.douser!gotogame.do?u=a%26&sid=3&c=s"}}) {
        channel->url = login;
        EXPECT_EQ(model->loginConfig.getLoginServerURL("a&", 3, "s", channel), way);
    }
}

TEST_F(Login, TheServerOfTheLastVisitIsChosen) {
    const std::string two = R"({"id": 1, "name": "one", "isOpen": "1"}, {"id": 2, "name": "two", "isOpen": 0})";
    const struct {
        const char *played, *servers;
        int chosen;
    } cases[] = {{"", two.c_str(), 1},
                 {"[2,1]", two.c_str(), 2},
                 {"[9,1]", two.c_str(), 0},
                 {"[]", two.c_str(), 0},
                 {"", "", 0}};
    for (const auto& [played, servers, chosen] : cases) {
        EXPECT_EQ(signIn(played, servers), "in");
        const ServerVO* const server = model->loginResultData->selectServerVO;
        EXPECT_EQ(server ? server->serverID : 0, chosen) << played << servers;
    }
    EXPECT_EQ(asked, "/b/user!login.action?p=kv&u=a%26b");
    signIn("", two);
    EXPECT_EQ(model->loginResultData->serverList.size(), 2u) << "the list is a new one";
    EXPECT_TRUE(model->loginResultData->serverList[0]->isOpen);
}

TEST_F(Login, WhoChangesHisMindIsNotTakenWhereHeWas) {
    signIn("", R"({"id": 1, "name": "one", "isOpen": "1"}, {"id": 2, "name": "two", "isOpen": "1"})");
    reply = R"({"code": 0, "k": "userId=7"})";
    const auto enter = [&](int server) {
        model->loginResultData->selectServerVO = model->loginResultData->findServerVO(server);
        model->serverLogin();
    };
    enter(1);
    model->loginResultData->selectServerVO = model->loginResultData->findServerVO(2);
    EXPECT_EQ(heard(), "") << "the key is that of another server";
    enter(2);
    EXPECT_EQ(heard(), "gone");
    enter(2);
    model->leaveAccount();
    EXPECT_EQ(heard(), "");

    const std::string one = R"({"id": 1, "name": "one", "isOpen": "1"})";
    signIn("[1]", one);
    model->leaveAccount();
    signIn("", one);
    EXPECT_TRUE(model->loginResultData->playedSid.empty()) << "another account was there, not this one";
}

TEST_F(Login, OnlyACodeOfZeroOpensTheGame) {
    signIn("", R"({"id": 1})");
    for (const char* bad : {"{}", R"({"code": "x", "k": "userId=7"})", R"({"code": 3})", "[0]", ""}) {
        reply = bad;
        model->serverLogin();
        EXPECT_EQ(heard(), "refused") << bad;
    }
    reply = R"({"code": "0", "k": "userId=7&sign=ab=c&time=5&time=6"})";
    model->serverLogin();
    EXPECT_EQ(heard(), "gone");
    EXPECT_EQ(model->loginResultData->userID() + model->loginResultData->sign + model->loginResultData->time, "7ab6");
}

}   // namespace zenka::account
