/*
 * Checks the recruiting pools, from the countdown to the next free call up to what a call brings.
 * The fixture fills the table and answers the model's first request, so each test starts with
 * three known pools. One test sets the time of the pools directly; the others send a call and book
 * the reply into gold, bag and heroes. A call changes nothing until its reply has come and is not
 * a refusal.
 */
#include "game/recruit/pubmodel.h"
#include "game/tables/shops.h"
#include "tests/game/player/account.h"

namespace zenka {
namespace {

class Pools : public Account {
protected:
    Pools() {
        add([this] {
            // The table has to be there before init, because the pools take their limit, price and
            // waiting time from it.
            store->pubRecruitInfo = rows<RecruitVo>(
                "recruit_id,max_amass_count,money,omoney,cd_time\n1,2,3000,0,600\n2,1,0,80,900\n3,1,0,280,900\n");
        });
        root->map<PubModel>();
        model = root->get<PubModel>();
        model->init();
        // The first number is the free calls left and the last the seconds to the next one. Pool 3
        // has 0 seconds, so it gains its call at once.
        server->reply(RemoteList::PUB_VIEW_DATA, R"({"type1": "0,0,0,2", "type2": "1,0,0,5", "type3": "0,0,0,0"})");
    }
    PubModel* model;
};

TEST_F(Pools, AFreeCallComesWithTimeUntilTheyAreFull) {
    PubVo &gold = *model->pool(1), &legend = *model->pool(3);
    EXPECT_EQ(legend.leftCountFree(), 1) << "its time was over when the server answered";
    EXPECT_EQ(legend.cdTime(), 900);
    // Only reaching 0 gives a call, and the time then starts again at 600.
    gold.setCdTime(1), gold.setCdTime(0);
    EXPECT_EQ(gold.leftCountFree(), 1);
    EXPECT_EQ(gold.cdTime(), 600);
    // The first 0 fills the pool to its limit of 2 and the second adds nothing.
    gold.setCdTime(0), gold.setCdTime(0);
    EXPECT_EQ(gold.leftCountFree(), 2) << "no more than it keeps";
    // Ten calls cost as much as nine: 9 * 3000 and 9 * 280.
    EXPECT_EQ(gold.costMoneyTen(), 27000);
    EXPECT_EQ(legend.costOmoneyTen(), 2520);
}

TEST_F(Pools, WhatACallBringsIsKeptAndARefusedOneChangesNothing) {
    const double gold = user->userVo()->userMenoy;
    model->callHero(*model->pool(1), PubModel::TEN);
    EXPECT_EQ(server->sent["type"], 3);
    server->reply(RemoteList::PUB_CALL_HERO_YX, R"({"f": 1003})");
    EXPECT_EQ(user->userVo()->userMenoy, gold);

    user->updateMenoy(30000, UserModel::SET);
    model->callHero(*model->pool(1), PubModel::TEN);
    // The two pieces of 1120001 are named twice, as package and as reward, but booked once: 3 + 2
    // = 5. The free calls are taken from type1 of the same reply.
    server->reply(RemoteList::PUB_CALL_HERO_YX, R"({"type1": "1,0,0,300", "needMoney": 27000, "addPackageList": [
        {"userPackageId": 33, "itemId": "1120001", "itemType": 4, "itemCount": 2}], "rewardVoList": [{"type": 2, "soulId": 1120001, "soulCount": 2}]})");
    EXPECT_EQ(user->userVo()->userMenoy, 3000);
    EXPECT_EQ(count("1120001"), 5);
    EXPECT_EQ(model->pool(1)->leftCountFree(), 1);
}

TEST_F(Pools, AHeroWhomTheTablesLackIsLeftOutAndTheOthersCome) {
    const std::size_t before = root->get<HeroModel>()->starArr().size();
    model->callHero(*model->pool(1), PubModel::ONE);
    server->reply(RemoteList::PUB_CALL_HERO_YX, R"({"type1": "0,0,0,300", "addHeroList": [
        {"heroId": 777, "userHeroId": 91}, {"heroId": 1102, "userHeroId": 92}]})");
    // Of the two heroes only 1102 is added; the unknown one before it does not stop the list.
    EXPECT_EQ(root->get<HeroModel>()->starArr().size(), before + 1);
}

TEST_F(Pools, AThingThatTheBagLacksIsKeptWithoutItsPlace) {
    model->callHero(*model->pool(1), PubModel::ONE);
    // Package id 0 names no place in the bag, and the things must be counted nevertheless.
    server->reply(RemoteList::PUB_CALL_HERO_YX, R"({"type1": "0,0,0,300", "addPackageList": [
        {"userPackageId": 0, "itemId": "1120002", "itemType": 4, "itemCount": 2}]})");
    EXPECT_EQ(count("1120002"), 2);
}

}   // namespace
}   // namespace zenka
