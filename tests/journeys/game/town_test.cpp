// The town, as a player comes home to it: the tree's gold, buildings that rise, and what lies behind their doors.
#include "game/campaign/inffightmodel.h"
#include "game/common/guiderevent.h"
#include "game/common/sys.h"
#include "game/common/wiringhelper.h"
#include "game/farm/bugaboomodel.h"
#include "game/player/usermodel.h"
#include "game/tables/items.h"
#include "game/tables/town.h"
#include "game/tasks/everydaytaskmodel.h"
#include "game/town/buildmodel.h"
#include "game/town/buildqueuemodel.h"
#include "game/ui/apps.h"
#include "tests/journeys/game/package.h"

namespace zenka {

namespace {

class Home : public PackageJourney {
protected:
    static double gold() { return model<UserModel>()->userVo()->userMenoy; }
};

}   // namespace

TEST_F(Home, TheTreesGoldFallsIntoThePurse) {
    comeHome();
    picture("town");
    const double before = gold();
    ASSERT_TRUE(until([&] { return gold() > before; }, 700));
    EXPECT_EQ(server->calls("build!productMoney").size(), 1u);
}

TEST_F(Home, ABuildingRisesToItsEndAndIsAsHighAfterARestart) {
    comeHome();
    // A low tree rises in five minutes.
    server->player([](server::Player& player) { player.part("town").set("levels", Value::List(12, 1)); });
    restart();
    comeHome();
    const BuildVo* const tree = model<BuildModel>()->getBuildVo(BuildVo::LIFE_TREE);
    ASSERT_EQ(tree->buildLevel, 1);
    model<BuildModel>()->sendUpBuildingMsg({{"buildType", tree->buildType},
                                            {"userBuildingId", tree->userBuildingId},
                                            {"useMoney", tree->buildInfoVo()->upgrade_need_money}});
    ASSERT_TRUE(reach("升级了"));
    EXPECT_EQ(tree->buildLevel, 2);
    EXPECT_TRUE(model<BuildQueueModel>()->getQueueById(0)->isLock());
    wait(20);

    restart();
    comeHome();
    EXPECT_EQ(model<BuildModel>()->buildLevel(BuildVo::LIFE_TREE), 2);
    const OneQueueVo* const queue = model<BuildQueueModel>()->getQueueById(0);
    EXPECT_TRUE(queue->isLock());
    EXPECT_TRUE(until([&] { return !queue->isLock(); }, 290));
}

TEST_F(Home, AfterANightWithTheLidClosedEveryCountIsFresh) {
    comeHome();
    server->player([](server::Player& player) {
        player.today("pest").set("free", 3);
        player.today("stamina").set("bought", 5);
        player.today("endless").set("used", 2);
        player.today("dayTasks").set("1", "10,1");
    });
    restart();
    comeHome();
    const BugabooVO& pest = *model<BugabooModel>()->vo();
    const UserVo& user = *model<UserModel>()->userVo();
    const EveryDayTaskVO& task = *model<EveryDayTaskModel>()->getTaskVO(1);
    InfFightModel* const endless = model<InfFightModel>();
    endless->initData();
    ASSERT_TRUE(until([&] { return endless->myData(); }, 10));
    EXPECT_EQ(pest.freeTimes, 0);
    EXPECT_EQ(user.buyPhisicalCount, 5);
    EXPECT_TRUE(task.completed);
    const double attempts = endless->myData()->leftCount;

    turn(24 * 3600);
    EXPECT_TRUE(until([&] { return pest.freeTimes == 3; }, 30));
    EXPECT_EQ(user.buyPhisicalCount, 0);
    EXPECT_FALSE(task.completed);
    EXPECT_TRUE(until([&] { return endless->myData()->leftCount > attempts; }, 10));
}

TEST_F(Home, TheTownScrollsAndItsDoorsAnswer) {
    comeHome();
    visit("SSDD");
    EXPECT_TRUE(reach("功能暂未开放"));
    picture("east");
    wait(3);
    visit("KD");
    EXPECT_TRUE(reach("功能暂未开放"));

    const auto& town = SYS::apps->LAYER_MAIN->children();
    const std::size_t pieces = town.size();
    WiringHelper::getInstance()->getMediatorMap()->everywhere->raise(GuiderEvent::SELECTHEROSUCCED, {});
    wait(0.5);
    EXPECT_EQ(town.size(), pieces) << "there is only one town";
}

}   // namespace zenka
