// Fights that the server has fought are watched: to their end, one after the other, and those that cannot be shown.
#include "game/battle/core/consts.h"
#include "game/common/huntinggroundevent.h"
#include "game/common/wiringhelper.h"
#include "game/replay/towerviews.h"
#include "game/resources/resourcefacade.h"
#include "server/fights.h"
#include "tests/journeys/game/package.h"

#include <map>

namespace zenka {
namespace {

using battle::Consts;
using battle::LogicManager;

class Watching : public PackageJourney {
protected:
    using PackageJourney::PackageJourney;

    Value fight(int seed) {
        Value record;
        server->player([&](server::Player&) {
            const auto lineUp = [](int number) { return lineUpOf(server::strangerOf(number, 30)); };
            record = fightOut(lineUp(seed), lineUp(seed + 50), static_cast<std::uint32_t>(seed)).record;
        });
        return record;
    }
    void watch(const Value& record) {
        WiringHelper::getInstance()->getMediatorMap()->everywhere->raise(HuntingGroundEvent::ENTER_TO_BATTLE_PVP,
                                                                         record);
        ASSERT_TRUE(until([&] { return runs(); }));
    }
    static bool runs() { return LogicManager::getInstance(); }
    bool ends() {
        return until([&] { return !runs(); }, 120);
    }
    static const replay::TowerVo* hero(int side, int place) {
        const auto* const towers = ofBattle<replay::TowerModel>();
        return towers ? towers->getTowerByFormation(side, place) : nullptr;
    }
};
class WideWatching : public Watching {
protected:
    WideWatching() : Watching(ScreenSize{1280, 720}) {}
};
class LongWatching : public Watching {
protected:
    LongWatching() : Watching(ScreenSize{2400, 1080}) {}
};

void addHealthBars(const Display& part, std::vector<Rect>& bars) {
    if (dynamic_cast<const replay::HeroBloodBar*>(&part)) return bars.push_back(part.bounds(nullptr));
    for (const auto& child : part.children()) addHealthBars(*child, bars);
}

using Health = std::map<std::pair<int, int>, double>;   // by side and place

Health recorded(const Value& record) {
    Health health;
    for (const char* side : {"pvp1", "pvp2"}) {
        const Value& sent = record["info"][side];
        for (const Value& place : sent["hList"].list())
            if (place["hInfo"].has())
                health[{sent["type"].asInt(), place["posID"].asInt()}] = place["hInfo"]["hp"].asNumber();
    }
    for (const Value& attack : record["roundInfo"]["roundList"].list())
        for (const Value& group : attack["accept"].list())
            for (const Value& target : group["targets"].list())
                health[{target["type"].asInt(), target["posID"].asInt()}] = target["accInfo"]["hp"].asNumber();
    return health;
}

}   // namespace

// The last one is as the record says, and whoever has fallen is gone.
TEST_F(Watching, HealthEndsWhereTheRecordSays) {
    comeHome();
    for (const int seed : {3, 4}) {
        const Value record = fight(seed);
        watch(record);
        const Health wanted = recorded(record);
        Health seen;
        EXPECT_TRUE(until(
            [&] {
                if (runs() && hero(1, 1))
                    for (const auto& [who, hp] : wanted)
                        seen[who] = hero(who.first, who.second)->towerDataVo->battleHeroDataVo->HP();
                return !runs();
            },
            120));
        EXPECT_EQ(seen, wanted);
        EXPECT_TRUE(reach("newBtn_btnSystem")) << "the town is back";
    }
}

TEST_F(Watching, TwoInARowLeaveNothingBehind) {
    comeHome();
    int living = 0;
    for (int time = 0; time < 3; ++time) {
        watch(fight(5));
        ASSERT_TRUE(ends());
        wait(3);
        const int before = std::exchange(living, Object::living());
        if (time == 0) continue;   // the first one fills caches
        EXPECT_NEAR(living, before, 5) << "the town moves, too";
    }
}

namespace {

// One hero of each kind of shot, and what each of them does: a hit, a critical one, a miss.
struct Shot {
    const char* name;
    int hero, kind, damage;
    bool critical = false, missed = false;
};
constexpr Shot SHOTS[] = {{"blow", 1, Consts::NO_BULLET, 120},
                          {"straight", 4, Consts::SIMPLE_BULLET, 345, true},
                          {"arc", 2, Consts::PARABOLA_BULLET, 67},
                          {"above", 10, Consts::LIGHTNDOWN_BULLET, 0, false, true},
                          {"star", 13, Consts::SUPERSTAR_BULLET, 89}};

Value shots() {
    Value::List attackers, defenders, attacks;
    for (int i = 0; i < 5; ++i) {
        const Shot& shot = SHOTS[i];
        const Value target{
            {"posID", i + 1},
            {"type", 2},
            {"accInfo",
             {{"addHP", -shot.damage}, {"hp", 400 - shot.damage}, {"isCrit", shot.critical}, {"isMiss", shot.missed}}}};
        attackers.push_back(
            {{"posID", i + 1},
             {"hInfo",
              {{"heroID", shot.hero}, {"heroName", shot.name}, {"level", 9}, {"hp", 400}, {"heroType", i + 1}}}});
        defenders.push_back(
            {{"posID", i + 1},
             {"hInfo", {{"heroID", 5 + i}, {"heroName", "靶子"}, {"level", 9}, {"hp", 400}, {"heroType", 5 - i}}}});
        attacks.push_back({{"attTime", std::to_string(2 * i + 1) + ".0"},
                           {"attInfo", {{"attPosID", i + 1}, {"type", 1}, {"attPoint", 25 * i}, {"isBound", i % 2}}},
                           {"accept", Value::List{Value{{"tnum", 1}, {"targets", Value::List{target}}}}}});
    }
    return {{"roundInfo", {{"steps", 5}, {"roundList", attacks}}},
            {"info",
             {{"pvp1", {{"type", 1}, {"userName", "攻方"}, {"fightValue", 66903}, {"hList", attackers}}},
              {"pvp2", {{"type", 2}, {"userName", "守方"}, {"fightValue", 51000}, {"hList", defenders}}}}}};
}

}   // namespace

TEST_F(WideWatching, EveryKindOfShotHitsItsTarget) {
    comeHome();
    watch(shots());
    ASSERT_TRUE(until([&] { return hero(2, 5); }));
    for (const Shot& shot : SHOTS)   // no hero has the star yet
        for (const std::string& effect : {replay::TowerConfigData::getTowerConfigDataByConfigId(shot.hero)->effectStr,
                                          replay::TowerConfigData::getTowerConfigDataByConfigId(shot.hero)->effectStr2})
            replay::TowerEffectConfigData::getTowerEffectConfigDataByConfigId(readNumber(effect))->bulletType =
                shot.kind;
    for (int i = 0; i < 5; ++i) {
        const Shot& shot = SHOTS[i];
        ASSERT_TRUE(until(
            [&] { return hero(1, i + 1) && hero(1, i + 1)->towerCartoonVo->cartoonName().starts_with("attack"); }, 30));
        wait(0.6);
        picture(shot.name);
        wait(0.6);
        if (shot.kind == Consts::SUPERSTAR_BULLET) continue;   // it takes its time
        EXPECT_EQ(hero(2, i + 1)->towerDataVo->battleHeroDataVo->HP(), 400 - shot.damage) << shot.name;
    }
    EXPECT_TRUE(until([&] { return hero(2, 5)->towerDataVo->battleHeroDataVo->HP() == 400 - 89; }, 4))
        << "the star has landed, too";
    EXPECT_TRUE(ends());
}

// On a long screen the heads of the tallest lie behind the upper bar.
TEST_F(LongWatching, TheHealthOfTheTallestIsSeen) {
    constexpr int TALLEST = 44;
    comeHome();
    const Value record = shots();
    for (const Value& place : record["info"]["pvp2"]["hList"].list()) place["hInfo"].set("heroID", TALLEST);
    watch(record);
    ASSERT_TRUE(reach("pvpFightValueBackGround"));
    picture("tallest");
    const Rect hud = find("pvpFightValueBackGround")->bounds(nullptr);
    std::vector<Rect> bars;
    addHealthBars(*loop->game, bars);
    EXPECT_EQ(bars.size(), 10u);
    for (const Rect& bar : bars) EXPECT_GE(bar.y, hud.y + hud.height);
    EXPECT_TRUE(ends());
}

// A buff works on him as on any tower, and ends.
TEST_F(Watching, WhoCannotMoveMissesHisAttack) {
    comeHome();
    watch(shots());
    ASSERT_TRUE(until([&] { return hero(2, 5); }));
    const auto sleep = make<BuffVO>();
    sleep->buff_id = 987, sleep->nomove = true, sleep->dur_time = 5;
    hero(1, 1)->towerDataVo->addState(*sleep);
    ASSERT_TRUE(until([&] { return hero(2, 2)->towerDataVo->battleHeroDataVo->HP() < 400; }, 30));
    EXPECT_EQ(hero(2, 1)->towerDataVo->battleHeroDataVo->HP(), 400);
    EXPECT_TRUE(until([&] { return !hero(1, 1)->towerDataVo->getIsNoMove(); }, 10));
    EXPECT_TRUE(ends());
}

// The town is back, whatever was wrong.
TEST_F(Watching, WhatCannotBeShownLeadsBack) {
    comeHome();
    int back = 0;
    class Ear : public Object {
    public:
        Ear(Object* everywhere, int& count) : count(count) {
            listen(everywhere, HuntingGroundEvent::END_BATTLE_PVP, &Ear::hear);
        }
        void hear() { ++count; }
        int& count;
    };
    const auto ear = make<Ear>(WiringHelper::getInstance()->getMediatorMap()->everywhere.get(), back);

    watch(Value::Map());   // no record at all
    EXPECT_TRUE(ends());
    EXPECT_EQ(back, 1);

    const Value half = fight(6);
    half["info"].remove("pvp2");
    watch(half);
    EXPECT_TRUE(ends());
    EXPECT_EQ(back, 2);

    const Value stranger = fight(7);   // nobody knows this hero; the others fight on
    stranger["info"]["pvp1"]["hList"].list().front()["hInfo"].set("heroID", 987654);
    watch(stranger);
    ASSERT_TRUE(until([&] { return hero(1, 2); }));
    EXPECT_FALSE(hero(1, 1));
    EXPECT_TRUE(ends());
    EXPECT_EQ(back, 3);
    expectedTrace = {"a recorded fight lacks \"roundInfo\"", "a recorded fight lacks \"pvp2\"",
                     "a hero is left out of the replay: 该塔的数据不存在!"};
}

TEST_F(Watching, AMissingPictureLeadsBackWithATap) {
    comeHome();
    ResourceMap::getInstance()->addResourceVO("pvpmap", ResourceType::IMG, "nowhere.jpg");
    watch(fight(8));
    ASSERT_TRUE(reach("资源加载失败", 120));
    tap("资源加载失败");
    EXPECT_TRUE(ends());
    EXPECT_TRUE(reach("newBtn_btnSystem"));
}

TEST_F(Watching, TheGameMayEndInTheMiddle) {
    comeHome();
    watch(fight(9));
    ASSERT_TRUE(until([&] { return hero(1, 1); }));
    wait(6);
    restart();
    comeHome();
    watch(fight(9));
    EXPECT_TRUE(ends());
}

}   // namespace zenka
