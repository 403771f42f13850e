// Defence maps: towers that a player mans with his heroes, and monster teams that he leaves with others whom he has beaten.
#include "server/defence.h"

#include "server/battles.h"
#include "server/fights.h"

#include <algorithm>

namespace zenka::server {

namespace {

constexpr int DEFENCE = 5;   // a kind of battles besides those that the client names
constexpr int WON = 1, GOLD_A_LEVEL = 40;
constexpr int NEIGHBOURS = 20;
enum Reset { HERO = 1, FRUIT = 2 };

const Value& system(const Value& id) {
    const Value& known = row("s_play_system", {{"playSystemId", id}});
    check(known.has(), GONE);
    return known;
}

// Its towers by their places: "no", or fruit and hero.
Value towersOf(const Player& player, const Value& systemId) {
    return mapIn(player.part("defence"), system(systemId)["playSystemId"].asText());
}

std::string placeOf(const Value& systemId, const Value& towerId) {
    const auto towers = numbers(system(systemId)["allTowerId"]);
    const auto tower = std::ranges::find(towers, towerId.asInt());
    check(tower != towers.end(), GONE);
    return std::to_string(tower - towers.begin() + 1);
}

struct Manned {
    int fruit = 0, hero = 0;
};
Manned readTower(const Value& tower) {
    const auto parts = numbers(tower);
    return parts.size() == 2 ? Manned{parts[0], parts[1]} : Manned{};
}
void man(Player& player, const Value& towers, const std::string& place, const Manned& tower) {
    player.hero(tower.hero);   // one of his own, and he stands in one place
    for (const auto& [other, standing] : towers.map())
        if (readTower(standing).hero == tower.hero) towers.set(other, "no");
    towers.set(place, std::to_string(tower.fruit) + "," + std::to_string(tower.hero));
}

Value initPvpInfo(const Player& player, const Value&) {
    Value::List maps;
    for (const Value& known : rows("s_play_system").list())
        maps.push_back({{"play_systemId", known["playSystemId"].asInt()},
                        {"protectionPs", towersOf(player, known["playSystemId"])}});
    const Value teams = player.part("stations");
    return {{"userPlayProtectionList", maps},
            {"userPlayStationList", teams["list"].has() ? teams["list"] : Value(Value::List())}};
}

// Opens a tower, or mans one that is open.
Value openMapTower(Player& player, const Value& asked) {
    const Value towers = towersOf(player, asked["playSystemId"]);
    const std::string place = placeOf(asked["playSystemId"], asked["towerId"]);
    if (asked["userHeroId"].has()) {
        check(towers[place].has(), CONDITION_NOT_MET);
        man(player, towers, place, {asked["fruitType"].asInt(), asked["userHeroId"].asInt()});
        return Value::Map();
    }
    check(!towers[place].has(), CLAIMED);
    const Value& next = row("s_open_map_tower",
                            {{"play_system_id", asked["playSystemId"]}, {"open_number", std::ssize(towers.map()) + 1}});
    check(next.has() && player.level() >= next["user_level"].asInt(), LEVEL_TOO_LOW);
    towers.set(place, "no");
    return Value::Map();
}

Value resetFruitOrHero(Player& player, const Value& asked) {
    const Value towers = towersOf(player, asked["playSystemId"]);
    const std::string place = placeOf(asked["playSystemId"], asked["towerId"]);
    Manned tower = readTower(towers[place]);
    check(tower.hero != 0, CONDITION_NOT_MET);
    switch (asked["resetType"].asInt()) {
    case HERO: tower.hero = asked["userHeroId"].asInt(); break;
    case FRUIT: tower.fruit = asked["fruitType"].asInt(); break;
    default: refuse(IMPOSSIBLE);
    }
    man(player, towers, place, tower);
    return Value::Map();
}

Value cancelStationPlayPet(Player& player, const Value& asked) {
    const Value teams = player.part("stations");
    Value::List left = teams["list"].list();
    check(std::erase_if(left,
                        [&](const Value& team) {
                            return team["playSystemId"] == asked["playSystemId"] &&
                                   team["targetUserId"] == asked["targetUserId"];
                        }) > 0,
          GONE);
    teams.set("list", left);
    return Value::Map();
}

// ---- opponents

Value heroesOf(const Player& opponent) {
    Value::List heroes;
    const Value all = opponent.heroes();
    for (const Value& hero : all.list()) {
        const Strength strength = strengthOf(opponent, hero);
        heroes.push_back({{"id", hero["id"]},
                          {"heroId", hero["heroId"]},
                          {"heroName", row("s_hero", {{"hero_id", hero["heroId"]}})["hero_name"]},
                          {"exp", hero["exp"]},
                          {"level", hero["level"]},
                          {"attack", strength.attack},
                          {"hitRatio", strength.hit},
                          {"critRatio", strength.critical},
                          {"critDamage", strength.slay},
                          {"reduceDef", strength.breakArmour},
                          {"attackSpeed", strength.speed},
                          {"life", strength.life},
                          {"dodge", strength.dodge},
                          {"toughness", strength.toughness},
                          {"parry", strength.parry},
                          {"defense", strength.defence}});
    }
    return heroes;
}

const Player opponentOf(const Player& player, const Value& id) {
    const int number = -id.asInt();
    check(number >= 1 && number <= NEIGHBOURS, UNKNOWN_PLAYER);
    return strangerOf(number, std::max(1, player.level() + number % 5 - 2));
}
Value attributesOf(const Player& opponent) {
    return {{"userHeroList", heroesOf(opponent)}, {"userPackageList", opponent.bag()}};
}

Value targetUserHeroAttribute(const Player& player, const Value& asked) {
    system(asked["playSystemId"]);
    return attributesOf(opponentOf(player, asked["targetUserId"]));
}
Value elHeroAttribute(const Player& player, const Value&) {
    return attributesOf(opponentOf(player, -1 - player.day() % NEIGHBOURS));   // another one each day
}

// Whoever is placed or taken away while the own map is set up stays so.
const AfterCommand keepsTowers{[](Player& player, const Done& done) {
    if (done.command != "battle!buildTower" && done.command != "battle!buildTowers" &&
        done.command != "battle!saleTower")
        return;
    const Value battle = player.part("battle");
    if (battle["kind"] != DEFENCE || battle["target"] != player.id()) return;
    const Value towers = towersOf(player, battle["system"]);
    for (const auto& [place, tower] : towers.map()) towers.set(place, "no");
    for (const auto& [point, tower] : battle["towers"].map())
        towers.set(placeOf(battle["system"], point), tower["towerType"].asText() + "," + tower["userHeroId"].asText());
}};

const Commands commands{{"pvp!initPvpInfo", initPvpInfo},
                        {"pvp!openMapTower", openMapTower},
                        {"pvp!resetFruitOrHero", resetFruitOrHero},
                        {"pvp!cancelStationPlayPet", cancelStationPlayPet},
                        {"pvp!targetUserHeroAttribute", targetUserHeroAttribute},
                        {"emberlane!elHeroAttribute", elHeroAttribute}};

}   // namespace

Value enterDefence(Player& player, const Value& asked) {
    const Value& map = system(asked["playSystemId"]);
    check(map["mapId"] == asked["pointId"], IMPOSSIBLE);
    const Value reply = beginBattle(player, DEFENCE, map["mapId"].asInt(), 1), battle = player.part("battle");
    battle.set("system", map["playSystemId"]);
    battle.set("target", asked["targetUserId"]);

    const auto points = numbers(map["allTowerId"]);
    Value::List standing;
    const auto stand = [&](std::size_t place, const Value& fruit, const Value& hero) {
        standing.push_back({{"towerId", points[place]}, {"towerLevel", 1}, {"type", fruit}, {"userHeroId", hero}});
    };
    if (asked["targetUserId"] == player.id()) {
        const Value towers = towersOf(player, map["playSystemId"]), own = Value::Map();
        for (std::size_t place = 0; place < points.size(); ++place) {
            const Value& tower = towers[std::to_string(place + 1)];
            if (!tower.has()) continue;
            const auto [fruit, hero] = readTower(tower);
            stand(place, fruit, hero);
            if (hero) own.set(std::to_string(points[place]), {{"towerType", fruit}, {"userHeroId", hero}});
        }
        battle.set("towers", own);
    } else {
        const Player opponent = opponentOf(player, asked["targetUserId"]);
        const Value lineUp = opponent.heroes();
        const auto& heroes = lineUp.list();
        for (std::size_t place = 0; place < std::min(points.size(), heroes.size()); ++place)
            stand(place, heroes[place]["heroId"], heroes[place]["id"]);
    }
    reply.set("pointData", standing);
    return reply;
}

// Who has come through leaves a team there, and takes gold.
Value endDefence(Player& player, const Value& asked) {
    const Value battle = player.part("battle"), reply = Value::Map();
    check(battle["id"].has() && battle["kind"] == DEFENCE && battle["target"] == asked["targetUserId"], GONE);
    battle.remove("id");
    if (asked["resultType"] != WON || battle["target"] == player.id()) return reply;
    const double gold = GOLD_A_LEVEL * player.level();
    player.earn(money::GOLD, gold);
    reply.set("money", gold);
    const Value teams = player.part("stations");
    if (!teams["list"].has()) teams.set("list", Value::List());
    teams["list"].add({{"playSystemId", battle["system"]},
                       {"targetUserId", battle["target"]},
                       {"targetUserNick", opponentOf(player, battle["target"]).info()["userNickName"]}});
    return reply;
}

}   // namespace zenka::server
