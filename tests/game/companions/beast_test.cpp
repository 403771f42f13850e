// The player's beast: what it gives the line-up, and what brings it on.
#include "game/common/itemconsumeevent.h"
#include "game/companions/beastevent.h"
#include "game/companions/beastmodel.h"
#include "game/spending/itemconusmermodel.h"
#include "game/tables/town.h"
#include "game/town/buildmodel.h"
#include "game/town/buildqueuemodel.h"
#include "tests/game/player/account.h"

namespace zenka {
namespace {

class Beast : public Account {
protected:
    class Payer : public Object {   // agrees to everything
    public:
        explicit Payer(Object* everywhere) { listen(everywhere, ItemConsumeEvent::ITEMCONSUME_EVENT, &Payer::pay); }
        void pay(ItemConusemrVO& request) { request.backFun(request.payparam); }
    };

    Beast() {
        add([&] {
            fill(store->petInfoDic, &BeastInfo::beast_id,
                 "beast_id,satr_need_exp,stage_need_money,strength\n1,100,0,3\n2,120,30000,4\n3,130,0,6\n");
            store->petPropInfoDic = rows<BeastPropInfo>("beastId,type,value\n1,7,20\n2,7,5\n2,1,3\n3,7,100\n");
            fill(store->petSkinInfoDic, &BeastSkinInfo::id, "id,beast_name\n1,stone\n2,gold\n");
            store->buildingInfo.at(7) = {};
            for (const auto& row : rows<BuildingInfo>("building_type,building_level,ps\n7,1,\"{\"\"7\"\":4}\"\n"))
                store->buildingInfo.at(7).put(1, row);
            fill(store->materialStaticInfoDic, &MaterialStaticInfo::item_id,
                 "item_id,item_type,z_price\n1120053,7,20\n");
        });
        root->map<ItemConusmerModel>();
        root->map<BuildModel>();
        root->map<BuildQueueModel>();
        root->map<BeastModel>();
        model = root->get<BeastModel>();
        user->updateMenoy(40000, UserModel::SET);
    }
    void build() {
        const auto hall = make<BuildVo>();
        hall->buildType = BuildVo::BEAST_HALL, hall->buildLevel = 1, hall->userBuildingId = 71;
        root->get<BuildModel>()->addBuildVo(hall);
    }

    BeastModel* model;
};

TEST_F(Beast, TheLineUpGetsItsStateAndAllSecondAttributesOnTheWay) {
    const HeroVo *const inLine = heroes->getMainHeroVo(), *const reserve = heroes->getHeroByUserHeroId(21);
    const int strength = inLine->strength(), life = inLine->shengming(), other = reserve->strength();
    model->petID = 2;
    EXPECT_EQ(inLine->strength(), strength + 4);
    EXPECT_GE(inLine->shengming(), life + 25);
    EXPECT_EQ(model->getPetSecondAttribute(7), 25);
    EXPECT_EQ(reserve->strength(), other);
}

TEST_F(Beast, TrainingAndStagesCostWhatTheStateBeforeSays) {
    model->sendTrain(BeastModel::GOLD);
    model->getInitData();
    EXPECT_FALSE(server->sent.has()) << "there is no hall yet";
    build();
    model->getInitData();
    server->reply(RemoteList::INIT_PET,
                  R"({"beastId": 1, "skinId": 1, "skinList": [1], "trainGTimes": 2, "curExp": 90})");
    ASSERT_EQ(model->skinVoVector().size(), 2u);
    EXPECT_TRUE(model->skinVoVector()[0]->isUsing && model->skinVoVector()[1]->isLock);
    EXPECT_EQ(model->getMaxTrainByType(1), 4);
    EXPECT_TRUE(model->isEnoughMoney());

    model->sendTrain(BeastModel::GOLD);
    EXPECT_EQ(server->sent["userBuildingId"], 71);
    server->reply(RemoteList::PET_TRAIN, R"({"beastId": 2, "leftExp": 120, "trainTimes": 3, "isCrit": 1})");
    EXPECT_EQ(user->userVo()->userMenoy, 30000);
    EXPECT_TRUE(model->cachedObj().isBaoji);
    EXPECT_FALSE(model->isEnoughMoney()) << "a stage wants more than its price";

    model->sendUpgrade();
    server->reply(RemoteList::UPGRADE, R"({"beastId": 3, "leftExp": 0, "skinId": 1, "skinList": [1, 2]})");
    EXPECT_EQ(user->userVo()->userMenoy, 0);

    const auto payer = make<Payer>(root->everywhere.get());
    bag->autoInsert(readJson(R"([{"userPackageId": 80, "itemId": "1120053", "itemType": 7, "itemCount": 2}])"));
    model->sendTrain(BeastModel::ADVANCED);
    server->reply(
        RemoteList::PET_TRAIN,
        R"({"beastId": 3, "leftExp": 60, "trainTimes": 1, "payItems": [{"itemId": "1120053", "itemCount": 1}]})");
    EXPECT_EQ(count("1120053"), 1);
    EXPECT_EQ(model->cachedObj().zenkaTrainTimes, 1);
    model->resetTrainTimes();
    EXPECT_EQ(model->cachedObj().moneyTrainTimes, 0);
}

}   // namespace
}   // namespace zenka
