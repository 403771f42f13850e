#include "game/fishing/fishingmodel.h"
#include "game/friends/bankmodel.h"
#include "game/friends/friendbankmodel.h"
#include "game/friends/friendhomemodel.h"
#include "game/masters/mastermodel.h"
#include "game/spending/itemconusmermodel.h"
#include "game/tables/town.h"
#include "game/town/buildmodel.h"
#include "game/town/buildqueuemodel.h"
#include "tests/game/player/account.h"

namespace zenka {
namespace {

class Friends : public Account {
protected:
    Friends() {
        root->map<FriendModel>();
        root->map<FriendhomeModel>();
        root->map<BankModel>();
        root->map<FriendBankModel>();
        root->map<MasterModel>();
        root->map<BuildModel>();
        root->map<BuildQueueModel>();
        root->map<FishingModel>();
        root->map<ItemConusmerModel>();
        model = root->get<FriendModel>();
        model->freshFriendInfo();
        server->reply(RemoteList::USER_FRIEND, R"({"psIdList": [-2], "friendList": [
            {"friendId": -1, "friendName": "老铁", "friendLevel": 30, "huntInfo": 50, "feed": 1},
            {"friendId": -2, "friendName": "红绡", "friendLevel": 28, "huntInfo": 3, "feed": 0, "employerId": 5}]})");
    }
    void TearDown() override {
        ear = nullptr;
        Account::TearDown();
    }
    std::string names() const {
        std::string all;
        for (const auto& each : model->friendVect()) all += each->friendName + " ";
        return all;
    }
    template <class... P> void hear(const EventName<P...>& event, const char* as) {
        ear->hear(root->everywhere, event, as);
    }
    std::string heard() { return std::exchange(ear->heard, {}); }

    Ref<Ear> ear = make<Ear>();
    FriendModel* model;
};

TEST_F(Friends, NewOnesComeFirstAndLeaveTheSuggestions) {
    hear(FriendEvent::ADD_FRIEND_SUCCESS, "added");
    hear(FriendEvent::ERROR_SERVER, "refused");
    EXPECT_TRUE(model->getFriendVo("-2")->hasSendPhy);
    EXPECT_FALSE(model->getFriendVo("-2")->canBeEmploy);

    model->suggestFriend();
    server->reply(RemoteList::FRIEND_SUGGEST_FRIEND, R"({"tuiList": [{"userId": "-3"}, {"userId": "-5"}]})");
    model->addFriend(FriendModel::SUGGESTED, "", 0, "-3");
    EXPECT_EQ(server->sent["friendIds"], "-3");
    EXPECT_FALSE(server->sent["friendName"].has());
    server->reply(RemoteList::FRIEND_ADD_FRIEND, R"({"userFriendList": [
        {"friendId": -3, "friendName": "甲"}, {"friendId": -4, "friendName": "乙"}]})");
    EXPECT_EQ(names(), "乙 甲 老铁 红绡 ");
    ASSERT_EQ(model->suggestFriendList().size(), 1u);
    EXPECT_EQ(model->suggestFriendList()[0]->userId, "-5");

    model->addFriend(FriendModel::BY_NAME, "没这个人");
    server->reply(RemoteList::FRIEND_ADD_FRIEND, R"({"f": 1020})");
    model->deleteFriend(model->getFriendVo("-1"));
    server->reply(RemoteList::FRIEND_DELETE_FRIEND, R"({"friendId": -1})");
    EXPECT_EQ(names(), "乙 甲 红绡 ");
    EXPECT_EQ(heard(), "added refused");
}

TEST_F(Friends, WhatIsGivenIsCountedAndWhatAFedCatBringsIsBooked) {
    hear(FriendEvent::GIVE_PHYTHONG_SUCCESS, "given");
    hear(FriendEvent::FEED_CAT_ERROR, "not-fed");
    model->sendPhythong("-1");
    server->reply(RemoteList::FRIEND_SEND_PHYTHONG, "{}");
    EXPECT_TRUE(model->getFriendVo("-1")->hasSendPhy);
    EXPECT_EQ(model->getSendPhyLastTime(), 8);

    const double gold = user->userVo()->userMenoy;
    const int fame = user->userVo()->userFame;
    model->feedPet("-1");
    server->reply(RemoteList::SYS_FEED_PET, R"({"f": 1056})");
    EXPECT_TRUE(model->getFriendVo("-1")->wei());
    model->feedPet("-1");
    server->reply(RemoteList::SYS_FEED_PET, R"({"reward": 100, "reputation": 2})");
    EXPECT_FALSE(model->getFriendVo("-1")->wei());
    EXPECT_EQ(user->userVo()->userMenoy, gold + 100);
    EXPECT_EQ(user->userVo()->userFame, fame + 2);
    EXPECT_EQ(heard(), "given not-fed");
}

TEST_F(Friends, AFreeFlowerIsSentAtOnceAndTheServerSaysWhetherAnotherMayFollow) {
    model->giveFlower(model->getFriendVo("-1"), {.id = 1, .consumeType = FlowerVo::FREE});
    EXPECT_EQ(server->sent["type"], 1);
    server->reply(RemoteList::FRIEND_GIVE_FLOWER, R"({"userAddPrestige": 10, "friendGetNum": 3})");
    EXPECT_EQ(model->getFriendVo("-1")->flowerValue, 3);
    EXPECT_FALSE(model->canGiveFlower());
}

