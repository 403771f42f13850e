// What the server tells over the chat's line alone reaches the player, also when that line was lost.
#include "game/chat/chatview.h"
#include "game/common/zenkaconfig.h"
#include "game/guild/guildmodel.h"
#include "game/player/usermodel.h"
#include "game/remote/izenkasocketservice.h"
#include "game/shops/rechargeview.h"
#include "game/ui/featurewindows.h"
#include "server/guilds.h"
#include "tests/journeys/game/package.h"

namespace zenka {
namespace {

class LostLine : public PackageJourney {
protected:
    // The chat's host turns him away until he has no try left: it starts anew, or his device is between two nets.
    void comeHomeAndLoseIt() {
        constexpr int NOBODY = 9;
        comeHome();
        const auto* const chat = model<IZenkaSocketService>();
        const auto* const lines = model<ChatModel>()->getChannelMsgs(ChatConfig::WORLD_CHANNEL);
        ASSERT_TRUE(until([&] { return lines->size() > 1; })) << "the host greets whom it has let in";
        const int port = std::exchange(ZenkaConfig::getInstance()->SOCKET_PORT, NOBODY);
        server->setReachable(false);
        ASSERT_TRUE(until([&] { return !chat->isConnected(); }));
        wait(5);
        ZenkaConfig::getInstance()->SOCKET_PORT = port;
        server->setReachable(true);
        wait(150);
    }
};

TEST_F(LostLine, WhatIsPaidForArrives) {
    comeHomeAndLoseIt();
    FeatureWindows::getInstance()->open<RechargeView>();
    ASSERT_TRUE(reach("GouMaiBtn"));
    wait(2);
    tap("GouMaiBtn", "6元");
    ASSERT_TRUE(reach("支付 6 元"));
    tap("支付");
    EXPECT_TRUE(reach("你通过充值系统增加了60元宝"));
}

TEST_F(LostLine, APaymentWhoseAnswerIsLostIsNotCalledFailed) {
    comeHome();
    FeatureWindows::getInstance()->open<RechargeView>();
    ASSERT_TRUE(reach("GouMaiBtn"));
    wait(2);
    tap("GouMaiBtn", "6元");
    ASSERT_TRUE(reach("支付 6 元"));
    server->trouble("/pay", server::Trouble::BREAK_OFF);
    tap("支付");
    ASSERT_TRUE(reach("没有等到答复，请先看看元宝"));
    picture("unanswered");
    tap("确定");
    EXPECT_TRUE(reach("你通过充值系统增加了60元宝"));
}

TEST_F(LostLine, WhatHasHappenedMeanwhileIsToldWithTheNextAnswer) {
    comeHomeAndLoseIt();
    const UserVo& user = *model<UserModel>()->userVo();
    const int fame = user.userFame;
    server->player([](server::Player& player) {
        server::guildOf(player);   // there are some from now on
        const Value all = server::guilds(), who = server::memberFrom(player);
        const auto& [id, guild] = *all.map().begin();
        server::join(guild, who);
        server::announce(guild, 31, who, guild["name"].asText());
        player.earn(server::money::FAME, 120);
        server::Common::now().tip(player.id(), "sealDemon,120,60,10,1,60,1");
    });
    server->goOn();
    tap("newBtn_btnYoujian");
    EXPECT_TRUE(until([&] { return user.factionId > 0 && user.userFame == fame + 120; }));
}

// He was expelled while his line was lost, and has founded a guild of his own since.
TEST_F(LostLine, AnOldWordTakesNobodysNewGuild) {
    comeHome();
    server->player([](server::Player& player) { server::found(player, "新家"); });
    model<GuildModel>()->request_all_guild_data(0);
    const UserVo& user = *model<UserModel>()->userVo();
    ASSERT_TRUE(until([&] { return user.factionId > 0; }));
    server->player([](server::Player& player) { server::Common::now().tip(player.id(), "kickUnion"); });
    server->goOn();
    ASSERT_TRUE(until([&] { return user.factionId == -1; }));
    FeatureWindows::getInstance()->open<ChatView>();
    tap("btnTeam");
    EXPECT_TRUE(until([&] { return user.factionId > 0; }));
}

}   // namespace
}   // namespace zenka
