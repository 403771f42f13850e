// The town's buildings and the queues in which they are built.
#include "game/common/activityevent.h"
#include "game/common/guiderevent.h"
#include "game/common/itemconsumeevent.h"
#include "game/common/stagemessageevent.h"
#include "game/spending/itemconusmermodel.h"
#include "game/tables/town.h"
#include "game/town/buildevent.h"
#include "game/town/buildmodel.h"
#include "game/town/buildqueuemodel.h"
#include "tests/game/player/account.h"

namespace zenka {
namespace {

class Town : public Account {
protected:
    Town() {
        const int others = Object::living();
        store->buildingInfo.at(1) = {};
        for (const auto& row : rows<BuildingInfo>("building_type,building_level,building_name,ps\n"
                                                  "1,3,tree,\"{\"\"1\"\":250,\"\"6\"\":30}\"\n1,4,great tree,{}\n"))
            store->buildingInfo.at(row->building_type).put(row->building_level, row);
        fill(store->materialStaticInfoDic, &MaterialStaticInfo::item_id,
             "item_id,item_name,item_type,z_price\n1120010,water,7,20\n1120011,whistle,7,20\n1120050,spade,7,20\n");
        fill(store->vipInfoDic, &VipInfo::id, "id,vip0\n27,2\n28,4\n41,5\n");
        before += Object::living() - others;   // the rows stay with the store

        root->map<ItemConusmerModel>();
        root->map<BuildModel>();
        root->map<BuildQueueModel>();
        town = root->get<BuildModel>();
        queues = root->get<BuildQueueModel>();
        town->addBuildVo(building(1, 3, 51));
        user->updateMenoy(1000, UserModel::SET);
        user->updateZMenoy(100, UserModel::SET);
    }
    void TearDown() override {
        ear = nullptr;
        Account::TearDown();
    }

    static Ref<BuildVo> building(int type, int level, int id) {
        const auto vo = make<BuildVo>();
        vo->buildType = type, vo->buildLevel = level, vo->userBuildingId = id;
        return vo;
    }

