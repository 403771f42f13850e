// A cast at the pond, second by second, and the ball that decides how good the catch is.
#include "game/fishing/fishingmodel.h"
#include "game/fishing/movebar.h"
#include "game/spending/itemconusmermodel.h"
#include "tests/game/player/account.h"

namespace zenka {
namespace {

class Fishing : public Account {
protected:
    Fishing() {
        add([&] { fill(store->vipInfoDic, &VipInfo::id, "id,levelopen,vip0,vip1\n24,30,0,1\n25,0,0,5\n"); });
        root->map<ItemConusmerModel>();
        root->map<FishingModel>();
        model = root->get<FishingModel>();
        model->getDataFromSever();
        server->reply("11011", R"({"count": 30, "allFish": {"4": 2}})");
    }
    void TearDown() override {
        ear = nullptr;
        Account::TearDown();
    }
    int held(int fish) const { return model->getFishVoBy(fish)->count(); }
    int style() const { return model->vo()->style(); }

    FishingModel* model;
    Ref<Ear> ear = make<Ear>();
};

}   // namespace

TEST_F(Fishing, ABiteComesAndGoes) {
    EXPECT_EQ(model->vo()->count(), 20) << "no more than a day has";
    EXPECT_EQ(held(4), 2);
    for (int cast = 0; cast < 20; ++cast) {
        model->setStyleTo2();
        wait(2);
        EXPECT_EQ(style(), FishingVo::WAITS) << "three seconds at least";
        int seconds = 2;
        for (; style() == FishingVo::WAITS; ++seconds) wait(1);
        EXPECT_LE(seconds, 7);
        EXPECT_EQ(model->vo()->time2(), 9);
        wait(8);
        EXPECT_EQ(style(), FishingVo::BITES);
        wait(1);
        EXPECT_EQ(style(), FishingVo::READY) << "it has got away";
    }
}

TEST_F(Fishing, ALateAnswerLeavesTheNextCastAlone) {
    ear->hear(root->everywhere, FishDataEvent::FISHINGSUCCED, "caught");
    model->setStyleTo2();
    while (style() != FishingVo::BITES) wait(1);
    model->sendGetFish(3);
    wait(9);
    model->setStyleTo2();
    server->reply("11012", R"({"fishId": 7, "count": 19})");
    EXPECT_EQ(style(), FishingVo::WAITS);
    EXPECT_EQ(held(7), 1);
    EXPECT_EQ(ear->heard, "caught");

    model->sendGetFish(1);
    server->reply("11012", R"({"f": 1012})");
    EXPECT_EQ(model->vo()->count(), 19);
}

TEST_F(Fishing, AllCastsAtOnceAndAllFishForTheirRewards) {
    static constexpr EventName<Value> ALL{"oneKeyFishingSucced"};
    ear->hear(root->everywhere, ALL, "all");
    EXPECT_FALSE(model->vo()->canOneKeyFishing);
    user->updateVip(1);
    server->reply("11011", R"({"count": 25})");
    EXPECT_EQ(model->vo()->count(), 25) << "he has more today, too";
    EXPECT_TRUE(model->vo()->canOneKeyFishing);
    model->sendOneKeyFishing();
    server->reply("110120", R"({"fishIds": [3, 0, 3, 7], "count": 0})");
    EXPECT_EQ(held(3), 2);
    EXPECT_EQ(held(7), 1);
    EXPECT_EQ(ear->heard, "all");

    model->sendUseFish(4);
    server->reply("11014", R"({"type": 1, "rewardCount": 40, "fishCount": 1})");
    EXPECT_EQ(held(4), 1);
    EXPECT_EQ(user->userVo()->userMenoy, 40);
    model->sendOneKeyGain();
    server->reply("11013", R"({"reward": {"1": 500, "2": 3, "5": 20, "11": 1}, "allFish": {"4": 1}})");
    EXPECT_EQ(user->userVo()->userMenoy, 540);
    EXPECT_EQ(user->userVo()->userScore, 3);
    EXPECT_EQ(user->userVo()->userFame, 20);
    EXPECT_EQ(user->userVo()->userZMenoy, 1);
    EXPECT_EQ(held(3), 0);
    EXPECT_EQ(held(4), 1) << "this one stays";
}

TEST_F(Fishing, TheRodThatFishesByItselfCastsEveryHalfMinute) {
    model->sendGetFish(1);
    server->reply("11012", R"({"fishId": 0, "count": 2})");
    model->setStyleTo4();
    for (int cast = 1; cast >= 0; --cast) {
        wait(30);
        EXPECT_GE(server->sent["grade"].asInt(), 2);
        server->reply("11012", R"({"fishId": 1, "count": )" + std::to_string(cast) + "}");
    }
    EXPECT_EQ(style(), FishingVo::RESTS);
    EXPECT_EQ(held(1), 2);
}

TEST(MoveBarGrade, TheMiddleIsBest) {
    const std::pair<int, int> grades[] = {{0, 1},  {10, 1}, {11, 2}, {40, 2}, {41, 3},
                                          {60, 3}, {61, 2}, {90, 2}, {91, 1}, {100, 1}};
    for (const auto& [stop, grade] : grades) EXPECT_EQ(MoveBar::gradeOf(stop), grade) << stop;
}

}   // namespace zenka
