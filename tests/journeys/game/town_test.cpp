// The town, as a player comes home to it: the tree's gold, buildings that rise, and what lies behind their doors.
#include "game/common/wiringhelper.h"
#include "game/player/usermodel.h"
#include "game/tables/town.h"
#include "game/town/buildmodel.h"
#include "game/town/buildqueuemodel.h"
#include "tests/journeys/game/package.h"

namespace zenka {

namespace {

class Home : public PackageJourney {
protected:
    void comeHome() {
        startFromChannel();
        ASSERT_TRUE(reach("EnterButton"));
        tap("EnterButton");
        ASSERT_TRUE(reach("CSM", 300)) << "the town has not appeared";
        wait(1);
    }
    template <class T> static T* model() { return WiringHelper::getInstance()->getModel<T>(); }
    static double gold() { return model<UserModel>()->userVo()->userMenoy; }
};

} // namespace

TEST_F(Home, TheTreesGoldFallsIntoThePurse) {
    comeHome();
    picture("town");
    const double before = gold();
    ASSERT_TRUE(until([&] { return gold() > before; }, 700));
    EXPECT_EQ(server->calls("build!productMoney").size(), 1u);
    EXPECT_TRUE(shows(numberText(gold()))) << "the purse counts it";
}

TEST_F(Home, ABuildingRisesToItsEndAndIsAsHighAfterARestart) {
    comeHome();
    const BuildVo* const tree = model<BuildModel>()->getBuildVo(BuildVo::LIFE_TREE);
    const int before = tree->buildLevel;
    server->player([](server::Player& player) { player.earn(server::money::GOLD, 1'000'000); });
    model<BuildModel>()->sendUpBuildingMsg({{"buildType", BuildVo::LIFE_TREE}, {"userBuildingId", tree->userBuildingId},
                                            {"useMoney", tree->buildInfoVo()->upgrade_need_money}});
    ASSERT_TRUE(reach("升级了"));
    EXPECT_EQ(tree->buildLevel, before + 1);
    const OneQueueVo* const queue = model<BuildQueueModel>()->getQueueById(0);
    EXPECT_TRUE(queue->isLock());
    const double needed = queue->time();
    ASSERT_GT(needed, 0);

    restart();
    comeHome();
    EXPECT_EQ(model<BuildModel>()->buildLevel(BuildVo::LIFE_TREE), before + 1);
    const OneQueueVo* const later = model<BuildQueueModel>()->getQueueById(0);
    EXPECT_LT(later->time(), needed);
    EXPECT_TRUE(until([&] { return !later->isLock(); }, needed + 1));
}

TEST_F(Home, TheTownScrollsAndItsDoorsAnswer) {
    comeHome();
    tap("SSDD");
    EXPECT_TRUE(reach("功能暂未开放"));
    drag("CSM", {-600, 0});
    wait(1);
    picture("east");
    tap("KD");
    EXPECT_TRUE(reach("功能暂未开放"));
}

} // namespace zenka