TEST_F(Friends, AHomeThatCannotBeVisitedChangesNothing) {
    auto* const home = root->get<FriendhomeModel>();
    hear(FriendHomeDateEvent::FRIEND_HOME_DATA_UPDATE, "home");
    hear(FriendEvent::GOTO_LOST, "lost");
    home->viewFriendHome("-1");
    server->reply(RemoteList::FRIEND_HOME_VIEW, R"({"userFriendInf": {"feed": 1, "working": 1, "help": 2},
        "buildingList": [{"type": 3, "level": 7}]})");
    const FriendVo& who = *model->getFriendVo("-1");
    EXPECT_TRUE(who.working && who.wei() && !who.zhu);
    EXPECT_EQ(who.buildInfo["3"]["level"], 7);
    home->viewFriendHome("-1");
    server->reply(RemoteList::FRIEND_HOME_VIEW, R"({"f": 1014})");
    EXPECT_TRUE(who.working);
    EXPECT_EQ(heard(), "home lost");
}

TEST_F(Friends, TheMoneyHouseCountsDownAndGivesCollectionsBack) {
    auto* const bank = root->get<BankModel>();
    const UserBankVo& house = *bank->userBankVo();
    hear(BankDataEvent::BANKDATAISUPDATE, "shown");
    bank->getDataFromServer();
    server->reply(RemoteList::SYS_BANK,
                  R"({"cdTime0": 3, "leftTimes0": 1, "maxTimes0": 5, "leftTimes1": 1, "maxTimes1": 3,
        "rcCdTime0": 3600, "rcLeftTime0": 8, "rcLeftTimes0": 4, "effectItemId": "0"})");
    EXPECT_EQ(house.gainCDTime(), 5) << "the server's clock may be a little behind";
    EXPECT_EQ(house.forceGainCost(), 15);
    bank->getDataFromServer(true);   // too soon for another question
    EXPECT_EQ(heard(), "shown shown");
    wait(5.1);
    EXPECT_EQ(house.gainCDTime(), 0);
    EXPECT_EQ(heard(), "shown");
    wait(3);
    EXPECT_EQ(house.gainNum, 2);
    EXPECT_EQ(house.curGainNumAddTime, 3600);

    const double gold = user->userVo()->userMenoy;
    hear(BankDataEvent::GAIN_SUCCESS, "gained");
    bank->actGainCommand(BankModel::NORMAL);
    server->reply(RemoteList::SYS_ACTGAIN, R"({"f": 1005})");
    bank->actGainCommand(BankModel::NORMAL);
    server->reply(RemoteList::SYS_ACTGAIN, R"({"imposeMoney": 500})");
    EXPECT_EQ(user->userVo()->userMenoy, gold + 500);
    EXPECT_EQ(house.gainNum, 1);
    EXPECT_EQ(heard(), "shown gained");
}

TEST_F(Friends, TheBagOfWhomOneWorksForFillsOnceWhenTheWorkIsDone) {
    auto* const bank = root->get<FriendBankModel>();
    constexpr const char* AT_WORK = R"({"freindList": [{"id": 7, "remainderTime": 2}], "leftWorkTimes": 2})";
    bank->getFriendBankData(-2);
    server->reply(RemoteList::SYS_BANK_VIEW_FRIEND, R"({"leftWorkTimes": 3})");
    bank->workForFriend();
    server->reply(RemoteList::SYS_BANK_WORK, "{}");
    server->reply(RemoteList::SYS_BANK_VIEW_FRIEND, AT_WORK);
    FriendVo& boss = *model->getFriendVo("-2");
    EXPECT_TRUE(boss.working && !boss.qiandai);
    wait(3.1);
    EXPECT_TRUE(boss.qiandai);
    EXPECT_EQ(bank->workCDTime(), FriendBankModel::NONE);

    const double gold = user->userVo()->userMenoy;
    bank->getReward("3", "3");
    server->reply(RemoteList::SYS_BANK_REWARD, R"({"reward": 250})");
    EXPECT_EQ(user->userVo()->userMenoy, gold + 250);
    EXPECT_FALSE(boss.qiandai);
}

TEST_F(Friends, MastersAndDisciplesComePartAndGiveWhatTheServerSays) {
    auto* const masters = root->get<MasterModel>();
    hear(MasterEvent::GET_GIFT_SUCCESS, "gift");
    hear(MasterEvent::RELIEVE_RELATION_SUCCESS, "parted");
    masters->initData();
    server->reply(RemoteList::MASTER_VIEW, R"({"masterDiscipleList": [{"otherId": 1, "type": 1, "name": "a"},
        {"otherId": 2, "type": 2, "intimacy": 250}, {"otherId": 3, "type": 1}]})");
    ASSERT_EQ(masters->masterArr().size(), 2u);
    ASSERT_EQ(masters->discipleArr().size(), 1u);
    EXPECT_EQ(masters->discipleArr()[0]->intimacyLv(), 1);

    const double gold = user->userVo()->userMenoy;
    masters->getDiscipleGift(2);
    server->reply(RemoteList::MASTER_GET_DISCIPLE_GIFT,
                  R"({"money": 12345, "itembonus": [{"itemId": 1120001, "itemType": 4, "itemCount": 2}]})");
    EXPECT_EQ(user->userVo()->userMenoy, gold + 12345);
    EXPECT_EQ(count("1120001"), 5);

    masters->relieveRelation(1, 1);
    server->reply(RemoteList::MASTER_RELIEVE_RELATION, R"({"removeId": 1})");
    masters->relieveRelation(1, 9);
    server->reply(RemoteList::MASTER_RELIEVE_RELATION, R"({"removeId": 9})");   // he had gone already
    EXPECT_EQ(masters->masterArr().size(), 1u);
    EXPECT_EQ(heard(), "gift parted parted");
}

}   // namespace
}   // namespace zenka