    BuildModel* town;
    BuildQueueModel* queues;
    Ref<Ear> ear = make<Ear>();
};

// Pays for whatever is sold.
class Till : public Object {
public:
    explicit Till(Context& root) { listen(root.everywhere, ItemConsumeEvent::ITEMCONSUME_EVENT, &Till::pay); }
    int consumeType = 0;
    std::string itemId;

private:
    void pay(ItemConusemrVO& request) {
        consumeType = request.ConusemrID, itemId = request.itemID;
        request.backFun(request.payparam);
    }
};

}   // namespace

TEST_F(Town, EachTypeStandsOnceAndTheLastRowTells) {
    ear->hear(root->everywhere, BuildEvent::UPDATE_INITBUILD_DATA, "all");
    town->addBuildVo(building(1, 9, 52), true);
    EXPECT_EQ(ear->heard, "");
    EXPECT_EQ(town->getBuildVo(1)->userBuildingId, 51);
    town->addBuildVo(building(7, 2, 53), true);
    EXPECT_EQ(ear->heard, "all");
    EXPECT_EQ(town->getBuildVo(2), nullptr);
    EXPECT_TRUE(check->checkBuildLvEnough(7, 2));
    EXPECT_FALSE(check->checkBuildLvEnough(7, 3));
    EXPECT_EQ(town->baseBuildPower(), 30);
}

TEST_F(Town, AnUpgradeCostsItsGoldRaisesTheLevelAndTakesAQueue) {
    ear->hear(root->everywhere, BuildEvent::BUILD_LEVEL_UP, "up");
    ear->hear(root->everywhere, GuiderEvent::CHECK, "guide");
    ear->hear(root->everywhere, StageMessageEvent::SEND_MESSAGE, "says");
    ear->hear(root->everywhere, BuildEvent::BUILD_UPDATE, "updated");
    ear->hear(root->everywhere, ActivityEvent::TRIGGER_ACTIVITY, "activity");

    town->sendUpBuildingMsg({{"buildType", 1}, {"userBuildingId", 51}, {"useMoney", 300}});
    EXPECT_EQ(writeJson(server->sent), R"({"type":1,"userBuildingId":51,"userId":7})");
    expectRefusal("10018");
    EXPECT_EQ(town->buildLevel(1), 3);
    EXPECT_EQ(user->userVo()->userMenoy, 1000);

    town->sendUpBuildingMsg({{"buildType", 1}, {"userBuildingId", 51}, {"useMoney", 300}});
    server->reply("10018", R"({"cdTime": 60, "exp": 20, "queueId": 0, "queueCdTime": 60, "queueStat": 1})");
    EXPECT_EQ(town->getBuildVo(1)->buildInfoVo()->building_name, "great tree");
    EXPECT_EQ(user->userVo()->userMenoy, 700);
    EXPECT_EQ(queues->getQueueById(0)->time(), 60);
    EXPECT_EQ(ear->heard, "up guide says updated activity");
}

TEST_F(Town, AnUpgradeBeyondTheTablesStillCounts) {
    town->getBuildVo(1)->buildLevel = 4;
    town->sendUpBuildingMsg({{"buildType", 1}, {"userBuildingId", 51}, {"useMoney", 300}});
    server->reply("10018", R"({"cdTime": 60, "exp": 20, "queueId": 0})");
    EXPECT_EQ(town->buildLevel(1), 5);
    EXPECT_THROW(town->getBuildVo(1)->buildInfoVo(), std::exception);
}

TEST_F(Town, TheTreesGoldIsPickedUpOnceAPeriod) {
    town->getRewardTime = 3;
    town->addTimer();
    wait(3);
    EXPECT_FALSE(server->sent.has());
    wait(1);
    EXPECT_EQ(writeJson(server->sent), R"({"isLogin":0,"userBuildingId":51,"userId":7})");

    server->sent = {};
    wait(10);
    EXPECT_FALSE(server->sent.has()) << "one claim at a time";
    server->reply("100201", R"({"productMoneyTime": 5, "productMoney": 250, "todayTotalLoginTime": "0"})");
    EXPECT_EQ(user->userVo()->userMenoy, 1250);
    EXPECT_EQ(user->userVo()->todayTotalLoginTime, -1);
    EXPECT_EQ(town->getRewardTime, 5);
    wait(6);
    ASSERT_TRUE(server->sent.has()) << "the next period";
    server->reply("100201", R"({"productMoney": 250})");
    EXPECT_EQ(user->userVo()->userMenoy, 1500);
}

TEST_F(Town, ARefusedClaimIsNotRepeatedEverySecond) {
    town->addTimer();   // the login named no period
    wait(1);
    expectRefusal("100201");
    server->sent = {};
    wait(60);
    EXPECT_FALSE(server->sent.has());
}

TEST_F(Town, WaterForTheTreeIsPaidFor) {
    const auto till = make<Till>(*root);
    const auto bottle = make<BagItemVo>();
    bottle->setItemStaticId("1120010"), bottle->setItemCount(2);
    bag->insetItemIntoBag(bottle);
    town->useEffectItem();
    server->reply("13010", R"({"treeItemLeftTime": 28800, "payOmoney": 20})");
    EXPECT_EQ(till->consumeType, ItemConsumeType::treeBuffItem);
    EXPECT_EQ(town->buildItemCd, 28800);
    EXPECT_EQ(count("1120010"), 2);
    EXPECT_EQ(user->userVo()->userZMenoy, 80);
}

TEST_F(Town, QueuesCoolDownAndPaidOnesRunOut) {
    queues->updateData(readJson(R"({"clearCount": "2", "queueList": [
        {"queueId": 0, "queueCdTime": 2, "queueStat": 1}, {"queueId": 1, "queueCdTime": 2, "queueStat": 1, "queuevalidTime": 5},
        {"queueId": 2, "queueCdTime": 2, "queueStat": 0}, {"queueId": 3, "queueCdTime": 9, "queuevalidTime": 1}]})"));
    EXPECT_EQ(queues->vo()->queueCoolTime, 7200);
    EXPECT_EQ(queues->vo()->clearCount, 2);
    EXPECT_TRUE(queues->checkHasFreeQueue()) << "a paid one is still there";

    const auto locks = [&] {
        std::string all;
        for (const auto& queue : queues->queueVec()) all += queue->isLock() ? 'x' : '-';
        return all;
    };
    const char* const expected[] = {"xx--", "xx-x", "--xx", "--xx", "--xx", "-xxx"};
    ear->hear(root->everywhere, BuildQueueDataEvent::updateData, "told");
    for (int second = 0; second < 6; ++second) {
        EXPECT_EQ(locks(), expected[second]) << second;
        wait(1);
    }
    EXPECT_EQ(ear->heard, "told told told told") << "but not when a paid queue is free again";
    EXPECT_EQ(queues->getQueueById(3)->time(), 3);
}

TEST_F(Town, AWhistleEndsACoolDown) {
    queues->updateData(readJson(R"({"queueList": [{"queueId": 0, "queueCdTime": 90, "queueStat": 1}]})"));
    const auto till = make<Till>(*root);
    queues->sendClearTime({{"queueId", 0}, {"itemCount", 1}, {"itemID", "1120011"}});
    EXPECT_EQ(till->itemId, "1120011");
    server->reply("11102", R"({"queueId": 0, "queueCdTime": 0, "payOmoney": 20})");
    EXPECT_TRUE(queues->checkFreeQueue());
    EXPECT_EQ(user->userVo()->userZMenoy, 80);

    queues->sendOpenQueue({{"itemId", "1120050"}, {"itemCount", 2}});
    server->reply("11101", R"({"f": "1007"})");
    EXPECT_EQ(queues->queueVec().size(), 1u);
    root->get<ItemConusmerModel>()->CounsmerItemBackFun(ItemConsumeType::newQueue,
                                                        readJson(R"({"queueId": 1, "queuevalidTime": 60})"));
    EXPECT_EQ(queues->getQueueById(1)->openTime(), 60) << "a hosting page has paid";
}

}   // namespace zenka
