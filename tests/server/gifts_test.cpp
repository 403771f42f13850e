// What waits for the player each day, from the login to the bag.
#include "game/common/giftcenterevent.h"
#include "game/common/sevengiftevent.h"
#include "game/events/activitymodel.h"
#include "game/events/giftcentermodel.h"
#include "game/events/sevengiftmodel.h"
#include "tests/server/playing.h"

namespace zenka {
namespace {

TEST_F(Playing, BoxesAndPacksAreClaimedOnceAndBookedOnBothSides) {
    root->map<SevenGiftModel>();
    root->map<GiftCenterModel>();
    auto* const boxes = root->get<SevenGiftModel>();
    auto* const packs = root->get<GiftCenterModel>();
    ear->hear(root->everywhere, SevenGiftEvent::HAS_NO_GIFT, "no-box");
    ear->hear(root->everywhere, GiftCenterEvent::HAS_NO_GIFT, "no-pack");

    boxes->initData(login["sevenBoxStatus"]);
    EXPECT_EQ(boxes->sevenGiftList().size(), 7u);
    boxes->getSevenGift(1);
    EXPECT_EQ(answered(), "no-box");
    boxes->getSevenGift(1);
    EXPECT_EQ(answered(), "refused");

    packs->getInfo();
    EXPECT_EQ(answered(), "");
    const Ref<GiftPackVo> pack = packs->userGifts()->front();
    while (!packs->userGifts()->empty()) {
        packs->getGift(packs->userGifts()->front().get());
        answered();
    }
    packs->getGift(pack.get());
    EXPECT_EQ(answered(), "refused");
    expectSameBalance();
}

TEST_F(Playing, ANewVipGradeBringsItsPackOnTheSameDay) {
    constexpr int VIP = 2;
    for (const int grade : {1, 2, 3}) {   // nobody claims the second one
        local->player([=](Player& player) { player.info().set("vipName", "VIP" + std::to_string(grade)); });
        const Value waiting = call(RemoteList::GET_GIFT_INFO)["rewardList"];
        ASSERT_EQ(waiting.list().size(), 2u);
        EXPECT_EQ(waiting.list().back()["rewardId"], grade);
        const Value pack{{"rewardType", VIP}, {"rewardId", grade}};
        if (grade != 2) EXPECT_FALSE(call(RemoteList::GET_GIFT, pack)["f"].has());
    }
    const Value left = call(RemoteList::GET_GIFT_INFO)["rewardList"];
    EXPECT_EQ(left.list().size(), 1u) << "each comes once";
}

TEST_F(Playing, WhatADayBringsIsCountedByTheServer) {
    root->map<ActivityModel>();
    auto* const model = root->get<ActivityModel>();
    model->initUserActivityInfo(login["activityInfo"]);
    EXPECT_EQ(model->userPoint(), 10) << "for coming";
    EXPECT_EQ(model->count(), 0);
    EXPECT_EQ(call(RemoteList::ACTIVITY_GET_REWARD)["f"].asInt(), server::CONDITION_NOT_MET);

    local->player([](Player& player) { player.info().set("physicalStrength", 0); });
    for (int i = 0; i < 2; ++i) EXPECT_FALSE(call(RemoteList::USER_ADDPHYSICAL)["f"].has());   // counts once
    login = enter();
    model->initUserActivityInfo(login["activityInfo"]);
    EXPECT_EQ(model->userPoint(), 15);
}

}   // namespace
}   // namespace zenka
