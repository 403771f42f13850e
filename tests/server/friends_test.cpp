// Friends, from the window's model to the server and to the friend.
#include "game/fishing/fishingmodel.h"
#include "game/friends/bankmodel.h"
#include "game/friends/friendbankmodel.h"
#include "game/friends/friendhomemodel.h"
#include "game/masters/mastermodel.h"
#include "game/spending/itemconusmermodel.h"
#include "game/town/buildmodel.h"
#include "game/town/buildqueuemodel.h"
#include "server/refusal.h"
#include "tests/server/playing.h"

namespace zenka {
namespace {

class WithFriends : public Playing {
protected:
    WithFriends() {
        root->map<FriendModel>();
        root->map<FriendhomeModel>();
        root->map<BankModel>();
        root->map<FriendBankModel>();
        root->map<BuildModel>();
        root->map<BuildQueueModel>();
        root->map<ItemConusmerModel>();
        friends = root->get<FriendModel>();
        ear->hear(root->everywhere, FriendEvent::ERROR_SERVER, "no");
    }
    Value letters() { return call(RemoteList::MAIL_GET_DATA)["userMails"]; }

    FriendModel* friends;
};

TEST_F(WithFriends, ANeighbourAnswersAndGivesStaminaBack) {
    friends->addFriend(FriendModel::BY_NAME, "老铁");
    EXPECT_EQ(answered(), "");
    ASSERT_EQ(friends->countFriends(), 1);
    const std::string id = friends->friendVect()[0]->friendID;
    friends->addFriend(FriendModel::BY_NAME, "老铁");
    friends->addFriend(FriendModel::BY_NAME, "没这个人");
    friends->addFriend(FriendModel::BY_NAME, user->userVo()->userName);
    EXPECT_EQ(answered(), "no no no");

    friends->sendPhythong(id);
    friends->sendPhythong(id);
    EXPECT_EQ(answered(), "no") << "once a day";
    const Value box = letters();
    EXPECT_EQ(box.list().front()["senderName"], "老铁");
    EXPECT_EQ(box.list().front()["phystrength"], 5);

    friends->feedPet(id);
    friends->feedPet(id);
    answered();
    expectSameBalance();
    friends->deleteFriend(friends->getFriendVo(id));
    answered();
    friends->freshFriendInfo();
    answered();
    EXPECT_EQ(friends->countFriends(), 0);
}

TEST_F(WithFriends, TwoPlayersOfOneServerFindEachOther) {
    const Value first = login["UserInfo"];
    const Value second = enter("another")["UserInfo"];
    const Value added = call(RemoteList::FRIEND_ADD_FRIEND, {{"addWay", 1}, {"friendName", first["userNickName"]}});
    const Value rows = added["userFriendList"];
    ASSERT_EQ(rows.list().size(), 1u);
    EXPECT_EQ(rows.list()[0]["friendId"], first["userId"]);
    EXPECT_FALSE(call(RemoteList::FRIEND_SEND_PHYTHONG, {{"friendId", first["userId"]}})["f"].has());

    enter();
    const Value list = call(RemoteList::USER_FRIEND)["friendList"];
    ASSERT_EQ(list.list().size(), 1u);
    EXPECT_EQ(list.list()[0]["friendName"], second["userNickName"]);
    const Value box = letters();
    EXPECT_EQ(box.list().front()["phystrength"], 5);
    EXPECT_FALSE(call(RemoteList::FRIEND_DELETE_FRIEND, {{"friendId", second["userId"]}})["f"].has());
    enter("another");
    const Value left = call(RemoteList::USER_FRIEND)["friendList"];
    EXPECT_TRUE(left.list().empty());
}

// Nobody becomes a disciple without an offer, and both sides write it down.
TEST_F(WithFriends, AMasterIsTakenWhenHeHasOffered) {
    const Value pupil = login["UserInfo"]["userId"];
    const Value master = enter("another")["UserInfo"]["userId"];
    call(RemoteList::FRIEND_ADD_FRIEND, {{"friendName", login["UserInfo"]["userNickName"]}});
    enter();
    EXPECT_EQ(call(RemoteList::MASTER_TAKE_DISCIPLE_CONFIRM, {{"masterId", master}})["f"].asInt(), server::GONE);
    enter("another");
    EXPECT_FALSE(call(RemoteList::MASTER_TAKE_DISCIPLE, {{"discipleId", pupil}})["f"].has());
    EXPECT_EQ(call(RemoteList::MASTER_TAKE_DISCIPLE, {{"discipleId", pupil}})["f"].asInt(), server::DAY_LIMIT);
    enter();
    EXPECT_FALSE(call(RemoteList::MASTER_TAKE_DISCIPLE_CONFIRM, {{"masterId", master}})["f"].has());
    EXPECT_GT(call(RemoteList::MASTER_GET_MASTER_GIFT, {{"masterId", master}})["addExp"].asInt(), 0);
    enter("another");
    EXPECT_GT(call(RemoteList::MASTER_GET_DISCIPLE_GIFT, {{"discipleId", pupil}})["money"].asInt(), 0);
}

TEST_F(WithFriends, TheMoneyHousePaysAndSoDoesAFriendsOne) {
    auto* const bank = root->get<BankModel>();
    auto* const work = root->get<FriendBankModel>();
    bank->getDataFromServer();
    bank->actGainCommand(BankModel::NORMAL);
    answered(), answered();   // it looks at the house again
    EXPECT_EQ(bank->userBankVo()->gainNum, 4);
    EXPECT_GT(bank->userBankVo()->gainCDTime(), 0);
    bank->actZeroCommand(BankModel::INGOTS);
    bank->actGainCommand(BankModel::NORMAL);
    answered(), answered();   // it looks at the house again
    EXPECT_EQ(bank->userBankVo()->gainNum, 3);
    bank->actGainCommand(BankModel::FORCED);   // for a token of his own
    answered(), answered();
    EXPECT_EQ(bank->userBankVo()->gainNumExtra, 2);
    expectSameBalance();

    friends->addFriend(FriendModel::BY_NAME, "半桶");
    answered();
    const int boss = std::atoi(friends->friendVect()[0]->friendID.c_str());
    work->getFriendBankData(boss);
    answered();
    work->workForFriend();
    answered(), answered();
    EXPECT_TRUE(friends->friendVect()[0]->working);
    EXPECT_EQ(call(RemoteList::SYS_BANK_REWARD, {{"bossId", boss}})["f"].asInt(), server::TOO_EARLY);
    local->player([](Player& player) { player.part("bank")["work"].set("until", 0); });
    work->getReward("3", "3");
    answered();
    expectSameBalance();
}

// His client may not know yet that the friend has gone.
TEST_F(WithFriends, WhoHasFoundAFriendHasDoneSoThoughTheyPartAgain) {
    constexpr const char* FIND_ONE = "2031";
    local->player([](Player& player) { player.part("tasks").set("open", {{FIND_ONE, 0}}); });
    friends->addFriend(FriendModel::BY_NAME, "老铁");
    answered();
    friends->deleteFriend(friends->friendVect().at(0));
    answered();
    EXPECT_FALSE(call("task!finishTask", {{"taskId", FIND_ONE}})["f"].has());
}

// Whoever stands in a guild's list is added by his number, whatever he is called.
TEST_F(WithFriends, AGuildsMemberIsFoundByHisNumber) {
    const Value first = login["UserInfo"]["userId"];
    enter("another");
    const auto add = [&](const Value& id) {
        return call(RemoteList::FRIEND_ADD_FRIEND, {{"addWay", 1}, {"friendName", "老铁"}, {"friendId", id}});
    };
    const Value added = add(first)["userFriendList"];
    ASSERT_EQ(added.list().size(), 1u);
    EXPECT_EQ(added.list()[0]["friendId"], first);
    EXPECT_EQ(add(-10'007)["f"].asInt(), server::HIS_FRIENDS_FULL) << "the old guilds keep to themselves";
}

}   // namespace
}   // namespace zenka
