// The money house: gold a few times a day, more for a token, and wages for whoever works in a friend's.
#include "server/moneyhouse.h"

#include "runtime/files/json.h"
#include "server/command.h"
#include "server/fights.h"
#include "server/friends.h"

#include <algorithm>
#include <cmath>

namespace zenka::server {

namespace {

constexpr int STATION = 3, BUILDINGS = 11;
constexpr int COUPONS = 2, HURRY = 5;   // coupons or ingots, so that one need not wait
constexpr int COLLECTIONS = 5, FORCED = 3, PAUSE = 600, GIVEN_BACK_AFTER = 3600;
constexpr double BEADS_HELP = 0.3, BEADS_LAST = 8 * 3600;
constexpr int TURNS = 3, TURN = 1800;   // of work, a day and in seconds

int stationLevel(const Player& player) {
    const Value levels = player.part("town")["levels"];
    return levels.has() ? levels.list()[STATION].asInt() : 1 + player.level() / constant("LEVELS_PER_BUILDING_LEVEL");
}
int goldOf(const Player& player) {
    const Value& station = row("s_building", {{"building_type", STATION}, {"building_level", stationLevel(player)}});
    return readJson(station["ps"].asText())["1"].asInt();
}

// Collections come back one by one until there are as many as at first.
Value house(Player& player) {
    const Value house = player.part("bank");
    if (!house["left"].has()) house.set("left", COLLECTIONS), house.set("counted", player.now());
    const double counted = std::min(house["counted"].asNumber(), player.now());   // the clock may have been ahead
    const int back = static_cast<int>((player.now() - counted) / GIVEN_BACK_AFTER);
    const int now = std::min(COLLECTIONS, house["left"].asInt() + back);
    house.set("left", now);
    house.set("counted", now == COLLECTIONS ? player.now() : counted + back * GIVEN_BACK_AFTER);
    return house;
}

Value worker(const Player& player, double end) {
    return {{"id", player.id()},
            {"name", player.info()["userNickName"]},
            {"icon", pictureOf(player)},
            {"remainderTime", player.until(end)},
            {"addEffct", 0}};
}
// Players who work for somebody.
Value::List workersOf(const Player& player, int boss) {
    Value::List workers;
    for (const int id : player.neighbours().ids()) {
        const Player other = id == player.id() ? player : player.neighbours().look(id);
        const Value work = other.part("bank")["work"];
        if (work.has() && work["boss"] == boss) workers.push_back(worker(other, work["until"].asNumber()));
    }
    return workers;
}

Value viewMoneyHouse(Player& player, const Value&) {
    const Value house = server::house(player);
    const double helps = player.until(house["beads"]);
    const int count = house["left"].asInt();
    return {{"cdTime0", player.until(house["pause"])},
            {"leftTimes0", count},
            {"maxTimes0", COLLECTIONS},
            {"leftTimes1", FORCED - player.today("bank")["forced"].asInt()},
            {"maxTimes1", FORCED},
            {"rcCdTime0", GIVEN_BACK_AFTER},
            {"rcLeftTime0", count == COLLECTIONS ? 0 : player.until(house["counted"].asNumber() + GIVEN_BACK_AFTER)},
            {"rcLeftTimes0", COLLECTIONS - count},
            {"effectItemId", helps > 0 ? ItemId::ABACUS_BEADS : "0"},
            {"effectItemIncrease", helps > 0 ? BEADS_HELP : 0},
            {"effectItemLeftTime", helps},
            {"addItemId", 0},
            {"freindList", workersOf(player, player.id())}};
}

Value imposeMoney(Player& player, const Value& asked) {
    const Value house = server::house(player), today = player.today("bank"), reply = Value::Map();
    if (asked["imposeType"] == 1) {
        check(today["forced"].asInt() < FORCED, DAY_LIMIT);
        today.set("forced", today["forced"].asInt() + 1);
        player.payFor(ItemId::WORK_BADGE, 1, asked, reply);
    } else {
        check(player.until(house["pause"]) == 0, TOO_EARLY);
        check(house["left"].asInt() > 0, DAY_LIMIT);
        if (house["left"] == COLLECTIONS) house.set("counted", player.now());
        house.set("left", house["left"].asInt() - 1);
        house.set("pause", player.now() + PAUSE);
    }
    const double gold = std::floor(goldOf(player) * (player.until(house["beads"]) > 0 ? 1 + BEADS_HELP : 1));
    player.earn(money::GOLD, gold);
    reply.set("imposeMoney", gold);
    return reply;
}

Value clearImposeCD(Player& player, const Value& asked) {
    player.pay(asked["moneyType"] == COUPONS ? money::SILVER : money::INGOTS, HURRY);
    house(player).remove("pause");
    return Value::Map();
}

// ---- Work for a friend

int turnsLeft(const Player& player) { return TURNS - player.today("bank")["worked"].asInt(); }

Value viewFriendMoneyHouse(const Player& player, const Value& asked) {
    const Player boss = friendOf(player, asked["bossId"].asInt());
    return {{"cdTime", 0},
            {"bossBuildId", STATION},
            {"freindList", workersOf(player, boss.id())},
            {"leftWorkTimes", turnsLeft(player)}};
}

Value doWork(Player& player, const Value& asked) {
    const Player boss = friendOf(player, asked["bossId"].asInt());
    check(turnsLeft(player) > 0, DAY_LIMIT);
    check(!player.part("bank")["work"].has(), TOO_EARLY);   // one boss at a time, who pays before the next
    const Value today = player.today("bank");
    today.set("worked", today["worked"].asInt() + 1);
    player.part("bank").set("work", {{"boss", boss.id()}, {"until", player.now() + TURN}, {"wages", goldOf(boss) / 2}});
    return Value::Map();
}

Value obtainWorkReward(Player& player, const Value& asked) {
    const Value work = player.part("bank")["work"];
    check(work.has() && work["boss"] == asked["bossId"], GONE);
    check(player.until(work["until"]) <= CLOCKS_APART, TOO_EARLY);
    player.part("bank").remove("work");
    player.earn(money::GOLD, work["wages"].asNumber());
    return {{"reward", work["wages"]}};
}

Value enterFriendHouse(const Player& player, const Value& asked) {
    const Player other = friendOf(player, asked["friendId"].asInt());
    const Value work = player.part("bank")["work"], levels = other.part("town")["levels"];
    const bool works = work.has() && work["boss"] == other.id();
    Value::List buildings;
    for (int type = 1; type <= BUILDINGS; ++type)
        buildings.push_back(
            {{"type", type},
             {"level", levels.has() ? levels.list()[static_cast<std::size_t>(type)] : Value(stationLevel(other))}});
    return {{"userFriendInf",
             {{"idle", 1},
              {"hold", 0},
              {"feed", canFeedCatOf(player, other.id()) ? 1 : 0},
              {"help", 0},
              {"money", works && player.until(work["until"]) == 0 ? 1 : 0},
              {"employ", 1},
              {"working", works ? 1 : 0}}},
            {"buildingList", buildings}};
}

const Commands commands{{"build!viewMoneyHouse", viewMoneyHouse},
                        {"build!imposeMoney", imposeMoney},
                        {"build!clearImposeCD", clearImposeCD},
                        {"build!viewFriendMoneyHouse", viewFriendMoneyHouse},
                        {"build!doWork", doWork},
                        {"build!obtainWorkReward", obtainWorkReward},
                        {"userlogin!enterFriendHouse", enterFriendHouse}};

}   // namespace

Value useBeads(Player& player, const Value& asked) {
    const Value reply = Value::Map(), house = server::house(player);
    player.payFor(ItemId::ABACUS_BEADS, 1, asked, reply);
    house.set("beads", player.now() + player.until(house["beads"]) + BEADS_LAST);
    return reply;
}

}   // namespace zenka::server
