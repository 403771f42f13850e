// The player's road from the town into a battle, and back to the region that he came from.
#include "game/campaign/huntinggroundmodel.h"
#include "game/campaign/jumpconnection.h"
#include "game/common/battletomoduleevent.h"
#include "game/common/huntinggroundevent.h"
#include "game/common/wiringhelper.h"
#include "game/player/battledatavo.h"
#include "game/player/usermodel.h"
#include "game/shell/zenkamainmediator.h"
#include "runtime/text/label.h"
#include "tests/journeys/game/package.h"

namespace zenka {

namespace {

// Stands for the battle: the field is there at once, and the player leaves it when the test says so.
class Skirmish : public Display {
public:
    Skirmish() { here = this, listen(this, ADDED, &Skirmish::onAdded); }
    static inline Skirmish* here = nullptr;
    Ref<BattleDataVo> battle;

private:
    void onAdded() {
        Object* const everywhere = WiringHelper::getInstance()->getMediatorMap()->everywhere;
        listen(everywhere, BattleToModuleEvent::ENTERTOBATTLEFIELD, &Skirmish::enter);
        stage()->clock->after(0.1, bind(&Skirmish::stand));
    }
    void stand() { raise(BattleToModuleEvent::BATTLEFIELDCREATOVER); }
    void enter(BattleDataVo& data) { battle = &data; }
};

class Road : public PackageJourney {
protected:
    explicit Road(ScreenSize screen = usualScreen()) : PackageJourney(screen) {
        ZenkaMainMediator::makeBattle = [] { return Ref<Display>(make<Skirmish>()); };
    }
    ~Road() override { ZenkaMainMediator::makeBattle = before_; }

    static Object* everywhere() { return WiringHelper::getInstance()->getMediatorMap()->everywhere; }

    void openStages() {   // of the point that comes next
        comeHome();
        tap("CSM");
        ASSERT_TRUE(reach("mapBut3"));
        wait(1.5);
        picture("worldmap");
        tap("mapBut3");
        ASSERT_TRUE(reach("point_3_4"));
        wait(0.5);
        picture("region");
        tap("point_3_4");
        ASSERT_TRUE(reach("zhandouButton"));
        wait(0.5);
        picture("stages");
    }

private:
    const ZenkaMainMediator::MakeBattle before_ = ZenkaMainMediator::makeBattle;
};

class WideRoad : public Road {
protected:
    WideRoad() : Road({1280, 720}) {}
};

}   // namespace

TEST_F(Road, AStageThatStandsAloneShowsItsNameAndItsGround) {
    comeHome();
    tap("CSM"), tap("mapBut1"), tap("point_1_3");
    ASSERT_TRUE(reach("stageName"));
    wait(1);
    EXPECT_EQ(static_cast<Label*>(find("stageName"))->text(), "3 酱缸院");
    picture("alone");
}

TEST_F(Road, TheGateLeadsToAStageAndABattleBackToItsRegion) {
    openStages();
    tap("zhandouButton");
    ASSERT_TRUE(until([] { return Skirmish::here && Skirmish::here->battle; }));
    const BattleDataVo& battle = *Skirmish::here->battle;
    EXPECT_EQ(battle.mapId, 51);
    EXPECT_EQ(battle.pveType, BattleDataVo::PVETYPE_COMMON);
    EXPECT_EQ(battle.heroAry.size(), 7u) << "the line-up";

    everywhere()->raise(HuntingGroundEvent::RESOURCE_LOADED_BATTLE);
    EXPECT_TRUE(until([&] { return !shows("mapBut3") && !shows("point_3_4"); }, 5)) << "the map has closed";
    for (const int stage : {51, 52}) model<UserModel>()->crossHuntingPoint(stage);
    mayDiffer = {"huntInfo", "task!"};
    Skirmish::here->raise(BattleToModuleEvent::OUTFROMBATTLEFIELD);
    ASSERT_TRUE(reach("point_3_4")) << "back in the same region";
    EXPECT_EQ(model<HuntingGroundModel>()->huntInfo, 53);
    wait(1.5);
    picture("back");

    tap("returnButton");
    EXPECT_TRUE(until([&] { return !shows("point_3_4"); }, 5));
    tap("returnButton");
    EXPECT_TRUE(until([&] { return !shows("mapBut3"); }, 5));
}

TEST_F(Road, ANewRegionIsShownOffAndALevelThatIsTooLowIsTold) {
    comeHome();
    model<UserModel>()->crossHuntingPoint(70);   // the last stage of the third region
    mayDiffer = {"huntInfo", "task!"};
    tap("CSM");
    ASSERT_TRUE(reach("KaiQiEffectMovie"));
    wait(1.5);
    picture("newregion");
    tap("KaiQiEffectMovie");
    EXPECT_TRUE(until([&] { return !shows("KaiQiEffectMovie"); }, 5));
    tap("mapBut4");
    ASSERT_TRUE(reach("point_4_1"));
    wait(0.5);
    picture("region");
    tap("point_4_1");
    tap("zhandouButton");
    ASSERT_TRUE(reach("MiddleUpgradeBtn"));
    wait(0.5);
    picture("level");
    tap("MiddleUpgradeBtn");
    EXPECT_TRUE(reach("everyDayTaskButton")) << "the tasks";
}

TEST_F(Road, ALinkLeadsToItsStageEvenWhenARegionIsNew) {
    comeHome();
    model<UserModel>()->crossHuntingPoint(70);
    mayDiffer = {"huntInfo", "task!"};
    JumpConnection::jump("1^1^3");
    ASSERT_TRUE(reach("KaiQiEffectMovie"));
    wait(1.5);
    tap("KaiQiEffectMovie");
    EXPECT_TRUE(reach("point_1_3", 5));
    EXPECT_TRUE(shows("mcArrow"));
}

TEST_F(Road, ABossIsSweptForStamina) {
    comeHome();
    server->player([](server::Player& player) { player.info().set(server::money::STAMINA, 15); });
    restart();
    comeHome();
    tap("CSM");
    tap("mapBut3");
    tap("point_3_3");
    ASSERT_TRUE(reach("saodangButton"));
    wait(0.5);
    picture("boss");
    tap("drop1021001");
    ASSERT_TRUE(reach("道  具"));
    EXPECT_FALSE(shows("qianWangHuoQuBtn")) << "no way is known to a gem";
    wait(0.5);
    tap(BESIDE);
    const int stamina = model<UserModel>()->userVo()->physicalValue;
    tap("saodangButton");
    tap("btnAdd");
    wait(0.5);
    picture("selector");
    tap("startSaoDangButton");
    ASSERT_TRUE(reach("第1次战斗"));
    wait(1);
    picture("first");
    ASSERT_TRUE(reach("btnOk", 20));
    wait(1);
    picture("last");
    tap("btnOk");
    EXPECT_EQ(model<UserModel>()->userVo()->physicalValue, stamina - 10);
    tap("btnAdd");
    EXPECT_FALSE(shows("轮需15点体力")) << "he had enough for that before";
}

TEST_F(WideRoad, TheSameScreensFillAWideOne) { openStages(); }

}   // namespace zenka
