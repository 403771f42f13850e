// What makes heroes grow: medals, the starlight pool and the academy.
#include "game/common/itemconsumeevent.h"
#include "game/heroes/formationevents.h"
#include "game/heroes/medalmodel.h"
#include "game/heroes/starlightmodel.h"
#include "game/heroes/starmodel.h"
#include "game/spending/itemconusmermodel.h"
#include "game/tables/town.h"
#include "game/town/buildmodel.h"
#include "game/town/buildqueuemodel.h"
#include "tests/game/player/account.h"

namespace zenka {

class Growth : public Account {
protected:
    Growth() {
        add([&] {
            store->medalStaticDic = rows<MedalStaticVo>(
                "type,stage,level,item_id,item_count,init_value,decrease_value,max_count\n"
                "1,1,1,\"1120001,1140001\",\"2,1\",10,2,3\n1,2,9,1120001,1,20,0,2\n2,1,1,1120001,1,5,0,2\n");
            fill(store->trainHeroDic, &TrainHeroInfo::cell_id, "cell_id,gold\n1,5000\n2,9000\n");
            fill(store->materialStaticInfoDic, &MaterialStaticInfo::item_id,
                 "item_id,item_name,item_type,z_price\n1120056,stone,7,5\n1120007,tea,7,20\n1120050,badge,7,\n"
                 "1120006,incense,7,\n1120001,wood,4,\n");
            for (const int type : {5, 9}) {
                const auto row = make<BuildingInfo>();
                row->ps = R"({"9": 600})";
                store->buildingInfo.at(type).put(1, row);
            }
        });
        root->map<BuildModel>(), root->map<BuildQueueModel>(), root->map<ItemConusmerModel>();
        root->map<MedalModel>(), root->map<StarlightModel>(), root->map<StarModel>();
        for (const int type : {5, 9}) {
            const auto building = make<BuildVo>();
            building->userBuildingId = 100 + type, building->buildType = type, building->buildLevel = 1;
            root->get<BuildModel>()->addBuildVo(building);
        }
    }
    HeroVo* lead = heroes->getMainHeroVo();
};

TEST_F(Growth, EachMedalOfAStageIsWorthLessThanTheOneBefore) {
    MedalModel* const medals = root->get<MedalModel>();
    const struct {
        std::array<int, 6> lit;
        int bonus;
    } cases[] = {{{0, 0}, 0},
                 {{3, 0}, 10 + 8 + 6},
                 {{2, 1}, 10 + 8 + 20},
                 {{99, -1, 7}, 24}};   // the last one is not in the tables
    for (const auto& [lit, bonus] : cases) {
        lead->heroMedalStaticArr[0] = lit;
        EXPECT_EQ(medals->getMedalTypeValue(1, lead->heroMedalStaticArr), bonus);
    }
}

TEST_F(Growth, AMedalIsLitAndPaidForWhenTheServerAgrees) {
    MedalModel* const medals = root->get<MedalModel>();
    lead->heroMedalStaticArr = {};
    const int before = lead->strength();
    medals->getOpenMedal(lead, medals->stages(1)[0]);
    expectRefusal(RemoteList::MEDAL_OPEN);
    EXPECT_EQ(lead->getAllMedalNum(), 0);
    EXPECT_EQ(count("1120001"), 3);

    medals->getOpenMedal(lead, medals->stages(1)[0]);
    EXPECT_EQ(server->sent["userHeroId"], 11);
    server->sent = {};
    medals->getOpenMedal(lead, medals->stages(1)[0]);
    EXPECT_FALSE(server->sent.has()) << "one at a time";
    server->reply(RemoteList::MEDAL_OPEN, R"({"type": 1, "stage": 1, "userHeroId": 11})");
    EXPECT_EQ(lead->strength(), before + 10);
    EXPECT_EQ(count("1120001"), 1);
    EXPECT_EQ(count("1140001"), 3);
}

TEST_F(Growth, TrainingAddsWhatTheServerHasDrawn) {
    StarlightModel* const pool = root->get<StarlightModel>();
    user->updateMenoy(1500, UserModel::SET);
    lead->addPoint = {1, 1, 1, 1, 1};
    pool->trainMoney(lead);
    EXPECT_EQ(server->sent["userBuildingId"], 109);
    expectRefusal(RemoteList::SYS_STARLIGHT_MONEY_TRAIN);
    EXPECT_EQ(lead->totalPoint(), 5);
    const auto ear = make<Ear>();
    ear->hear(root->everywhere, FormationHandlerEvent::HERO_POOL_HERO_UPDATE, "counted");
    pool->trainMoney(lead);
    server->reply(RemoteList::SYS_STARLIGHT_MONEY_TRAIN,
                  R"({"strength": 3, "agile": 0, "isCrit": 1, "needMoney": 1000})");
    EXPECT_EQ(lead->addPoint, (std::array{4, 1, 1, 1, 1}));
    EXPECT_EQ(ear->heard, "counted") << "for the tasks of the day, also when the pool has been closed";
    EXPECT_EQ(user->userVo()->userMenoy, 500);
}

// Whoever buys is asked by another feature; here he agrees at once.
class Agrees : public Object {
public:
    explicit Agrees(Object* everywhere) { listen(everywhere, ItemConsumeEvent::ITEMCONSUME_EVENT, &Agrees::pay); }
    int count = 0;

private:
    void pay(ItemConusemrVO& request) { count = request.itemCount, request.backFun(request.payparam); }
};

TEST_F(Growth, StonesArePaidForInIngots) {
    const auto agrees = make<Agrees>(root->everywhere.get());
    user->updateZMenoy(50, UserModel::SET);
    root->get<StarlightModel>()->trainAdvanve(lead, 2);
    EXPECT_EQ(agrees->count, 2);
    const int before = lead->addPoint[4];
    server->reply(RemoteList::SYS_STARLIGHT_ADVANCE_TRAIN, R"({"physique": 4, "payOmoney": 10})");
    EXPECT_EQ(lead->addPoint[4], before + 4);
    EXPECT_EQ(user->userVo()->userZMenoy, 40);
}

TEST_F(Growth, AnHourOfTrainingIsWorthMoreWithIncenseAndLessInLongOnes) {
    StarModel* const academy = root->get<StarModel>();
    EXPECT_EQ(academy->cellTotalCount(), 3);
    academy->getDataFromServer();
    server->reply(RemoteList::SYS_TRAIN_DATA, R"({"cellCount": 2, "trainList": [
        {"heroId": 1101, "leftTime": 10800, "type": 1, "hours": 4}, {"heroId": 1102, "leftTime": 2, "type": 0, "hours": 3}]})");
    EXPECT_EQ(academy->getHeroCurExp(1101)->expGet(), 612u);
    EXPECT_EQ(academy->getHeroCurExp(1102)->expGet(), 0u) << "no such training";

    academy->joinToTimeMgr();
    wait(1);
    EXPECT_EQ(academy->getHeroCurExp(1102)->timeLeft(), 1);
    wait(1);
    EXPECT_EQ(server->sent["heroId"], 1102) << "its time is up";
    server->reply(RemoteList::SYS_STAR_STOPTRAIN, R"({"exp": 7, "level": 3})");
    EXPECT_EQ(academy->getHeroCurExp(1102), nullptr);
    EXPECT_EQ(heroes->getHeroById(1102)->level, 3u);
}

