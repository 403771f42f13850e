// The pond, the mines and the mice: what the client's models believe is what the server has written down.
#include "game/fishing/fishingmodel.h"
#include "game/town/buildmodel.h"
#include "game/town/buildqueuemodel.h"
#include "game/town/killmousemodel.h"
#include "game/town/minemodel.h"
#include "tests/server/playing.h"

namespace zenka {

namespace {

class Corners : public Playing {
protected:
    Corners() {
        root->map<BuildModel>(), root->map<BuildQueueModel>();
        root->map<FishingModel>(), root->map<MineModel>(), root->map<KillMouseModel>();
        const auto mine = make<BuildVo>();
        mine->buildType = mine->userBuildingId = BuildVo::DWARF_MINE;
        mine->buildLevel = 1;
        root->get<BuildModel>()->addBuildVo(mine);
    }
    void pass(double seconds) { local->setTime(now += seconds); }

    double now = HandTimes::START + 100 * 24 * 3600;
};

}   // namespace

TEST_F(Corners, ADayAtThePondIsBookedAlikeOnBothSides) {
    pass(0);
    local->player([](Player& player) { player.info().set("vipName", "VIP4"); });
    user->updateVip(4);
    FishingModel* const pond = root->get<FishingModel>();
    ear->hear(root->everywhere, FishDataEvent::SEVERERRO, "not caught");
    pond->getDataFromSever();
    EXPECT_EQ(answered(), "");
    const int casts = pond->vo()->count();
    EXPECT_EQ(casts, pond->vo()->countMax);
    for (int grade = 1; grade <= 3; ++grade) pond->sendGetFish(grade);
    EXPECT_EQ(answered(), "");
    EXPECT_EQ(pond->vo()->count(), casts - 3);
    const auto small = [&] {
        int all = 0;
        for (const int id : {1, 2, 3, 10}) all += pond->getFishVoBy(id)->count();
        return all;
    };
    const int before = small();
    pond->goldFishing();
    EXPECT_EQ(answered(), "");
    EXPECT_EQ(pond->vo()->count(), 0);
    EXPECT_EQ(small(), before) << "golden bait is for good fish";

    const auto caught = [&] {
        int all = 0;
        for (const auto& fish : pond->fishVect()) all += fish->count();
        return all;
    };
    EXPECT_GT(caught(), 10);
    for (const auto& fish : pond->fishVect())
        if (fish->count() > 0 && fish->id != 9) {
            pond->sendUseFish(fish->id);
            break;
        }
    pond->sendOneKeyGain();
    answered();
    expectSameBalance();
    local->player([&](Player& player) {
        const Value left = player.part("fishing")["fish"];
        for (const auto& fish : pond->fishVect())
            EXPECT_EQ(left[std::to_string(fish->id)].asInt(), fish->count()) << fish->id;
    });
}

TEST_F(Corners, AMineIsOpenedDugAndEmptied) {
    pass(0);
    MineModel* const mines = root->get<MineModel>();
    mines->getDataFromServer();
    answered();
    ASSERT_EQ(mines->mineVec.size(), 3u);
    EXPECT_EQ(mines->getMineVo(1)->style(), OneMineVo::BEGINS);
    EXPECT_EQ(mines->getMineVo(2)->style(), OneMineVo::LOCKED);
    EXPECT_EQ(mines->getMineVo(3)->powerBase(), 50u) << "twice what the first one yields";

    mines->sendOpenMine(2);
    answered();
    EXPECT_EQ(mines->getMineVo(2)->style(), OneMineVo::BEGINS);
    mines->sendStartWork({{"mineId", 2}, {"selectHours", 4}});
    mines->sendGetItem(2);
    EXPECT_EQ(answered(), "refused") << "there is nothing yet";
    pass(4 * 3600);
    mines->sendGetItem(2);
    answered();
    EXPECT_GT(bag->getBagItemCountByItemId(MineModel::ITEM), 0u);
    expectSameBalance();
}

TEST_F(Corners, MiceAreHitForFortySeconds) {
    pass(0);
    KillMouseModel* const mice = root->get<KillMouseModel>();
    ear->hear(root->everywhere, KillMouseEvent::ERROR_SERVER, "no game");
    mice->ReqStart();
    EXPECT_EQ(answered(), "no game") << "nobody has looked how many are left";
    mice->ReqOpen();
    answered();
    mice->ReqStart();
    answered();
    EXPECT_EQ(mice->SurplusNum, 0);
    pass(40);
    mice->setHitCount(35);
    mice->ReqEnd();
    answered();
    const int hammers = static_cast<int>(bag->getBagItemCountByItemId(KillMouseType::KILL_MOUSE_ID));
    local->player([=](Player& player) { player.take(KillMouseType::KILL_MOUSE_ID, hammers); });
    bag->updateItemCountById(KillMouseType::KILL_MOUSE_ID, -hammers);
    mice->ReqBuy();
    answered();
    EXPECT_EQ(mice->SurplusNum, 1);
    mice->ReqStart();
    answered();
    EXPECT_EQ(mice->HitCount(), 0) << "the last game's hits are over";
    pass(24 * 3600);
    mice->setHitCount(5);
    mice->ReqEnd();
    EXPECT_EQ(answered(), "") << "midnight has come before the end";
    expectSameBalance();
}

}   // namespace zenka
