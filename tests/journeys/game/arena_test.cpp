// The arena from the town's button: a fight is watched, counts, and is watched again; what is paid for; the ranking and
// its reward. After each step the purse, the counts and the rank are what the server has written down.
#include "game/arena/arenamodel.h"
#include "game/battle/frame/logicmanager.h"
#include "game/player/backpackmodel.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/resources/resourcefacade.h"
#include "server/arena.h"
#include "tests/journeys/game/package.h"

namespace zenka {
namespace {

class Arena : public PackageJourney {
protected:
    using PackageJourney::PackageJourney;

    ArenaModel* arena() const { return model<ArenaModel>(); }
    static bool replays() { return battle::LogicManager::getInstance(); }
    bool watched() {
        return until([] { return replays(); }) && until([] { return !replays(); }, 120);
    }
    void enter() {
        tap("newBtn_btnJingjichang");
        ASSERT_TRUE(reach("我的排名"));
        wait(1.5);
    }
    void expectSameOnBothSides() {
        const UserVo& own = *model<UserModel>()->userVo();
        server->player([&](server::Player& player) {
            EXPECT_EQ(own.userMenoy, player.info()["userMoney"].asNumber());
            EXPECT_EQ(own.userZMenoy, player.info()["userZkMoney"].asInt());
            EXPECT_EQ(own.userFame, player.info()["reputation"].asInt());
            const Value today = player.today("arena");
            EXPECT_EQ(arena()->leftChanageTime, 10 + today["bought"].asInt() - today["fought"].asInt());
            const Value rests = player.part("arena")["restsUntil"];
            EXPECT_NEAR(arena()->_tiaozhanLeftTime, rests.has() ? std::max(0.0, rests.asNumber() - player.now()) : 0,
                        2);
            EXPECT_TRUE(shows("我的排名：" + std::to_string(server::arenaRank(player.id()))));
            for (const char* item : {ArenaModel::CLEARCD_ITEM, ArenaModel::ADDCOUNT_ITEM})
                EXPECT_EQ(static_cast<int>(BackpackModel::getBagItemCount(item)), player.count(item)) << item;
        });
    }
};

class WideArena : public Arena {
protected:
    WideArena() : Arena(ScreenSize{1280, 720}) {}
};

TEST_F(Arena, AFightIsWatchedCountsOnceAndIsWatchedAgain) {
    comeHome();
    enter();
    picture("entered");
    EXPECT_TRUE(shows("还没有人来挑战"));
    expectSameOnBothSides();
    tap("排名80");
    ASSERT_TRUE(watched());
    ASSERT_TRUE(reach("奖励金币"));
    wait(1);
    picture("result");
    expectSameOnBothSides();
    EXPECT_EQ(arena()->pvpData["info"]["pvp1"]["fightValue"], model<HeroModel>()->getDefenceValue())
        << "as strong as the town says";
    tap("btnRec");
    ASSERT_TRUE(watched());
    wait(1);
    expectSameOnBothSides();
    tap("btnLeave");
    wait(1);
    picture("after");

    EXPECT_TRUE(shows("挑战次数：9"));
    turn(24 * 3600);   // he looks again in the morning
    EXPECT_TRUE(reach("挑战次数：10"));
    expectSameOnBothSides();
}

// The fight belongs to the last day; its result is seen in the new one. The new day's tasks come ten seconds after midnight:
// while the first fight is still watched, and after the second one.
TEST_F(Arena, MidnightDuringAFightBringsTheNewDaysChallenges) {
    comeHome();
    enter();
    const std::pair<const char*, double> fights[] = {{"排名80", 0.5}, {"排名81", 4}};
    for (const auto& [opponent, untilMidnight] : fights) {
        tap(opponent);
        ASSERT_TRUE(until([] { return replays(); }));
        wait(untilMidnight);
        turn(24 * 3600);
        ASSERT_TRUE(until([] { return !replays(); }, 120));
        ASSERT_TRUE(reach("奖励金币"));
        EXPECT_TRUE(reach("挑战次数：10"));
        wait(10);
        expectSameOnBothSides();
        compare();
        tap("btnLeave");
    }
    turn(24 * 3600);
    tap("排名81");   // before its tasks come
    ASSERT_TRUE(watched());
    wait(10);
    compare();
}

// He asks for the answer once more the next day, before that day's list and tasks come. Of the first fight only the answer
// was lost; the second one is fought after midnight.
TEST_F(Arena, AFightThatIsAnsweredTheNextDayHasItsResult) {
    comeHome();
    enter();
    for (const bool fought : {true, false}) {
        if (fought) server->trouble("pvp!playArena", server::Trouble::BREAK_OFF);
        else server->setReachable(false);
        tap("LV ");
        ASSERT_TRUE(reach("网络无法连接"));
        turn(24 * 3600), wait(15);
        server->setReachable(true);
        tap("btnOk");
        ASSERT_TRUE(watched());
        ASSERT_TRUE(reach("奖励金币"));
        wait(12);
        expectSameOnBothSides();
        compare();
        tap("btnLeave");
    }
}

// The task's window has stayed below.
TEST_F(Arena, WhoComesFromATaskFindsItDone) {
    comeHome();
    server->player([](server::Player& player) { player.part("tasks").set("open", {{"1018", 0}}); });
    restart();
    comeHome();
    tap("newBtn_btnTask"), tap("JumpButton");
    ASSERT_TRUE(reach("我的排名"));
    wait(1.5);
    tap("排名80");
    ASSERT_TRUE(watched());
    tap("btnLeave"), tap("returnButton");
    EXPECT_TRUE(reach("TaskAwardBtn"));
}

// The first challenge more costs one, the second two: what the bag holds pays first.
TEST_F(WideArena, MoreChallengesAndTheEndOfARestArePaidFor) {
    comeHome();
    enter();
    picture("wide");
    for (int bought = 1; bought <= 2; ++bought) {
        tap("btnAddCount");
        ASSERT_TRUE(reach("btnOk"));
        wait(0.5);
        if (bought == 2) picture("question");
        tap("btnOk");
        ASSERT_TRUE(until([&] { return arena()->leftChanageTime == 10 + bought; }));
        expectSameOnBothSides();
    }
    tap("btnClear");
    EXPECT_TRUE(reach("无cd可供清除")) << "he has not fought yet";

    tap("排名80");
    ASSERT_TRUE(watched());
    tap("btnLeave");
    wait(1);
    tap("LV ");
    EXPECT_TRUE(reach("先歇"));
    tap("btnClear");
    tap("btnOk");
    ASSERT_TRUE(reach("冷却时间： --"));
    expectSameOnBothSides();
    tap("LV ");
    EXPECT_TRUE(watched()) << "he may fight again at once";
    expectSameOnBothSides();
}

TEST_F(Arena, WhatTheBagHoldsPaysFirst) {
    comeHome();
    server->player([](server::Player& player) { player.give(ArenaModel::ADDCOUNT_ITEM); });
    restart();
    comeHome();
    enter();
    for (int bought = 1; bought <= 2; ++bought) {
        tap("btnAddCount");
        if (bought == 2) tap("btnOk");   // he has one left to pay for in ingots
        ASSERT_TRUE(until([&] { return arena()->leftChanageTime == 10 + bought; }));
        expectSameOnBothSides();
    }
}

TEST_F(Arena, TheRankOfTheDayIsRewardedInTheMorning) {
    comeHome();
    enter();
    ASSERT_TRUE(reach("下一次领奖：3:"));
    turn(3600);   // the lid is closed
    EXPECT_TRUE(reach("下一次领奖：2:")) << "the day has gone on";
    tap("btnRank");
    ASSERT_TRUE(reach("排行榜"));
    wait(1);
    picture("ranking");
    restart();
    turn(24 * 3600);   // the next day
    comeHome();
    tap("newBtn_btnGetGift");
    ASSERT_TRUE(reach("竞技场排名礼包"));
    wait(1);
    const double before = model<UserModel>()->userVo()->userMenoy;
    tap("btnGet");   // of the last pack
    ASSERT_TRUE(reach("竞技场第81名"));
    server->player([&](server::Player& player) {
        EXPECT_EQ(player.info()["userMoney"].asNumber(), before + 9600);
        EXPECT_EQ(model<UserModel>()->userVo()->userMenoy, before + 9600);
    });
}

TEST_F(Arena, AFightThatCannotBeShownStillHasItsResult) {
    comeHome();
    enter();
    ResourceMap::getInstance()->addResourceVO("pvpmap", ResourceType::IMG, "nowhere.jpg");
    tap("排名80");
    ASSERT_TRUE(reach("资源加载失败", 120));
    tap("资源加载失败");
    ASSERT_TRUE(reach("奖励金币"));
    expectSameOnBothSides();
}

}   // namespace
}   // namespace zenka
