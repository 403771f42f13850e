// The old keeper's field, and the pest that lives on it.
#include "server/chance.h"
#include "server/command.h"
#include "server/room.h"

#include <algorithm>

namespace zenka::server {

namespace {

constexpr int FIELDS = 15, FIRST_FIELDS = 3, SETTLED_FIELDS = 7;   // open to a beginner, to one who comes later
constexpr int PAID_FIELDS = 10, VIP_FIELDS = 21;                   // the others come with this VIP benefit
constexpr int MINUTE = 60;
constexpr int GOLD = 1, SILVER = 2;   // rewards of a seed; other numbers are items
constexpr int SOONER = 1;             // what some fertilisers do; others raise the yield
constexpr int FREE_DRIVES = 3, PAID_DRIVES = 10, DRIVE_EXP = 5, EXP_PER_LEVEL = 20;
constexpr int DROPPED = 10, SEEDS_A_DRIVE = 3;   // the list of what it drops, with the chances

Value fields(const Player& player) {
    const Value farm = player.part("farm");
    if (!farm["fields"].has()) {
        Value::List open;
        const int opened = player.level() == 1 ? FIRST_FIELDS : SETTLED_FIELDS;
        for (int earth = 1; earth <= opened; ++earth) open.push_back({{"earthId", earth}, {"plantId", earth}});
        farm.set("fields", open);
    }
    return farm["fields"];
}

Value field(const Player& player, const Value& plantId) {
    const Value all = fields(player);
    for (const Value& each : all.list())
        if (each["plantId"] == plantId) return each;
    refuse(GONE);
}

void addPest(const Player& player, const Value& reply) {
    const Value today = player.today("pest"), pest = player.part("pest");
    const int level = std::max(1, pest["level"].asInt());
    reply.set("leftFreeTimes", std::max(0, FREE_DRIVES - today["free"].asInt()));
    reply.set("leftTimes", std::max(0, PAID_DRIVES - today["paid"].asInt()));
    reply.set("devilLevel", level);
    reply.set("devilExp", pest["exp"].asInt());
    reply.set("upNeedExp", level * EXP_PER_LEVEL);
    reply.set("costExp", 0);
}

Value record(const Player& player) {
    const Value all = fields(player);
    Value::List plants;
    for (const Value& field : all.list())
        plants.push_back({{"earthId", field["earthId"]},
                          {"plantId", field["plantId"]},
                          {"starlightId", field["fertiliser"].asInt()},
                          {"plantStatus", field["seedId"].has() ? 1 : 0},
                          {"seedId", field["seedId"].asInt()},
                          {"plantEndTime", player.until(field["ripe"])}});
    const Value farm{{"plant", plants}};
    addPest(player, farm);
    return farm;
}

const AtLogin farm{[](const Player& player, const Value& reply) { reply.set("plantInfo", record(player)); }};

Value viewPlantAreas(const Player& player, const Value&) { return record(player); }

Value cropPlant(Player& player, const Value& asked) {
    const Value field = server::field(player, asked["plantId"]);
    check(!field["seedId"].has(), CONDITION_NOT_MET);
    const Value& seed = row("s_seed", {{"item_id", asked["seedId"]}});
    check(seed.has(), GONE);
    check(player.level() >= seed["need_level"].asInt(), LEVEL_TOO_LOW);
    player.take(asked["seedId"]);

    const double time = seed["life_time"].asNumber() * MINUTE;
    field.set("seedId", asked["seedId"]);
    field.set("ripe", player.now() + time);
    return {{"lastTime", time}};
}

Value increaseProduct(Player& player, const Value& asked) {
    const Value field = server::field(player, asked["plantId"]);
    check(player.until(field["ripe"]) > 0, CONDITION_NOT_MET);
    const Value& fertiliser = row("s_item", {{"item_id", asked["propsId"]}});
    check(fertiliser.has(), GONE);
    const bool sooner = fertiliser["item_effect_type"] == SOONER;
    check(sooner || !field["fertiliser"].has(), CONDITION_NOT_MET);
    player.take(asked["propsId"]);

    if (sooner) {
        field.set("ripe", field["ripe"].asNumber() - fertiliser["item_effect_value"].asNumber());
        return {{"lastTime", player.until(field["ripe"])}};
    }
    field.set("fertiliser", asked["propsId"]);
    return Value::Map();
}

Value gainPlant(Player& player, const Value& asked) {
    const Value field = server::field(player, asked["plantId"]);
    check(field["seedId"].has(), GONE);
    check(player.until(field["ripe"]) <= CLOCKS_APART, TOO_EARLY);

    const Value& seed = row("s_seed", {{"item_id", field["seedId"]}});
    double percent = 100 + row("s_earth", {{"earth_id", field["earthId"]}})["add_profit"].asNumber();
    if (field["fertiliser"].has()) percent += item(field["fertiliser"])["item_effect_value"].asNumber();
    const std::vector<int> rewards = numbers(seed["reward_item_id"]);
    const int reward = rewards[static_cast<std::size_t>(player.newId()) % rewards.size()];
    double count = seed["reward_count"].asNumber() * percent / 100;
    if (reward == GOLD) {
        const int cat = std::max(1, player.part("cat")["level"].asInt());
        count *= 1 + player.level() * constant("PLANT_GOLD_PERCENT_PER_LEVEL") / 100.0;
        count *= 1 + row("s_fuzzlet", {{"beast_level", cat}})["add_plant"].asNumber() / 100;
    }
    count = std::max(1.0, std::floor(count));

    for (const char* what : {"seedId", "ripe", "fertiliser"}) field.remove(what);
    if (reward == GOLD || reward == SILVER) {
        player.earn(reward == GOLD ? money::GOLD : money::SILVER, count);
        return {{"rewardId", reward}, {"itemCount", count}};
    }
    const Value given = player.give(reward, static_cast<int>(count));
    check(hasRoomForAll(player), BAG_FULL);   // it stays in its field
    return {{"rewardId", reward},
            {"itemCount", given["itemCount"]},
            {"itemType", given["itemType"]},
            {"userPackageId", given["userPackageId"]}};
}

Value openEarth(Player& player, const Value& asked) {
    const int earth = asked["earthId"].asInt();
    const Value all = fields(player);
    check(earth >= 1 && earth <= FIELDS, GONE);
    for (const Value& each : all.list()) check(each["earthId"] != earth, CLAIMED);
    const Value& ground = row("s_earth", {{"earth_id", earth}});
    check(player.level() >= ground["need_level"].asInt(), LEVEL_TOO_LOW);
    check(earth <= PAID_FIELDS || earth <= vipBenefit(VIP_FIELDS, player.vip()), VIP_TOO_LOW);

    const Value reply{{"plantId", earth}};
    if (const int price = ground["need_props_count"].asInt()) player.payFor(ground["props_id"], price, asked, reply);
    all.add({{"earthId", earth}, {"plantId", earth}});
    return reply;
}

// One that the player could plant.
Value droppedSeed(const Player& player) {
    std::vector<Value> seeds;
    std::vector<int> chances;
    for (const Value& drop : rows("s_active_gift_reward").list()) {
        if (drop["active_id"] != DROPPED) continue;
        if (row("s_seed", {{"item_id", drop["reward_item"]}})["need_level"].asInt() > player.level()) continue;
        seeds.push_back(drop["reward_item"]);
        chances.push_back(drop["need_value"].asInt());
    }
    return seeds[drawn(chances)];
}

// It drops some seeds, and learns to eat more.
Value driveDevil(Player& player, const Value& asked) {
    const Value today = player.today("pest"), pest = player.part("pest"), reply = Value::Map();
    const bool paid = asked["driveType"] == 2;
    const char* const kind = paid ? "paid" : "free";
    check(today[kind].asInt() < (paid ? PAID_DRIVES : FREE_DRIVES), DAY_LIMIT);
    if (paid) player.payFor(ItemId::FLY_SWATTER, 1, asked, reply);
    today.set(kind, today[kind].asInt() + 1);

    const int level = std::max(1, pest["level"].asInt()), exp = pest["exp"].asInt() + DRIVE_EXP;
    const bool rises = exp >= level * EXP_PER_LEVEL;
    pest.set("level", rises ? level + 1 : level);
    pest.set("exp", rises ? exp - level * EXP_PER_LEVEL : exp);

    Value::List seeds, given;
    for (int i = 0; i < SEEDS_A_DRIVE; ++i) {
        seeds.push_back(droppedSeed(player));
        given.push_back(player.give(seeds.back()));
    }
    reply.set("seedList", seeds);
    reply.set("seedbonus", given);
    reply.set("isLvUp", rises ? 1 : 0);
    addPest(player, reply);
    return reply;
}

const Commands commands{{"plant!viewPlantAreas", viewPlantAreas},
                        {"plant!cropPlant", cropPlant},
                        {"plant!increaseProduct", increaseProduct},
                        {"plant!gainPlant", gainPlant},
                        {"plant!openEarth", openEarth},
                        {"devil!driveDevil", driveDevil}};

}   // namespace

}   // namespace zenka::server
