// What costs more each time is bought until there is no more of it: client and server agree on every price.
#include "game/campaign/heroicdungeonsmodel.h"
#include "game/campaign/huntinggroundmodel.h"
#include "game/campaign/huntingpointmodel.h"
#include "game/campaign/topfightmodel.h"
#include "game/escort/takebiblemodel.h"
#include "tests/server/playing.h"

namespace zenka {
namespace {

class Dearer : public Playing {
protected:
    Dearer() {
        const Value rich{{"vipName", "VIP12"}, {"userZkMoney", 1'000'000}, {"userMoney", 1'000'000'000}};
        local->player([&](Player& player) {
            for (const auto& [name, value] : rich.map()) player.info().set(name, value);
        });
        login = enter();
        user->updateVip(12);
        user->updateZMenoy(rich["userZkMoney"].asInt(), UserModel::SET);
        user->updateMenoy(rich["userMoney"].asNumber(), UserModel::SET);
    }
    void buy(int times, const std::function<void(int time)>& once) {
        for (int time = 0; time < times && !HasFailure(); ++time) {
            once(time);
            ASSERT_EQ(answered(), "") << time;
            expectSameBalance();
        }
    }
    template <class Model> Model* model() { return root->map<Model>(), root->get<Model>(); }
};

TEST_F(Dearer, AttemptsAtAHeroStage) {
    auto* const dungeons = model<HeroicDungeonsModel>();
    dungeons->init();
    answered();
    buy(25, [&](int time) { dungeons->buyNum(30001, time); });
}

TEST_F(Dearer, ResetsOfAnEliteChapter) {
    root->map<HuntingPointModel>(), root->map<HuntingGroundModel>();
    auto* const elite = model<TopFightModel>();
    elite->parsePassPointType(login["elitepoint"]);
    elite->initData();
    buy(6, [&](int) { elite->sendChongzhiFun(1); });
    EXPECT_EQ(local->calls("battle!resetPoint").size(), 6u);
}

TEST_F(Dearer, DragonsUpToTheGoldenOne) {
    auto* const road = model<TakeBibleModel>();
    road->get_take_bible_road_info();
    answered();
    buy(40, [&](int) {
        if (road->takeBibleInfo()->canProtection < 4) road->refresh_angel(false, road->takeBibleInfo()->refreshPrice);
    });
}

}   // namespace
}   // namespace zenka
