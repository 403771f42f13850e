// What the device itself asks a player: for his account, for a payment, and whether he wants to leave.
#include "launcher/platformrun.h"
#include "runtime/device/desktopchannel.h"
#include "runtime/device/settings.h"
#include "runtime/text/keyboard.h"
#include "tests/launcher/installation.h"

#include <csignal>
#include <sys/wait.h>

namespace zenka::launcher {
namespace {

class Questions : public Installation {
protected:
    Questions() {
        switchOn();
        player->channel = channel = make<DesktopChannel>();
        ear = make<Ear>();
    }
    void TearDown() override {
        channel = nullptr;
        Installation::TearDown();
    }
    Ref<DesktopChannel> channel;
};

TEST_F(Questions, WhoseDiskIsFullAtTheFirstLoginIsToldAndMayTryAgain) {
    changeSetting("gameid", 1), changeSetting("cpid", 1);
    const auto run = make<PlatformRun>(ear->call("ready"));
    run->platformInit();
    ASSERT_TRUE(waitFor([&] { return ear->heard == "ready"; }));
    {
        const FullDisk full(1);
        run->platformLogin(ear->call("in"));
        ASSERT_TRUE(says("账号无法保存"));
        ASSERT_TRUE(press("重试"));
        ASSERT_TRUE(says("账号无法保存"));
    }
    ASSERT_TRUE(press("重试"));
    EXPECT_TRUE(waitFor([&] { return ear->heard == "ready in"; }));
}

TEST_F(Questions, WhoseAccountCannotBeReadHearsWhichFileItIsAndGoesOnWithItAfterwards) {
    namespace fs = std::filesystem;
    ear->hear(channel, ChannelSdk::CALLBACK, "answer");
    channel->login(false, "");
    ASSERT_TRUE(waitFor([&] { return ear->heard == "answer"; }));
    const std::string ticket = channel->sid(), file = folder + "data/secrets/secrets";
    fs::rename(file, folder + "taken");
    fs::create_symlink("secrets", file);   // nobody can read it
    channel->login(false, "");
    ASSERT_TRUE(says(file));
    ASSERT_EQ(trace.size(), 1u);
    EXPECT_TRUE(std::exchange(trace, {})[0].ends_with("cannot read " + file));
    fs::rename(folder + "taken", file);
    ASSERT_TRUE(press("重试"));
    ASSERT_TRUE(waitFor([&] { return ear->heard == "answer answer"; }));   // the game answers by another login
    channel->login(false, "");
    EXPECT_EQ(channel->sid(), ticket);
}

TEST_F(Questions, WhoeverBeginsAnewFindsHisOldAccountByChangingIt) {
    ear->hear(channel, ChannelSdk::CALLBACK, "answer");
    channel->login(false, "");
    ASSERT_TRUE(waitFor([&] { return ear->heard == "answer"; }));
    const std::string before = channel->sid();
    ASSERT_TRUE(channel->beginAnew());
    EXPECT_NE(channel->sid(), before);
    channel->logout();
    channel->login(false, "");
    ASSERT_TRUE(press("另一个账号"));
    EXPECT_EQ(channel->sid(), before);
}

TEST_F(Questions, WhoIsAskedForSomethingMayLeaveAndTheGameWaitsForHisAnswer) {
    ear->hear(channel, ChannelSdk::CALLBACK, "answer");
    channel->pay({.amount = 6});
    channel->exit();
    ASSERT_TRUE(says("要离开游戏吗？"));
    EXPECT_FALSE(player->loop->game->running());
    ASSERT_TRUE(press("再玩一会儿"));
    EXPECT_TRUE(player->loop->game->running());
    EXPECT_TRUE(says("支付 6 元？")) << "it has waited below";
    channel->exit();
    EXPECT_TRUE(says("要离开游戏吗？")) << "he may change his mind";
}

TEST_F(Questions, EscapeSaysNoToTheOneThatLiesAboveAndNothingIsWrittenBehindThem) {
    ear->hear(channel, ChannelSdk::CALLBACK, "answer");
    const MainLoop& loop = *player->loop;
    const auto field = loop.game->addChild(make<InputField>(100.f));
    loop.keyboard->focus(field);
    channel->pay({.amount = 6});
    channel->exit();
    loop.input->type({"x"});
    loop.input->pressKey({Input::ESCAPE});
    ASSERT_TRUE(waitFor([&] { return ear->heard == "answer"; }));
    EXPECT_TRUE(loop.game->running()) << "he plays on";
    EXPECT_TRUE(says("支付 6 元？"));
    loop.input->pressKey({Input::ESCAPE});
    ASSERT_TRUE(waitFor([&] { return ear->heard == "answer answer"; }));
    EXPECT_EQ(field->text(), "");
}

TEST_F(Questions, APaymentWhoseAnswerIsLostMayHaveGoneThrough) {
    server.serve("/pay", "", {Fault::CLOSES, Fault::CLOSES});
    changeSetting("paymentServer", server.url("/pay"));
    channel->pay({.amount = 6});
    ASSERT_TRUE(press("支付"));
    ASSERT_TRUE(says("没有等到答复"));
    ASSERT_TRUE(press("确定"));
    channel->pay({.amount = 6});
    EXPECT_TRUE(says("支付 6 元？")) << "he may try again";
}

// Only the window asks whether to leave: whoever ends the program from a terminal may not see one.
TEST_F(Questions, ASignalEndsTheProgramUnasked) {
    write("install/settings.json", R"({"cpid": 1, "gameid": 1, "updateServer": ")" + server.url("/up") + "\"}");
    stop();
    for (const int signal : {SIGINT, SIGTERM}) {
        const std::size_t before = server.ranges("/up/verstions.xml").size();
        const pid_t game = startLauncher(folder + "install", folder + "data");
        EXPECT_TRUE(until([&] { return server.ranges("/up/verstions.xml").size() > before; })) << "it has not begun";
        kill(game, signal);
        int end = 0;
        waitpid(game, &end, 0);
        EXPECT_TRUE(WIFSIGNALED(end) && WTERMSIG(end) == signal) << end;
    }
}

}   // namespace
}   // namespace zenka::launcher
