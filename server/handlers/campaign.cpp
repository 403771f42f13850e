// The roads: how far the player has come, what has gathered there since he was last paid, and stages that he has swept.
#include "server/battles.h"
#include "server/room.h"

#include <algorithm>

namespace zenka::server {

namespace {

constexpr int ALL = -1;   // as many battles as there is stamina for
constexpr double COLLECTED_EACH = 1800;
constexpr int FIRST_STAGES = 7, FIRST_BOSS = 6, BOSS_EACH = 4;
constexpr int COLLECTIONS = 4;   // at once, for an item; a VIP benefit

const AtLogin progress{[](const Player& player, const Value& reply) {
    reply.set("userWave", {{"curWaveId", player.part("campaign")["waves"].asInt()}});
}};

int collectionsLeft(const Player& player) {
    return std::max(0, vipBenefit(COLLECTIONS, player.vip()) - player.today("collections")["paid"].asInt());
}

Value enterHuntPlace(Player& player, const Value&) {
    const Value campaign = player.part("campaign");
    if (!campaign["collected"].has()) campaign.set("collected", player.now());
    return {{"huntInfo", player.info()["huntInfo"]},
            {"imposeSec", std::floor(player.now() - campaign["collected"].asNumber())},
            {"forceImposeCount", collectionsLeft(player)}};
}

// As much as the last boss leaves who was beaten.
void collect(Player& player, const Value& reply) {
    const int passed = player.info()["huntInfo"].asInt();
    check(passed >= FIRST_STAGES, CONDITION_NOT_MET);
    const Spoils spoils = campaignSpoils(FIRST_BOSS + (passed - FIRST_BOSS) / BOSS_EACH * BOSS_EACH);
    player.earn(money::GOLD, spoils.gold);
    reply.set("money", spoils.gold);
    learn(player, spoils.userExp, reply);
    reply.set("addPackageList", give(player, spoils));
}

Value impose(Player& player, const Value&) {
    const Value campaign = player.part("campaign"), reply = Value::Map();
    check(player.now() - campaign["collected"].asNumber() >= COLLECTED_EACH - CLOCKS_APART, TOO_EARLY);
    campaign.set("collected", player.now());
    collect(player, reply);
    return reply;
}

Value forceImpose(Player& player, const Value& asked) {
    check(collectionsLeft(player) > 0, DAY_LIMIT);
    const Value today = player.today("collections"), reply = Value::Map();
    const int time = today["paid"].asInt() + 1;
    const Value& cost = row("s_force_impose_consume", {{"num", time}});
    check(cost.has(), DAY_LIMIT);
    player.payFor(cost["item_id"], cost["item_count"].asInt(), asked, reply);
    today.set("paid", time);
    collect(player, reply);
    return reply;
}

// ---- sweeps

// What was found is sold at once where that can be done.
double sell(Player& player, Spoils& spoils) {
    double price = 0;
    std::erase_if(spoils.items, [&](const auto& found) {
        const int each = item(found.first)["sell_price"].asInt();
        if (each <= 0) return false;
        price += static_cast<double>(each) * found.second;
        return true;
    });
    player.earn(money::GOLD, price);
    return price;
}

Value rowsOf(const Spoils& spoils) {
    Value::List items;
    for (const auto& [id, count] : spoils.items) items.push_back({{"itemId", id}, {"itemCount", count}});
    return items;
}

Value sweepCampaign(Player& player, const Value& asked) {
    const int stage = asked["pointId"].asInt(), battles = asked["battleNum"].asInt(), stamina = staminaOf(CAMPAIGN);
    check(row("s_battle_huntresource", {{"id", stage}})["point_type"] == 1, IMPOSSIBLE);
    check(stage <= player.info()["huntInfo"].asInt(), CONDITION_NOT_MET);
    check(!bagIsFull(player), BAG_FULL);
    const int most = player.info()[money::STAMINA].asInt() / stamina;
    check(battles == ALL || battles > 0, IMPOSSIBLE);
    check(most > 0 && battles <= most, TOO_LITTLE_STAMINA);

    double gold = 0, sold = 0, heroExp = 0, userExp = 0;
    Value::List fought, found;
    const int wanted = battles == ALL ? most : battles;
    while (std::ssize(fought) < wanted && !bagIsFull(player)) {
        Spoils spoils = campaignSpoils(stage);
        player.pay(money::STAMINA, stamina);
        player.earn(money::GOLD, spoils.gold);
        gold += spoils.gold, heroExp += spoils.heroExp, userExp += spoils.userExp;
        const double price = asked["autoSale"] == 1 ? sell(player, spoils) : 0;
        sold += price;
        fought.push_back({{"num", std::ssize(fought) + 1},
                          {"addHeroExp", spoils.heroExp},
                          {"money", spoils.gold + price},
                          {"bonusItemList", rowsOf(spoils)}});
        const Value given = give(player, spoils);
        found.insert(found.end(), given.list().begin(), given.list().end());
    }
    const Value reply{{"tNum", std::ssize(fought)},
                      {"tBMoney", gold},
                      {"tSMoney", sold},
                      {"addItemList", found},
                      {"battleArr", fought},
                      {"sale", asked["autoSale"]},
                      {"full", std::ssize(fought) < wanted ? 1 : 0}};
    reply.set("tHeroExp", train(player, heroExp));
    learn(player, userExp, reply);
    return reply;
}

Value sweepElite(Player& player, const Value& asked) {
    Value::List swept;
    double userExp = 0;
    int full = 0, tired = 0;
    for (const Value& stage : rows("s_elitebattle_hunt").list()) {
        const int map = stage["map_id"].asInt(), stamina = stage["physicalstrength"].asInt();
        if (stage["chapter_id"] != asked["chapterId"] || !maySweepElite(player, map)) continue;
        if (bagIsFull(player)) full = 1;
        if (player.info()[money::STAMINA].asInt() < stamina) tired = 1;
        if (full || tired) break;
        player.pay(money::STAMINA, stamina);
        Spoils spoils = eliteSpoils(map);
        player.earn(money::GOLD, spoils.gold);
        userExp += spoils.userExp;
        const Value heroes = train(player, spoils.heroExp);
        const double price = asked["isSale"] == 1 ? sell(player, spoils) : 0;
        const Value given = give(player, spoils);
        swept.push_back({{"pointId", map},
                         {"addPackageList", given},
                         {"heroExpList", heroes},
                         {"addHeroExp", spoils.heroExp},
                         {"money", spoils.gold + price}});
        winElite(player, map);
    }
    check(!swept.empty() || (!full && !tired), full ? BAG_FULL : TOO_LITTLE_STAMINA);
    check(!swept.empty(), CONDITION_NOT_MET);
    const Value reply{
        {"pointList", swept}, {"isSale", asked["isSale"]},           {"ep", full},
        {"es", tired},        {"money", player.info()[money::GOLD]}, {"phy", player.info()[money::STAMINA]}};
    learn(player, userExp, reply);
    return reply;
}

Value againBattle(Player& player, const Value& asked) {
    switch (asked["pveType"].asInt()) {
    case CAMPAIGN: return sweepCampaign(player, asked);
    case ELITE: return sweepElite(player, asked);
    case RENOWN: return sweepRenown(player, asked);
    case HERO_STAGE: return sweepHeroStage(player, asked);
    default: refuse(IMPOSSIBLE);
    }
}

// The handbook has a page for each monster that he has met.
Value monsterFrigure(Player& player, const Value& asked) {
    std::string seen = player.info()["seeMonster"].asText();
    const auto known = numbers(seen);
    for (const Value& kind : asked["monsterIds"].list()) {
        check(row("monster_inf", {{"base_id", kind}}).has(), IMPOSSIBLE);
        if (!std::ranges::count(known, kind.asInt())) seen += (seen.empty() ? "" : ",") + kind.asText();
    }
    player.info().set("seeMonster", seen);
    return Value::Map();
}

const Commands commands{{"frigureAction!monsterFrigure", monsterFrigure},
                        {"battle!enterHuntPlace", enterHuntPlace},
                        {"battle!impose", impose},
                        {"battle!forceImpose", forceImpose},
                        {"battle!againBattle", againBattle}};

}   // namespace

}   // namespace zenka::server