TEST_F(Growth, APlaceInTheAcademyCostsWhatItsRowSays) {
    const auto agrees = make<Agrees>(root->everywhere.get());
    StarModel* const academy = root->get<StarModel>();
    user->updateMenoy(6000, UserModel::SET);
    academy->getDataFromServer();
    server->reply(RemoteList::SYS_TRAIN_DATA, R"({"cellCount": 1, "trainList": []})");
    academy->sendOpenCell();
    server->reply(RemoteList::STAR_TRAIN_OPENCELL, R"({"s": 0})");
    EXPECT_EQ(academy->cellCount(), 2);
    EXPECT_EQ(user->userVo()->userMenoy, 1000);

    academy->StartTrain(1101, 0, 2, 600);
    server->reply(RemoteList::SYS_STAR_TRAINHERO, R"({"s": 0})");
    EXPECT_EQ(user->userVo()->userMenoy, 400);
    EXPECT_EQ(academy->getHeroCurExp(1101)->timeLeft(), 7200);
    academy->ClearTime(1101);
    server->reply(RemoteList::SYS_STAR_CLEARTIME,
                  R"({"exp": 9, "level": 2, "payItems": [{"itemId": "1120007", "itemCount": 1}]})");
    EXPECT_EQ(academy->getHeroCurExp(1101), nullptr);
    EXPECT_EQ(heroes->getHeroById(1101)->exp, 9u);
}

}   // namespace zenka
