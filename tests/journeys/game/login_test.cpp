// From the account to the town, and what can go wrong with the game server on the way and afterwards.
#include "game/common/sys.h"
#include "game/player/backpackmodel.h"
#include "game/player/usermodel.h"
#include "game/resources/soundmanager.h"
#include "game/ui/apps.h"
#include "runtime/device/activity.h"
#include "tests/journeys/game/package.h"

namespace zenka {

namespace {

constexpr const char *LOGIN = "userlogin!userLogin", *BUY_STAMINA = "battle!addPhysicalStrength";

class Login : public PackageJourney {
protected:
    void enter() {
        startFromChannel();
        tap("EnterButton");
    }
    void enterTown() {
        enter();
        ASSERT_TRUE(reach("addButton"));
        wait(1);
    }
    const UserVo& user() const { return *model<UserModel>()->userVo(); }

    // Client and server alike. An answer that is still on its way would bring the old stamina back.
    void has(int ingots, int stamina) {
        ASSERT_TRUE(until([&] { return !answers->awaited(); }));
        model<UserModel>()->updateZMenoy(ingots, UserModel::SET);
        model<UserModel>()->updatePhysical(stamina, UserModel::SET);
        server->player([&](server::Player& player) {
            player.info().set(server::money::INGOTS, ingots);
            player.info().set(server::money::STAMINA, stamina);
        });
    }
    void hasNoSoup() {
        const int soups = static_cast<int>(BackpackModel::getBagItemCount(UserModel::ADD_PHYSICAL_ITEMID));
        BackpackModel::instance()->updateItemCountById(UserModel::ADD_PHYSICAL_ITEMID, -soups);
        server->player([&](server::Player& player) { player.take(UserModel::ADD_PHYSICAL_ITEMID, soups); });
    }
    // Ingots, stamina and gold, as both sides count them
    std::string ownHere() const {
        return numberText(user().userZMenoy) + " " + numberText(user().physicalValue) + " " +
               numberText(user().userMenoy);
    }
    std::string ownThere() const {
        std::string all;
        server->player([&](server::Player& player) {
            for (const auto kind : {server::money::INGOTS, server::money::STAMINA, server::money::GOLD})
                all += (all.empty() ? "" : " ") + player.info()[kind].asText();
        });
        return all;
    }
    std::size_t bought() const { return server->calls(BUY_STAMINA).size(); }
};

}   // namespace

TEST_F(Login, LeadsToTheTown) {
    enterTown();
    picture("town");
    std::string names;
    for (const auto& call : server->calls()) names += call.command + " ";
    EXPECT_EQ(names.substr(names.find(LOGIN)), "userlogin!userLogin battle!enterHuntPlace onlinebox!viewDailyReward "
                                               "starskill!viewStarskill task!taskInfo ");
}

TEST_F(Login, StaminaIsBoughtForIngots) {
    enterTown();
    hasNoSoup();
    server->player([](server::Player& player) { player.info().set("vipName", "VIP12"); });
    model<UserModel>()->updateVip(12);   // who may buy as often as this journey does

    for (const bool asked : {true, false}) {   // the tick in the last question switches it off
        has(19, 10);
        tap("addButton");
        ASSERT_TRUE(reach("元宝不足"));
        wait(1);
        if (asked) picture("poor");
        tap("btnCancel");
        wait(1);
        EXPECT_EQ(ownHere(), ownThere());
        EXPECT_EQ(user().userZMenoy, 19);

        for (const int ingots : {20, 500}) {   // just enough, and plenty
            const std::size_t before = bought();
            has(ingots, 10);
            tap("addButton");
            if (asked) {
                ASSERT_TRUE(reach("买碗热汤面"));
                if (ingots == 500) tap("noTS");
                wait(1);
                picture("asks");
                tap("btnOk");
            }
            ASSERT_TRUE(until([&] { return user().physicalValue == 60; }));
            EXPECT_EQ(bought(), before + 1);
            EXPECT_EQ(ownHere(), ownThere());
            EXPECT_EQ(user().userZMenoy, ingots - 20);
            EXPECT_TRUE(reach("体力+50"));
            EXPECT_TRUE(asked || reach("花了20元宝")) << "whoever is not asked reads it afterwards";
            wait(1);
        }
    }
}

TEST_F(Login, WhoIsShortOfIngotsBuysSomeAndGoesOn) {
    enterTown();
    hasNoSoup();
    has(5, 10);
    tap("addButton");
    ASSERT_TRUE(reach("是否充值"));
    tap("btnOk");
    ASSERT_TRUE(reach("GouMaiBtn"));
    wait(2);
    picture("offers");
    tap("GouMaiBtn", "6元");
    ASSERT_TRUE(reach("支付 6 元"));
    server->setReachable(false);
    tap("支付");
    ASSERT_TRUE(reach("支付没有成功"));
    picture("not_paid");
    server->setReachable(true);
    tap("确定");
    tap("GouMaiBtn", "6元");
    ASSERT_TRUE(reach("支付 6 元"));
    tap("支付");
    ASSERT_TRUE(reach("你通过充值系统增加了60元宝"));
    tap("btnOk");
    tap("returnButton");
    ASSERT_TRUE(reach("addButton"));
    tap("addButton");
    ASSERT_TRUE(reach("买碗热汤面"));
    tap("btnOk");
    EXPECT_TRUE(until([&] { return user().physicalValue == 60; }));
}

TEST_F(Login, WhenTheServerIsLostTheCallWaitsForIt) {
    enterTown();
    hasNoSoup();
    has(100, 10);
    tap("addButton");
    ASSERT_TRUE(reach("btnOk"));
    server->setReachable(false);
    tap("btnOk");
    ASSERT_TRUE(reach("网络无法连接"));
    server->setReachable(true);
    tap("btnOk");
    ASSERT_TRUE(until([&] { return user().physicalValue == 60; }));
    EXPECT_EQ(ownHere(), ownThere());
    EXPECT_EQ(bought(), 1u);
}

TEST_F(Login, WhomTheServerNoLongerKnowsIsToldToComeAgain) {
    for (const auto& [code, words] : {std::pair{-4, "这句话没传对"}, {-2, "登录过期了"}}) {
        enterTown();
        server->refuse(BUY_STAMINA, code);
        has(100, 10);
        tap("addButton");
        EXPECT_TRUE(reach(words));
        picture("ended");
        const std::size_t calls = server->calls().size();
        wait(60);
        EXPECT_EQ(server->calls().size(), calls) << "nothing more is asked";
        restart();
    }
}

TEST_F(Login, ARefusedPlayerStaysBeforeTheGate) {
    server->refuse(LOGIN, 1001);
    enter();
    ASSERT_TRUE(reach("城门没认出你来"));
    picture("refused");
    EXPECT_TRUE(SYS::apps->LAYER_MAIN->children().empty());
}

TEST_F(Login, TheGameRestsInTheBackground) {
    enterTown();
    const SoundManager* const sounds = SoundManager::getInstance();
    wait(4);
    ASSERT_TRUE(sounds->bgChannel());
    const double place = sounds->bgChannel()->position();
    EXPECT_GT(place, 3);
    loop->raise(Activity::DEACTIVATE);
    const double before = user().userLoginTime;
    EXPECT_FALSE(loop->game->running());
    wait(60);
    loop->raise(Activity::ACTIVATE);
    EXPECT_TRUE(loop->game->running());
    EXPECT_NEAR(sounds->bgChannel()->position(), place, 0.1) << "the music goes on where it was";
    EXPECT_GE(user().userLoginTime, before);
    wait(1);
    tap("addButton");
    EXPECT_TRUE(until([&] { return bought() == 1; }));
}

}   // namespace zenka
