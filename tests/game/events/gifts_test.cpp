// Boxes and packs that wait for the player: the first seven days, the gift centre, the day's activity.
#include "game/common/activityevent.h"
#include "game/common/giftcenterevent.h"
#include "game/common/sevengiftevent.h"
#include "game/events/activitymodel.h"
#include "game/events/giftcentermodel.h"
#include "game/events/sevengiftmodel.h"
#include "tests/game/player/account.h"

namespace zenka {
namespace {

class Gifts : public Account {
protected:
    Gifts() {
        root->map<SevenGiftModel>();
        root->map<GiftCenterModel>();
        root->map<ActivityModel>();
        ear->hear(root->everywhere, SevenGiftEvent::HAS_UNGET_GIFT, "box");
        ear->hear(root->everywhere, SevenGiftEvent::HAS_NO_GIFT, "no-box");
        ear->hear(root->everywhere, SevenGiftEvent::GET_SEVEN_GIFT_SUCCESS, "opened");
        ear->hear(root->everywhere, GiftCenterEvent::HAS_UNGET_GIFT, "pack");
        ear->hear(root->everywhere, GiftCenterEvent::HAS_NO_GIFT, "no-pack");
        ear->hear(root->everywhere, GiftCenterEvent::GET_GIFT_SUCCESS, "got");
        ear->hear(root->everywhere, UserMEvent::ERROR_SERVER, "refused");
    }
    void TearDown() override {
        ear = nullptr;
        Account::TearDown();
    }
    std::string heard() { return std::exchange(ear->heard, {}); }

    Ref<Ear> ear = make<Ear>();
};

TEST_F(Gifts, ABoxOfTheFirstSevenDaysWaitsUntilItIsClaimed) {
    auto* const model = root->get<SevenGiftModel>();
    model->checkHasGift();
    EXPECT_EQ(heard(), "") << "nothing is known before the login";

    model->initData(readJson(R"({"maxBoxId": 3, "hasBoxIds": "1,2", "boxList": [
        {"boxId": 1, "giveAssets": "0", "assetsNum": "0", "giveItemId": "0", "itemNum": "0"},
        {"boxId": 2, "giveAssets": "0", "assetsNum": "0", "giveItemId": "0", "itemNum": "0"},
        {"boxId": 3, "giveAssets": "1,11", "assetsNum": "500,20", "giveItemId": "1120001", "itemNum": "4", "giveHeroId": 1101},
        {"boxId": 4, "giveAssets": "1", "assetsNum": "5", "giveItemId": "0", "itemNum": "0"}]})"));
    EXPECT_EQ(heard(), "box");
    ASSERT_EQ(model->canHasGiftList()->size(), 1u);

    std::string gifts;
    for (const auto& gift : model->canHasGiftList()->front().gifts)
        gifts += std::to_string(gift->itemType) + ":" + gift->itemId + "x" + numberText(gift->itemCount) + " ";
    EXPECT_EQ(gifts, "1:0x500 11:0x20 0:1120001x4 9:1101x1 ");
    EXPECT_TRUE(model->sevenGiftList()[0].gifts.empty());

    model->getSevenGift(3);
    EXPECT_EQ(server->sent["boxId"], 3);
    server->reply(RemoteList::GET_SEVEN_GIFT, R"({"f": 1011})");
    EXPECT_EQ(heard(), "refused");
    EXPECT_EQ(model->canHasGiftList()->size(), 1u) << "the player may try again";

    model->getSevenGift(3);
    server->reply(RemoteList::GET_SEVEN_GIFT, R"({"money": 500, "omoney": 20})");
    EXPECT_EQ(heard(), "no-box opened");
    EXPECT_EQ(user->userVo()->userZMenoy, 20);
    EXPECT_EQ(model->hasBoxIds(), (std::vector{1, 2, 3}));
}

TEST_F(Gifts, AClaimedPackLeavesTheGiftCentreAndOnlyThatOne) {
    auto* const model = root->get<GiftCenterModel>();
    model->getInfo();
    server->reply(RemoteList::GET_GIFT_INFO, R"({"arenaReward": {"money": 5000}, "rewardList": [
        {"rewardType": 4, "rewardId": 2, "rewardItem": "1120001", "rewardItemNum": "2", "rewardAssets": "0", "rewardAssetsNum": "0"},
        {"rewardType": 4, "rewardId": 5, "rewardItem": "0", "rewardItemNum": "0", "rewardAssets": "1", "rewardAssetsNum": "10"}]})");
    EXPECT_EQ(heard(), "pack");
    const auto waiting = [&] {
        std::string packs;
        for (const auto& pack : *model->userGifts()) packs += pack->packName() + std::to_string(pack->packLv) + " ";
        return packs;
    };
    EXPECT_EQ(waiting(), "晨曦跃每日礼包2 晨曦跃每日礼包5 竞技场排名礼包0 ");
    EXPECT_EQ(model->userGifts()->back()->gifts().front()->itemCount, 5000);

    model->getGift(model->userGifts()->at(1).get());
    EXPECT_EQ(server->sent["rewardId"], 5);
    server->reply(RemoteList::GET_GIFT, R"({"money": 10})");
    EXPECT_EQ(heard(), "pack got");
    EXPECT_EQ(waiting(), "晨曦跃每日礼包2 竞技场排名礼包0 ");

    model->gone(GiftCenterModel::ARENA);
    model->gone(4, 2);
    EXPECT_EQ(heard(), "pack no-pack");
}

TEST_F(Gifts, WhatADayBringsCountsTowardItsBoxes) {
    add([&] {
        store->activityInfoArr = rows<ActivityVo>("id,activity_id,activity_name,activity_num,activity_value\n"
                                                  "1,1,A,3,5\n2,2,B,1,10\n3,3,C,2,10\n4,4,D,2,1\n5,3,E,5,1\n");
        store->activityRewardInfoArr = rows<ActivityRewardVo>("reward_id,need_activity_value\n1,10\n2,40\n3,41\n");
    });
    auto* const model = root->get<ActivityModel>();
    const auto list = [&] {
        std::string names;
        for (const auto& each : model->userActivityData())
            names += each->activity_name + std::to_string(each->progress);
        return names;
    };
    model->initUserActivityInfo(
        readJson(R"({"allActivityIdCount": {"2": 1, "4": 7}, "userActivityValue": 17, "hasRewardId": 1})"));
    EXPECT_EQ(list(), "A0C0E0D7B1") << "what is done comes last, in reverse order";
    EXPECT_EQ(model->count(), 0);

    model->addUserActivityById(3, 9);
    EXPECT_EQ(list(), "A0D7B1E5C2") << "both rows count, and only what they still take";
    EXPECT_EQ(model->userPoint(), 17 + 20 + 5);
    EXPECT_EQ(model->count(), 2);

    model->getReward();
    server->reply(RemoteList::ACTIVITY_GET_REWARD, R"({"money": 100, "zkMoney": 0, "coupons": 3, "hasRewardId": 2,
        "itembonus": [{"userPackageId": 33, "itemId": "1120001", "itemType": 4, "itemCount": 2}]})");
    EXPECT_EQ(model->count(), 1);
    EXPECT_EQ(user->userVo()->userScore, 3);
    EXPECT_EQ(count("1120001"), 5);

    model->resetUserActivityData();
    EXPECT_EQ(list(), "A0B0C0D0E0") << "yesterday has left nothing in the tables";
    EXPECT_EQ(model->userPoint(), 0);
}

}   // namespace
}   // namespace zenka
