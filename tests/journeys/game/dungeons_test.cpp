// The dungeons behind the town's button: what each shows, and the way into its battle.
#include "game/battle/core/userdatamodel.h"
#include "game/battle/map/battlemonsterunitdata.h"
#include "game/common/huntinggroundevent.h"
#include "game/common/usermevent.h"
#include "game/common/wiringhelper.h"
#include "game/player/backpackmodel.h"
#include "game/player/battledatavo.h"
#include "game/player/usermodel.h"
#include "game/ui/featurewindows.h"
#include "runtime/text/label.h"
#include "tests/journeys/game/package.h"

namespace zenka {

class NewFormationView;

namespace {

class Challenger : public Object {   // hears which battle is asked for
public:
    Challenger() {
        listen(WiringHelper::getInstance()->getMediatorMap()->everywhere, HuntingGroundEvent::ENTER_TO_BATTLE,
               &Challenger::enter);
    }
    int map = 0;

private:
    void enter(BattleDataVo& battle) { map = battle.mapId; }
};

class Dungeons : public PackageJourney {
protected:
    explicit Dungeons(ScreenSize screen = usualScreen()) : PackageJourney(screen) {}

    static double stamina() { return model<UserModel>()->userVo()->physicalValue; }
    void tapBeside() {   // the board that is open
        tap(BESIDE);
        wait(0.5);
    }
    void winTheFirstHeroStage() {   // ... whose victory stands on the screen
        const auto session = ofBattle<battle::UserDataModel>;
        openCard("fubenBackMovie5");
        ASSERT_TRUE(reach("tiaoZhanBtn"));
        wait(1.5);
        tap("tiaoZhanBtn");
        ASSERT_TRUE(reach("btn_oneKeyAddTowers", 300));
        wait(1);
        tap("btn_oneKeyAddTowers");
        ASSERT_TRUE(reach("btn_begin"));
        tap("btn_begin");
        ASSERT_TRUE(until([&] { return session()->phase() == battle::Phase::RUNNING; }, 20));
        ofBattle<battle::BattleMonsterUnitDataModel>()->stopWave();
        session()->finishWave();
        ASSERT_TRUE(reach("fightWinTitle"));
        wait(1);
    }
};

class WideDungeons : public Dungeons {
protected:
    WideDungeons() : Dungeons({1280, 720}) {}
};

}   // namespace

TEST_F(Dungeons, AnEliteStageIsChallengedAndItsChapterSwept) {
    comeHome();
    server->player([](server::Player& player) {   // two were won yesterday
        player.part("elite").set("won", {{"10001", 1}, {"10002", 1}});
    });
    restart();
    comeHome();
    tap("newBtn_btnFuben");
    ASSERT_TRUE(reach("fubenBackMovie2"));
    wait(1);
    picture("hub");
    tap("fubenBackMovie2");
    ASSERT_TRUE(reach("stage10003"));
    wait(1.5);
    picture("elite");
    tap("stage10003");
    ASSERT_TRUE(reach("chanageButton"));
    wait(1.5);
    picture("stage");
    tapBeside();
    const double before = stamina();
    tap("btnWipout");
    ASSERT_TRUE(reach("startSaoDangButton"));
    wait(0.5);
    picture("sweep");
    tap("startSaoDangButton");
    ASSERT_TRUE(reach("第1次战斗"));
    EXPECT_EQ(stamina(), before - 10);
    ASSERT_TRUE(reach("btnOk", 20));
    wait(1);
    picture("swept");
    tap("btnOk");
    wait(1);
    picture("after");
    tap("stage10001");
    EXPECT_TRUE(reach("今天已通关，请明天再挑战"));

    tap("stage10003");
    const auto challenger = make<Challenger>();
    tap("chanageButton");
    EXPECT_TRUE(until([&] { return challenger->map == 10003; }, 5));
    EXPECT_TRUE(reach("btn_oneKeyAddTowers", 300)) << "the battle stands";
    wait(1);
    picture("battle");
}

TEST_F(Dungeons, TheEndlessRunShowsItsRankingsAndBegins) {
    comeHome();
    openCard("fubenBackMovie4");
    ASSERT_TRUE(reach("剩余次数：1"));
    wait(1);
    picture("endless");
    tap("btnRanklist");
    ASSERT_TRUE(reach("赵阿满"));
    wait(0.5);
    picture("ranks");
    tap("ranklist_btnWeek");
    tapBeside();
    tap("btnHelp");
    ASSERT_TRUE(reach("通过击杀怪物"));
    wait(0.5);
    picture("help");
    tap("btnOk");
    const auto challenger = make<Challenger>();
    tap("btnStart");
    EXPECT_TRUE(until([&] { return challenger->map == 2001; }, 5));
    EXPECT_TRUE(reach("总击杀", 300)) << "the battle stands";
    wait(1);
    picture("battle");
}

TEST_F(Dungeons, WhoIsTurnedAwayWhileAnEndlessRunIsPreparedSeesTheTownAgain) {
    comeHome();
    openCard("fubenBackMovie4");
    ASSERT_TRUE(reach("剩余次数：1"));
    wait(1);
    tap("btnStart");
    ASSERT_TRUE(reach("执行最后的操作", 300));
    const auto turnAway = [this] {
        WiringHelper::getInstance()->getMediatorMap()->everywhere->raise(UserMEvent::ExitBattleByError);
        wait(3);
        EXPECT_FALSE(shows("loading"));
    };
    turnAway();

    std::string last;   // what the board says just before the battle is there
    tap("btnReStart");
    ASSERT_TRUE(reach("执行最后的操作", 300));
    for (const Display* board; (board = find("执行最后的操作")); turn())
        last = dynamic_cast<const Label*>(board)->text();
    turnAway();
    tap("btnReStart");
    ASSERT_TRUE(reach(last, 300));
    turnAway();
}

TEST_F(Dungeons, AClearOutNamesWhatLiesBehindThePlayer) {
    comeHome();
    server->player([](server::Player& player) {
        const Value run = player.part("endless");
        run.set("best", 17), run.set("wave", 12), run.set("running", 1);
    });
    restart();
    comeHome();
    openCard("fubenBackMovie4");
    ASSERT_TRUE(reach("btnReStart"));
    wait(1);
    tap("btnClearOut");
    EXPECT_TRUE(reach("通过关卡：第10波", 5)) << "the block he was in";
    EXPECT_TRUE(reach("通过关卡：第15波", 5));
    wait(0.7);
    picture("cleared");
    EXPECT_FALSE(shows("第20波")) << "nobody has been there";
}

// The next wave is counted down while he takes his rewards, and again while he reads them.
TEST_F(Dungeons, AnEndlessRunEndsWithItsRewards) {
    const auto session = ofBattle<battle::UserDataModel>;
    comeHome();
    enterEndlessRun();
    tap("btn_autoFight");
    wait(2);
    ASSERT_EQ(session()->phase(), battle::Phase::RUNNING);
    ofBattle<battle::BattleMonsterUnitDataModel>()->stopWave();
    session()->finishWave();
    ASSERT_TRUE(reach("一大批怪兽即将到来"));

    const UserVo& user = *model<UserModel>()->userVo();
    const double before = user.userMenoy;
    tap("btn_exitFight");
    tap("btn_exit_post");
    ASSERT_TRUE(reach("btnOk"));
    wait(10);
    picture("paid");
    EXPECT_EQ(session()->phase(), battle::Phase::PAID_OUT);
    tap("btnOk");
    EXPECT_TRUE(reach("剩余次数：0"));
    EXPECT_GT(user.userMenoy, before);
    server->player([&](server::Player& player) { EXPECT_EQ(player.info()["userMoney"].asNumber(), user.userMenoy); });
}

// He has won the last wave that there is, and leaves without his rewards.
TEST_F(Dungeons, AnEndlessRunWhoseWavesAreAllWonIsPaidLater) {
    const auto session = ofBattle<battle::UserDataModel>;
    const auto goOn = [&] {
        ASSERT_TRUE(reach("btnReStart", 60));
        wait(1);
        tap("btnReStart");
        ASSERT_TRUE(reach("总击杀", 300));
        wait(1);
    };
    comeHome();
    server->player([](server::Player& player) {
        const Value run = player.part("endless");
        run.set("running", 1), run.set("best", 199), run.set("wave", 199), run.set("gold", 5000);
    });
    restart();
    comeHome();
    openCard("fubenBackMovie4");
    goOn();
    session()->oneKeyAddAllTower();
    wait(1);
    tap("btn_begin");
    ASSERT_TRUE(until([&] { return session()->phase() == battle::Phase::RUNNING; }, 20));
    ofBattle<battle::BattleMonsterUnitDataModel>()->stopWave();
    session()->finishWave();
    ASSERT_TRUE(reach("btn_exit_nopost"));
    wait(1);
    tap("btn_exit_nopost");
    goOn();
    picture("again");

    const double before = model<UserModel>()->userVo()->userMenoy;
    tap("btn_exitFight");
    tap("btn_exit_post");
    ASSERT_TRUE(reach("fightWinTitle"));
    wait(1);
    tap("btnOk");
    EXPECT_TRUE(reach("btnStart"));
    EXPECT_GT(model<UserModel>()->userVo()->userMenoy, before + 5000);
}

TEST_F(Dungeons, ALockedSkillOfTheEndlessRunIsBoughtOnceAndCastAtOnce) {
    comeHome();
    enterEndlessRun();
    tap("btn_begin");
    wait(5);   // the skills have come in
    constexpr const char* LAST_SKILL = "skill5";
    UserModel* const user = model<UserModel>();
    const int ingots = user->userVo()->userZMenoy;
    user->updateZMenoy(0, UserModel::SET);   // he may buy some, and the battle is still there
    tap(LAST_SKILL);
    ASSERT_TRUE(reach("激活大招【又掉了一颗】"));
    wait(0.5);
    picture("locked");
    tap("btnOk");
    ASSERT_TRUE(reach("是否充值"));
    tap("btnOk");
    ASSERT_TRUE(reach("GouMaiBtn"));
    tap("returnButton");
    wait(2);
    user->updateZMenoy(ingots, UserModel::SET);
    tap(LAST_SKILL);
    ASSERT_TRUE(reach("激活大招【又掉了一颗】"));
    wait(0.5);
    tap("btnOk");
    EXPECT_TRUE(until([&] { return !server->calls("endless!addSkill").empty() && !answers->awaited(); }));
    wait(0.5);
    tap(LAST_SKILL);   // it is aimed now
    wait(0.5);
    picture("aimed");
    press({float(screen.width) / 2, float(screen.height) / 2});
    wait(1);
    picture("cast");
    tap(LAST_SKILL);   // nothing is asked while it cools down
    wait(0.5);
    EXPECT_FALSE(shows("激活大招"));
    EXPECT_EQ(server->calls("endless!addSkill").size(), 1u);
}

TEST_F(Dungeons, AHeroStageIsFoughtOrSwept) {
    comeHome();
    server->player([](server::Player& player) {
        player.part("heroStages").set("frontier", 30002);
        player.info().set("vipName", "VIP3");   // sweeps are for his kind
    });
    restart();
    comeHome();
    openCard("fubenBackMovie5");
    ASSERT_TRUE(reach("saoDangBtn"));
    wait(1.5);
    picture("heroes");
    tap("saoDangBtn");
    ASSERT_TRUE(reach("第1次战斗"));
    ASSERT_TRUE(reach("btnOk", 20));
    wait(1);
    picture("swept");
    tap("btnOk");
    ASSERT_TRUE(reach("能量全满奖励")) << "three victories";
    wait(0.5);
    picture("reward");
    tap("btnOk");
    EXPECT_TRUE(reach("小炮(0/3)"));
    turn(24 * 3600);   // he looks again in the morning
    EXPECT_TRUE(reach("小炮(3/3)"));
}

// Whoever reads his victory for long has his stamina back when he comes home.
TEST_F(Dungeons, StaminaComesBackWhileAHeroStagesVictoryIsRead) {
    comeHome();
    server->player([](server::Player& player) { player.info().set(server::money::STAMINA, 50); });
    restart();
    comeHome();
    winTheFirstHeroStage();
    turn(3600);
    tap("btnOk");
    ASSERT_TRUE(reach("tiaoZhanBtn", 30));
    compare();
}

TEST_F(Dungeons, WhatTheThirdStarBringsIsInTheBagWhileTheVictoryIsRead) {
    comeHome();
    server->player([](server::Player& player) { player.part("heroStages").set("stars", {{"30001", 2}}); });
    restart();
    comeHome();
    winTheFirstHeroStage();
    compare();
    tap("btnOk");
    EXPECT_TRUE(reach("能量全满奖励", 30));
}

TEST_F(Dungeons, WarSoulsLightTheStarsOfAHero) {
    comeHome();
    server->player([](server::Player& player) { player.part("endless").set("best", 6); });
    restart();
    comeHome();
    FeatureWindows::getInstance()->open<NewFormationView>({6});
    ASSERT_TRUE(reach("btnActivate"));
    wait(1.5);
    picture("souls");
    const auto* const bag = model<BackpackModel>();
    const unsigned before = bag->getBagItemCountByItemId("1120122");
    server->setDelay(0.2);
    const Point button = spot("btnActivate").value();
    press(button), press(button);
    ASSERT_TRUE(until([&] { return bag->getBagItemCountByItemId("1120122") == before - 6; }, 5));
    server->setDelay(0);
    wait(0.3);
    picture("lit");
    wait(1.5);
    for (int star = 2; star <= 3; ++star) tap("btnActivate"), wait(1.5);
    picture("three");
    EXPECT_EQ(server->calls("endless!addFightSoul").size(), 3u);
}

TEST_F(WideDungeons, TheScreensFillAWideOne) {
    comeHome();
    openCard("fubenBackMovie4");
    ASSERT_TRUE(reach("剩余次数：1"));
    wait(1);
    picture("endless");
}

}   // namespace zenka
