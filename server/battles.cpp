#include "server/battles.h"

#include "server/chance.h"

#include <algorithm>

namespace zenka::server {

namespace {

// One of these rows, by its weight; without weights each is as likely.
Value drawnFrom(const std::string& table, const Value& stage) {
    std::vector<int> weights;
    Value::List found;
    for (const Value& drop : rows(table).list()) {
        if (drop["point_id"] != stage) continue;
        found.push_back(drop);
        weights.push_back(drop["weight"].has() ? drop["weight"].asInt() : 1);
    }
    return found.empty() ? Value() : found[drawn(weights)];
}

constexpr int ENERGY = 10'000;   // towers cost none

// The line-up decides who is still there when he comes back to a battle that he has left.
Value towersOf(const Player& player, const Value& battle) {
    Value::List standing;
    for (const auto& [point, tower] : battle["towers"].map())
        if (player.hero(tower["userHeroId"])["fieldNum"].asInt() > 0)
            standing.push_back({{"towerId", std::atoi(point.c_str())},
                                {"towerLevel", 1},
                                {"type", tower["towerType"]},
                                {"userHeroId", tower["userHeroId"]}});
    return standing;
}

// Towers. A hero who stands already has been moved, and whom he meets takes his place.
void build(Player& player, const Value& battle, const Value& order) {
    const Value hero = player.hero(order["userHeroId"]);
    check(hero["fieldNum"].asInt() > 0, HERO_NOT_FREE);
    const auto fruits = numbers(row("s_hero", {{"hero_id", hero["heroId"]}})["rightfruits"]);
    check(std::ranges::count(fruits, order["towerType"].asInt()) > 0, WRONG_TOWER);
    check(order["towerId"].asInt() > 0, IMPOSSIBLE);

    const Value towers = battle["towers"];
    const std::string point = order["towerId"].asText();
    std::string from;
    for (const auto& [place, tower] : towers.map())
        if (tower["userHeroId"] == order["userHeroId"]) from = place;
    const Value other = towers[point];
    if (!from.empty()) towers.remove(from);
    if (!from.empty() && from != point && other.has()) towers.set(from, other);
    towers.set(point, {{"userHeroId", order["userHeroId"]}, {"towerType", order["towerType"]}});
}

void addDrop(Spoils& spoils, const Value& drop) {
    if (drop.has()) spoils.items.emplace_back(drop["item_id"], drop["item_count"].asInt());
}

}   // namespace

int staminaOf(int kind) { return kind == RENOWN || kind == HERO_STAGE ? 10 : 5; }

// ---- the battle that goes on

// Who comes back to a road finds his heroes where he has left them: for the next round of a place, and for a battle that goes
// on, whatever he has fought meanwhile.
Value beginBattle(Player& player, int kind, int map, int wave) {
    const Value battle = player.part("battle"), left = player.part("leftBattles");
    const auto road = [](const Value& of) {
        return row("mapDataConfig", {{"configId", of}})["mapDataConfigName"].asText();
    };
    const std::string before = road(battle["map"]), now = road(map);
    if (now != before) {
        if (battle["id"].has()) left.set(before, battle["towers"]);
        battle.set("towers", left[now].has() ? left[now] : Value::Map());
        left.remove(now);
    }
    battle.set("id", player.newId());
    battle.set("kind", kind);
    battle.set("map", map);
    battle.set("wave", wave);
    return {{"pointInstanceId", battle["id"]},
            {"surplusEnergy", ENERGY},
            {"waveId", wave},
            {"pointData", towersOf(player, battle)},
            {"upgradeData", Value::List()}};
}

Value runningBattle(const Player& player, const Value& asked) {
    const Value battle = player.part("battle");
    check(battle["id"].has() && battle["id"] == asked["pointInstanceId"], GONE);
    return battle;
}

Value buildTower(Player& player, const Value& asked) {
    build(player, runningBattle(player, asked), asked);
    return Value::Map();
}

Value buildTowers(Player& player, const Value& asked) {
    const Value battle = runningBattle(player, asked), orders = asked["sendTowerData"];
    for (const Value& order : orders.list()) build(player, battle, order);
    return Value::Map();
}

Value saleTower(Player& player, const Value& asked) {
    const Value towers = runningBattle(player, asked)["towers"];
    const std::string point = asked["towerId"].asText();
    check(towers.find(point), GONE);
    towers.remove(point);
    return {{"addEnergy", 0}, {"addMoney", 0}};   // as much as it has cost
}

// ---- what it brings

// The list of stages shows what all waves bring together.
Spoils campaignSpoils(int stage) {
    const Value& map = row("mapDataConfig", {{"configId", stage}});
    const double waves = std::max(1.0, map["lastWaveConfigId"].asNumber());
    Spoils spoils{std::floor(map["gmoney"].asNumber() / waves), std::floor(map["heroExp"].asNumber() / waves),
                  map["userExp"].asNumber()};
    if (row("s_battle_huntresource", {{"id", stage}})["point_type"] == 1)
        addDrop(spoils, drawnFrom("s_battle_wave_bonus", stage));
    return spoils;
}

Spoils eliteSpoils(int stage) {
    const Value& known = row("s_elitebattle_hunt", {{"map_id", stage}});
    Spoils spoils{known["money_count"].asNumber(), known["hero_exp_count"].asNumber(), known["exp_count"].asNumber()};
    for (int i = 0; i < known["bonus_item_count"].asInt(); ++i)
        addDrop(spoils, drawnFrom("s_elitebattle_wave_bonus", known["point_id"]));
    return spoils;
}

Spoils heroSpoils(int stage) {
    const Value& known = row("s_soulbattle_reward", {{"point_id", stage}});
    constexpr double USER_EXP = 10;
    Spoils spoils{known["gmoney"].asNumber(), known["role_exp"].asNumber(), USER_EXP};
    spoils.items.emplace_back(known["reward_items"], known["reward_counts"].asInt());
    return spoils;
}

Value give(Player& player, const Spoils& spoils) {
    Value::List given;
    for (const auto& [item, count] : spoils.items) given.push_back(player.give(item, count));
    return given;
}

Value train(Player& player, double experience) {
    Value::List heroes;
    const Value all = player.heroes();
    for (const Value& hero : all.list()) {
        if (hero["fieldNum"].asInt() == 0) continue;
        player.train(hero, experience);
        heroes.push_back({{"userHeroId", hero["id"]}, {"exp", hero["exp"]}, {"level", hero["level"]}});
    }
    return heroes;
}

void learn(Player& player, double experience, const Value& reply) {
    const int before = player.level();
    player.learn(experience);
    reply.set("addExp", experience);
    reply.set("exp", player.info()["expValue"]);
    reply.set("level", player.level());
    if (player.level() > before) reply.set("levelUpObj", {{"level", player.level()}});
}

}   // namespace zenka::server
