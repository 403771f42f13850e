// A dragon is chosen, sent and watched until it arrives; others are stopped; the dragon god gets his due.
#include "game/escort/takebiblemodel.h"
#include "game/player/usermodel.h"
#include "tests/journeys/game/package.h"

namespace zenka {
namespace {

class Escort : public PackageJourney {
protected:
    using PackageJourney::PackageJourney;

    TakeBibleModel* road() const { return model<TakeBibleModel>(); }
    void openRoad() {
        tap("newBtn_btnActive");
        tap("bg4");
        ASSERT_TRUE(reach("今日剩余夺宝"));
        wait(1.5);
    }
    bool purseAgrees() {
        const UserVo& own = *model<UserModel>()->userVo();
        bool agrees = false;
        server->player([&](server::Player& player) {
            agrees = own.userMenoy == player.info()["userMoney"].asNumber() &&
                     own.userZMenoy == player.info()["userZkMoney"].asInt() &&
                     own.userFame == player.info()["reputation"].asInt();
        });
        return agrees;
    }
};
class WideEscort : public Escort {
protected:
    WideEscort() : Escort(ScreenSize{1280, 720}) {}
};

TEST_F(Escort, ADragonIsChosenSentAndPaysWhenItArrives) {
    comeHome();
    openRoad();
    picture("road");
    tap("btnCallDragon");
    ASSERT_TRUE(reach("花费确认"));
    wait(1);
    picture("call");
    tap("btnOk");
    tap("btnOk");   // the purse asks, too
    ASSERT_TRUE(reach("神龙来过了"));
    wait(2);
    picture("called");
    tap("btnStart");
    ASSERT_TRUE(reach("当前选择"));
    wait(1.5);
    picture("choice");
    EXPECT_TRUE(shows("金币+1057")) << "half as much again as 700, and a hundredth for the dragon god";
    tap("btnCall");
    tap("btnOk");
    ASSERT_TRUE(reach("【金龙】"));
    wait(1);
    picture("best");
    EXPECT_TRUE(purseAgrees());
    tap("btnStart");
    ASSERT_TRUE(until([&] { return road()->ownTeam(); }));
    wait(2);
    picture("begins");
    turn(road()->ownTeam()->distance / 2), wait(2);   // asleep half the way
    picture("halfway");
    ASSERT_TRUE(reach("恭喜完成夺宝", 2000));
    wait(1);
    picture("arrived");
    EXPECT_TRUE(purseAgrees());
    EXPECT_EQ(road()->protectTimes, 3);
}

TEST_F(WideEscort, WhoWasAwayFindsHisAwardAndMayStopOthers) {
    comeHome();
    openRoad();
    tap("btnStart");
    ASSERT_TRUE(reach("当前选择"));
    tap("btnStart");
    ASSERT_TRUE(until([&] { return road()->ownTeam(); }));
    restart();
    comeHome();
    turn(3600);   // it has long arrived
    openRoad();
    ASSERT_TRUE(reach("恭喜完成夺宝"));
    wait(1);
    tap("btnOk");
    wait(1);
    picture("road");
    EXPECT_TRUE(purseAgrees());

    const auto others = road()->bibleOnRoadData();
    const auto victim = std::ranges::find_if(
        others, [](const auto& team) { return team.beRobTimes == 0 && !team.protectNickname.empty(); });
    ASSERT_NE(victim, others.end());
    for (const auto& team : others)
        if (!team.isMainPlayer) EXPECT_LE(team.robCoin, (team.robCoin + team.awardCoin) / 5) << "more of the weaker";
    tap(victim->showName);
    ASSERT_TRUE(reach("拦下" + victim->showName));
    EXPECT_TRUE(shows(victim->protectNickname + "在帮忙护送")) << "whom he will fight";
    wait(1);
    picture("question");
    tap("btnOk");
    ASSERT_TRUE(until([&] { return road()->robAwardData.has_value(); }));
    EXPECT_TRUE(purseAgrees());
    wait(8);
    picture("fight");
    ASSERT_TRUE(reach(road()->robAwardData->isWin ? "拦下来了" : "没拦住", 300)) << "the fight never ends";
    wait(1);
    picture("result");
    EXPECT_EQ(road()->canRobTimes, 3);
    EXPECT_GT(road()->robCDTime(), 0);
}

// The next one may be the worse one, and the bag pays without a question.
TEST_F(Escort, ADoubleTapAsksForOneOtherDragon) {
    comeHome();
    server->player([](server::Player& player) {
        player.part("escort").set("grade", 3);
        player.give(1120124, 20);
    });
    restart();
    comeHome();
    openRoad();
    tap("btnStart");
    ASSERT_TRUE(reach("【木龙】"));
    wait(1);
    tap("btnRefreshDragon"), tap("btnRefreshDragon");
    wait(1);
    EXPECT_EQ(server->calls("dart!refreshOrCall").size(), 1u);
}

TEST_F(Escort, WhoStaysUpFindsTheNewDaysCounts) {
    comeHome();
    server->player([](server::Player& player) {
        player.today("escort").set("robberies", 4), player.today("escort").set("escorts", 4);
    });
    openRoad();
    ASSERT_TRUE(reach("今日剩余拦截0次"));
    turn(24 * 3600);
    EXPECT_TRUE(reach("今日剩余拦截4次"));
    EXPECT_TRUE(reach("今日剩余夺宝4次"));
}

TEST_F(Escort, TheDragonGodIsWorshippedOnceADay) {
    comeHome();
    openRoad();
    tap("btnWorshipDragon");
    ASSERT_TRUE(reach("龙珠祭礼"));
    wait(1);
    picture("shrine");
    tap("btnWorship");   // the dearest one, which is asked for
    tap("btnOk");
    ASSERT_TRUE(reach("祝福成功！声望+1000 神龙经验+500"));
    EXPECT_TRUE(purseAgrees());
    wait(1);
    EXPECT_EQ(road()->worshipTimes, 0);
    EXPECT_TRUE(shows("今天已经献过"));
    turn(24 * 3600);
    EXPECT_TRUE(reach("今天还能献上1份祭礼"));
}

}   // namespace
}   // namespace zenka
