// The server's fights: the record adds up, the stronger line-up mostly wins, and a line-up is as strong as its player sees it.
#include "server/fights.h"

#include "game/companions/beastmodel.h"
#include "game/companions/heropetmodel.h"
#include "game/companions/totemmodel.h"
#include "game/heroes/medalmodel.h"
#include "game/spending/itemconusmermodel.h"
#include "game/spending/jsandas.h"
#include "game/town/buildmodel.h"
#include "game/town/buildqueuemodel.h"
#include "tests/server/playing.h"

#include <array>
#include <map>

namespace zenka {

using namespace server;

namespace {

// Every health value follows from the one before it, nobody fights after his death, and the winner is who is left.
void expectThatItAddsUp(const Value& record) {
    std::map<std::pair<int, int>, int> life;   // by side and place
    const Value info = record["info"];
    for (const char* side : {"pvp1", "pvp2"}) {
        const Value places = info[side]["hList"];
        EXPECT_EQ(places.list().size(), 8u);
        for (const Value& place : places.list())
            if (place["hInfo"].has())
                life[{info[side]["type"].asInt(), place["posID"].asInt()}] = place["hInfo"]["hp"].asInt();
    }
    double last = 0;
    const Value rounds = record["roundInfo"]["roundList"];
    for (const Value& attack : rounds.list()) {
        EXPECT_GT(attack["attTime"].asNumber(), last);
        last = attack["attTime"].asNumber();
        const Value by = attack["attInfo"], groups = attack["accept"];
        EXPECT_GT((life[{by["type"].asInt(), by["attPosID"].asInt()}]), 0);
        EXPECT_FALSE(groups.list().empty());
        for (const Value& group : groups.list()) {
            const Value targets = group["targets"];
            for (const Value& target : targets.list()) {
                int& left = life[{target["type"].asInt(), target["posID"].asInt()}];
                const Value hit = target["accInfo"];
                EXPECT_GT(left, 0);
                left += hit["addHP"].asInt();
                EXPECT_EQ(left, hit["hp"].asInt());
                EXPECT_EQ(left == 0, hit["isDie"] == 1);
                EXPECT_FALSE(hit["isMiss"] == 1 && hit["addHP"].asInt() != 0);
            }
        }
    }
    std::map<int, int> left;
    for (const auto& [who, health] : life) left[who.first] += health;
    EXPECT_GT(left[record["win"] == 1 ? 1 : 2], 0);
}

}   // namespace

TEST_F(Playing, EachHealthInAFightsRecordFollowsFromTheOneBefore) {
    for (int i = 1; i <= 40; ++i)
        expectThatItAddsUp(fightOut(lineUpOf(strangerOf(i, 5 + i)), lineUpOf(strangerOf(100 + i, 5 + i)), i).record);
}

TEST_F(Playing, TheStrongerLineUpMostlyWins) {
    constexpr int FIGHTS = 60;
    const auto wins = [](int levels) {
        int won = 0;
        for (int i = 0; i < FIGHTS; ++i)
            won += fightOut(lineUpOf(strangerOf(i, 30 + levels)), lineUpOf(strangerOf(200 + i, 30)), i).won;
        return won;
    };
    EXPECT_GT(wins(8), FIGHTS * 3 / 4);
    EXPECT_LT(wins(-8), FIGHTS / 4);
    const int even = wins(0);
    EXPECT_GT(even, FIGHTS / 4);
    EXPECT_LT(even, FIGHTS * 3 / 4);
}

// Or he would have his places in the arena for nothing.
TEST_F(Playing, AStrangerIsNearlyAsStrongAsAPlayerOfHisLevel) {
    constexpr int STRANGERS = 40;
    local->player([](Player& player) {
        double theirs = 0;
        for (int i = 1; i <= STRANGERS; ++i) theirs += lineUpOf(strangerOf(i, player.level())).fightValue();
        EXPECT_NEAR(theirs / STRANGERS / lineUpOf(player).fightValue(), 1, 0.25);
    });
}

// His own models add up his heroes; the server does it for itself.
TEST_F(Playing, ALineUpIsAsStrongAsItsPlayerSeesIt) {
    root->map<BuildModel>(), root->map<BuildQueueModel>(), root->map<ItemConusmerModel>(), root->map<TotemModel>();
    root->map<JsAndAs>(), root->map<BeastModel>(), root->map<HeroPetModel>(), root->map<MedalModel>();
    local->player([](Player& player) {
        const Value own = player.heroes(), bag = player.bag();
        const Value hero = own.list()[1], lead = own.list()[0];   // with something from everywhere
        hero.set("starLevel", 3), hero.set("soulLevel", 15), hero.set("trainProperty", "6,5,4,4,7");
        hero.set("medal", Value::List{Value::List{2, 1, 0, 0, 0, 0}, Value::List{3, 0, 0, 0, 0, 0}});
        hero.set("fairyLoad", Value::List{{{"id", 1}, {"fairyId", 311002}, {"fairyExp", 0}}});
        for (const Value& piece : bag.list())
            if (piece["userHeroId"] == hero["id"]) piece.set("ps", {{"1002", "1,1020501;2,1020502"}, {"1003", 3}});
        const Value pet = player.adopt(12);
        pet.set("userHeroId", hero["id"]), pet.set("raceSkillOpen", 1), pet.set("petPs", {{"1", Value::List{101}}});
        player.adopt(3).set("userHeroId", lead["id"]);
        player.part("beast").set("id", 100023);
        player.part("altar").set("reached", 40);
    });
    login = enter();
    heroes->updateHeroData(login["HeroList"]);
    bag->updateDataToVo(login["UserPackageItemList"]);
    root->get<BeastModel>()->petID = login["beastId"].asInt();
    root->get<HeroPetModel>()->addUserPet(login["petList"]);
    root->get<MedalModel>();
    root->get<TotemModel>()->getDataFromSever();
    answered();

    local->player([&](Player& player) {
        const LineUp own = lineUpOf(player);
        EXPECT_EQ(own.fightValue(), heroes->getDefenceValue());
        for (const HeroVo* const hero : heroes->getChangZhangHeroArr()) {
            const Strength& sum = own.places.at(hero->fieldNum).strength;
            EXPECT_EQ((std::array{sum.attack, sum.hit, sum.critical, sum.slay, sum.breakArmour, sum.speed}),
                      (std::array{hero->gongji(), hero->mingzhong(), hero->baoji(), hero->bisha(), hero->pojia(),
                                  hero->gongjisudu()}))
                << hero->hero_name();
            EXPECT_EQ((std::array{sum.life, sum.dodge, sum.toughness, sum.parry, sum.defence, sum.magicDefence}),
                      (std::array{hero->shengming(), hero->shanbi(), hero->renxing(), hero->gedang(), hero->wufang(),
                                  hero->fafang()}))
                << hero->hero_name();
        }
    });
}

}   // namespace zenka
