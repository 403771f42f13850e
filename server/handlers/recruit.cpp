// The recruit altar: three lamps, each with free calls that come back with time. Ten calls cost as much as nine.
#include "server/battles.h"
#include "server/chance.h"
#include "server/command.h"
#include "server/room.h"

#include <algorithm>
#include <cmath>

namespace zenka::server {

namespace {

enum Call { FREE = 1, ONE, TEN };
constexpr int HERO = 1, ITEM = 2, OWNED_HERO = 3;   // as they are shown
constexpr int GOLD_POOL = 1, FULL_PRICE = 9;
constexpr int FIRST_HERO = 10;   // 纸鸢, whom a player's first call for gold always brings
constexpr int SOULS_OF_A_HERO = 40;
constexpr int PROMISED[] = {0, 3, 4, 5};   // by pool: ten calls bring something blue, purple, golden

// Free calls gather while nobody looks.
Value pool(Player& player, int id) {
    const Value pools = player.part("altar"), key = std::to_string(id);
    const Value& way = row("s_recruit", {{"recruit_id", id}});
    check(way.has(), GONE);
    const double wait = way["cd_time"].asNumber();
    const int most = way["max_amass_count"].asInt();
    if (!pools[key.asText()].has()) pools.set(key.asText(), {{"free", 1}, {"since", player.now()}});
    const Value pool = pools[key.asText()];
    const double since = std::min(pool["since"].asNumber(), player.now());   // the machine's clock may have been ahead
    const int came = static_cast<int>((player.now() + CLOCKS_APART - since) / wait);
    pool.set("free", std::min(most, pool["free"].asInt() + came));
    pool.set("since", since + came * wait);
    return pool;
}

std::string status(Player& player, int id) {
    const Value pool = server::pool(player, id);
    const double left =
        pool["since"].asNumber() + row("s_recruit", {{"recruit_id", id}})["cd_time"].asNumber() - player.now();
    return std::to_string(pool["free"].asInt()) + ",0,0," +
           std::to_string(std::max(1, static_cast<int>(std::ceil(left))));
}

// The colours of things begin one lower than those of heroes.
int gradeOf(const Value& prize) {
    if (prize["type"] != HERO) return item(prize["item_id"])["quality_colour"].asInt() + 1;
    return row("s_hero", {{"hero_id", prize["hero_id"]}})["type"].asInt();
}

Value drawnFrom(int pool, int leastGrade) {
    std::vector<Value> prizes;
    std::vector<int> chances;
    for (const Value& prize : rows("s_recruit_reward").list())
        if (prize["recruit_id"] == pool && gradeOf(prize) >= leastGrade)
            prizes.push_back(prize), chances.push_back(prize["probability"].asInt());
    return prizes[drawn(chances)];
}

void bring(Player& player, const Value& reply, const Value& prize) {
    const Value heroes = reply["addHeroList"], bag = reply["addPackageList"], skills = reply["addSkillList"],
                shows = reply["rewardVoList"];
    const Value heroId = prize["hero_id"];
    if (prize["type"] == HERO && !player.hasRecruited(heroId)) {
        const Value hero = player.recruit(heroId);
        heroes.add(hero);
        skills.add(skillOf(heroId));
        shows.add({{"type", HERO}, {"heroId", heroId}, {"starLevel", hero["starLevel"]}});
        return;
    }
    const bool owned = prize["type"] == HERO;
    const int count = owned ? SOULS_OF_A_HERO : prize["item_count"].asInt();
    bag.add(player.give(prize["item_id"], count));
    shows.add({{"type", owned ? OWNED_HERO : ITEM},
               {"soulId", prize["item_id"]},
               {"soulCount", count},
               {"heroId", owned ? heroId : Value(0)}});
}

Value call(Player& player, const Value& asked, int id) {
    const int type = asked["type"].asInt(), draws = type == TEN ? 10 : 1;
    const Value& way = row("s_recruit", {{"recruit_id", id}});
    const Value pool = server::pool(player, id);
    check(type >= FREE && type <= TEN, IMPOSSIBLE);
    check(!bagIsFull(player), BAG_FULL);
    const Value reply{{"addHeroList", Value::List()},
                      {"addPackageList", Value::List()},
                      {"addSkillList", Value::List()},
                      {"rewardVoList", Value::List()}};
    if (type == FREE) {
        check(pool["free"].asInt() > 0, TOO_EARLY);
        if (pool["free"] == way["max_amass_count"]) pool.set("since", player.now());
        pool.set("free", pool["free"].asInt() - 1);
    } else if (id == GOLD_POOL) {
        const double price = way["money"].asNumber() * (type == TEN ? FULL_PRICE : 1);
        player.pay(money::GOLD, price);
        reply.set("needMoney", price);
    } else {
        player.payFor(id == 2 ? ItemId::PURPLE_INVITATION : ItemId::GOLDEN_INVITATION, type == TEN ? FULL_PRICE : 1,
                      asked, reply);
    }

    const Value altar = player.part("altar");
    bool isKept = type != TEN;
    for (int i = 1; i <= draws; ++i) {
        Value prize = drawnFrom(id, !isKept && i == draws ? PROMISED[id] : 0);
        if (id == GOLD_POOL && !altar["called"].has()) {
            altar.set("called", 1);
            if (!player.hasRecruited(FIRST_HERO)) prize = {{"type", HERO}, {"hero_id", FIRST_HERO}};
        }
        isKept = isKept || gradeOf(prize) >= PROMISED[id];
        bring(player, reply, prize);
    }
    reply.set("type" + std::to_string(id), status(player, id));
    return reply;
}

Value viewRecruit(Player& player, const Value&) {
    return {{"type1", status(player, 1)}, {"type2", status(player, 2)}, {"type3", status(player, 3)}};
}
Value recruitYouXiu(Player& player, const Value& asked) { return call(player, asked, 1); }
Value recruitShiShi(Player& player, const Value& asked) { return call(player, asked, 2); }
Value recruitChuanQi(Player& player, const Value& asked) { return call(player, asked, 3); }

const Commands commands{{"build!viewRecruit", viewRecruit},
                        {"build!recruitYouXiu", recruitYouXiu},
                        {"build!recruitShiShi", recruitShiShi},
                        {"build!recruitChuanQi", recruitChuanQi}};

}   // namespace

}   // namespace zenka::server
