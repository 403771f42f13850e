// From the game through the launcher's runner to the channel's SDK, which answers as the test wants.
#include "game/common/platformconfig.h"
#include "game/common/zenkaconfig.h"
#include "launcher/platformrun.h"
#include "runtime/device/channelsdk.h"
#include "runtime/device/settings.h"
#include "runtime/files/json.h"
#include "tests/journeys/journey.h"

namespace zenka {

namespace {

using Kind = ChannelSdk::Kind;

class Sdk : public ChannelSdk {
public:
    std::string asked, ticket = "t1", paid, told;
    void answer(Kind kind, int status) { raise(CALLBACK, Report{kind, status}); }

    void setOrientation(int) override {}
    void init(const Setup& setup) override { asked += setup.again ? "init-again " : "init "; }
    void login(bool, const std::string&) override { asked += "login "; }
    std::string sid() override { return ticket; }
    void logout() override { asked += "logout "; }
    void createFloatButton() override {}
    void showFloatButton(double, double, bool) override { asked += "button "; }
    void pay(const Payment& payment) override {
        paid = numberText(payment.amount) + " " + payment.roleId + " " + payment.roleName + " " + payment.roleLevel +
               " " + payment.custom;
    }
    void submitExtendData(const std::string& kind, const std::string& json) override { told = kind + " " + json; }
    void exit() override { asked += "exit "; }
    void shutDown() override { asked += "shut "; }
};

class Channel : public Tidy {
protected:
    Channel() {
        readSettings(ASSETS "/");
        device->channel = sdk = make<Sdk>();
        PlatformConfig::setPlatformRunner(runner);
        runner->platformInit();
    }
    void TearDown() override {
        PlatformConfig::setPlatformRunner(nullptr);
        ear = nullptr, runner = nullptr, sdk = nullptr, device = nullptr;
        Tidy::TearDown();
    }
    std::string asked() { return std::exchange(sdk->asked, ""); }

    Ref<Program> device = make<Program>(make<MainLoop>(), Program::SILENT);
    Ref<Ear> ear = make<Ear>();
    Ref<launcher::PlatformRun> runner = make<launcher::PlatformRun>(ear->call("ready"));
    Ref<Sdk> sdk;
};

}   // namespace

TEST_F(Channel, IsAskedUntilItIsReadyAndUntilThePlayerIsIn) {
    PlatformConfig::platformLogin(ear->call("in"));
    sdk->answer(Kind::INIT, ChannelSdk::FAILED);
    device->loop->timers->turn(1);
    EXPECT_EQ(asked(), "init init-again ") << "nobody signs in before that";
    sdk->answer(Kind::INIT, ChannelSdk::SUCCESS);
    device->loop->timers->turn(1);
    EXPECT_EQ(asked(), "login ");

    sdk->answer(Kind::LOGIN, ChannelSdk::FAILED);
    sdk->answer(Kind::LOGIN, ChannelSdk::LEFT_LOGIN);
    EXPECT_EQ(asked(), "login ") << "only after a failure";
    sdk->answer(Kind::LOGIN, ChannelSdk::SUCCESS);
    EXPECT_EQ(ear->heard, "ready in");
    EXPECT_EQ(writeJson(PlatformConfig::getPlatformLoginCallBackData()), R"({"p":"kv","u":"t1"})");

    // By the game's link, and by the channel's own menu
    sdk->ticket = "t2";
    PlatformConfig::platformChangeLogin(ear->call("changed"));
    for (int i = 0; i < 2; ++i) {
        sdk->answer(Kind::LOGOUT, ChannelSdk::SUCCESS);
        sdk->answer(Kind::LOGIN, ChannelSdk::SUCCESS);
    }
    EXPECT_EQ(asked(), "button logout login button login button ");
    EXPECT_EQ(ear->heard, "ready in changed");
    EXPECT_EQ(runner->userInfo()["u"], "t2");
}

TEST_F(Channel, HearsWhoBuysWhatAndWhoPlays) {
    ZenkaConfig::getInstance()->userName = "u1";
    ZenkaConfig::getInstance()->loginServerId = 7;
    const auto offer = make<RechargeVO>();
    offer->id = 3, offer->amount = 6;
    PlatformConfig::buyProduct(*offer, {{"uid", 100200}, {"username", "梅影"}, {"grade", 12}});
    EXPECT_EQ(sdk->paid, "6 100200 梅影 12 u1,7,3");

    runner->getPlatformMain()->submitData(
        {{"roleId", 7}, {"roleName", "a\"\\b"}, {"roleLevel", 12}, {"serverId", "2"}, {"serverName", "灯市"}});
    EXPECT_EQ(sdk->told,
              R"(loginGameRole {"roleId":"7","roleName":"a\"\\b","roleLevel":"12","zoneId":2,"zoneName":"灯市"})");
}

TEST_F(Channel, EndsTheGameOnlyIfThePlayerSaysSo) {
    asked();
    PlatformConfig::platformExit();
    sdk->answer(Kind::EXIT, ChannelSdk::PLAYS_ON);
    EXPECT_FALSE(device->ended);
    sdk->answer(Kind::EXIT, ChannelSdk::EXIT_CONFIRMED);
    EXPECT_TRUE(device->ended);
    EXPECT_EQ(asked(), "exit shut ");
}

}   // namespace zenka
