// Where heroes train: the starlight pool raises their attributes, the academy their levels.
#include "server/chance.h"
#include "server/command.h"

#include <algorithm>
#include <array>
#include <numeric>

namespace zenka::server {

namespace {

// ---- The starlight pool

constexpr int POOL = 9, WITH_STONES = 43;   // the last: a VIP benefit
constexpr int CRITICAL_PERCENT = 10;
constexpr std::array ATTRIBUTES{"strength", "agile", "wisdom", "brave", "physique"};

const Value& priceOf(int total) {
    const auto& steps = rows("s_train_property_consume_prop").list();
    const auto next =
        std::ranges::find_if(steps, [=](const Value& step) { return step["added_total_value"].asInt() > total; });
    return next == steps.begin() ? steps.front() : *(next - 1);
}

// One or two of those that can still rise gain a few points; never more than the player's level allows.
void gain(Player& player, const Value& hero, std::vector<int> points, const Value& reply, int most) {
    const int cap = row("s_role_level_property", {{"user_lv", player.level()}})["max_value"].asInt();
    std::vector<std::size_t> rising;
    for (std::size_t i = 0; i < ATTRIBUTES.size(); ++i)
        if (points[i] < cap) rising.push_back(i);
    check(!rising.empty(), LEVEL_TOO_LOW);
    std::ranges::shuffle(rising, dice());
    rising.resize(std::min<std::size_t>(rising.size(), static_cast<std::size_t>(between(1, 2))));

    const bool critical = between(1, 100) <= CRITICAL_PERCENT;
    for (const std::size_t i : rising) {
        const int gained = std::min(cap - points[i], between(1, most) * (critical ? 2 : 1));
        points[i] += gained;
        reply.set(ATTRIBUTES[i], gained);
    }
    std::string trained;
    for (const int each : points) trained += (trained.empty() ? "" : ",") + std::to_string(each);
    hero.set("trainProperty", trained);
    reply.set("isCrit", critical ? 1 : 0);
}

std::vector<int> pointsOf(const Value& hero) {
    std::vector<int> points = numbers(hero["trainProperty"]);
    points.resize(ATTRIBUTES.size());
    return points;
}
int sum(const std::vector<int>& points) { return std::accumulate(points.begin(), points.end(), 0); }

Value trainHeroPropertyByGold(Player& player, const Value& asked) {
    check(asked["userBuildingId"] == POOL, GONE);
    const Value hero = player.hero(asked["userHeroId"]), reply = Value::Map();
    const auto points = pointsOf(hero);
    const double price = priceOf(sum(points))["consume_gold_count"].asNumber();
    player.pay(money::GOLD, price);
    gain(player, hero, points, reply, 2);
    reply.set("needMoney", price);
    return reply;
}

Value trainHeroProperty(Player& player, const Value& asked) {
    check(asked["userBuildingId"] == POOL, GONE);
    check(vipBenefit(WITH_STONES, player.vip()) > 0, VIP_TOO_LOW);
    const Value hero = player.hero(asked["userHeroId"]), reply = Value::Map();
    const auto points = pointsOf(hero);
    const int stones = priceOf(sum(points))["consume_prop_count"].asInt();
    player.payFor(ItemId::TRAINING_STONE, stones, asked, reply);
    gain(player, hero, points, reply, 4);
    return reply;
}

// ---- The academy: a hero takes a place for some hours

constexpr int ACADEMY = 5;
constexpr int FREE_PLACES = 1, HOUR = 3600;

Value academy(const Player& player) {
    const Value academy = player.part("academy");
    if (!academy["places"].has()) academy.set("places", FREE_PLACES), academy.set("heroes", Value::Map());
    return academy;
}

double left(const Player& player, const Value& training) {
    return std::max(0.0, training["until"].asNumber() - player.now());
}

// What he has learned so far.
double learned(const Player& player, const Value& training) {
    const int hours = training["hours"].asInt();
    const double worth = (hours == 2 ? 1 : hours == 4 ? 0.85 : 0.7) * (training["type"] == 0 ? 1 : 1.2);
    return training["perHour"].asNumber() * worth * (hours - left(player, training) / HOUR);
}

Value viewTrainHero(const Player& player, const Value&) {
    const Value academy = server::academy(player), heroes = academy["heroes"];
    Value::List all;
    for (const auto& [id, training] : heroes.map())
        all.push_back({{"heroId", player.hero(id)["heroId"]},   // he may have grown meanwhile
                       {"leftTime", left(player, training)},
                       {"type", training["type"]},
                       {"hours", training["hours"]}});
    return {{"cellCount", academy["places"]}, {"trainList", all}};
}

Value trainHero(Player& player, const Value& asked) {
    const Value academy = server::academy(player), hero = player.hero(asked["userHeroId"]);
    const std::string id = hero["id"].asText();
    const int hours = asked["trainHour"].asInt();
    check(asked["userBuildingId"] == ACADEMY && (hours == 2 || hours == 4 || hours == 8), IMPOSSIBLE);
    check(!academy["heroes"][id].has(), CLAIMED);
    check(static_cast<int>(academy["heroes"].map().size()) < academy["places"].asInt(), CONDITION_NOT_MET);
    if (asked["moneyType"] == 0) player.pay(money::GOLD, hours * 1000);
    else player.take(ItemId::TRAINING_INCENSE, hours / 2);

    const Value levels = player.part("town")["levels"];
    const int level = levels.has() ? levels.list()[ACADEMY].asInt() : 1;
    academy["heroes"].set(id, {{"until", player.now() + hours * HOUR},
                               {"hours", hours},
                               {"type", asked["moneyType"]},
                               {"perHour", 200 * level}});   // as the building's own row says
    return Value::Map();
}

Value leaveAcademy(Player& player, const Value& asked, const Value& reply) {
    const Value heroes = academy(player)["heroes"], hero = player.hero(asked["userHeroId"]);
    const Value training = heroes[hero["id"].asText()];
    player.train(hero, learned(player, training));
    heroes.remove(hero["id"].asText());
    reply.set("exp", hero["exp"]);
    reply.set("level", hero["level"]);
    return reply;
}

Value trainingOf(const Player& player, const Value& asked) {
    const Value training = academy(player)["heroes"][player.hero(asked["userHeroId"])["id"].asText()];
    check(training.has(), GONE);
    return training;
}

Value endHeroTrainTime(Player& player, const Value& asked) {
    check(left(player, trainingOf(player, asked)) <= 1, TOO_EARLY);   // the client counts whole seconds
    return leaveAcademy(player, asked, Value::Map());
}

Value clearHeroTrainTime(Player& player, const Value& asked) {
    const Value training = trainingOf(player, asked), reply = Value::Map();
    player.payFor(ItemId::WAKING_TEA, 1, asked, reply);
    training.set("until", player.now());
    return leaveAcademy(player, asked, reply);
}

Value openHeroTrainCell(Player& player, const Value& asked) {
    const Value academy = server::academy(player);
    const Value& place = row("s_hero_train_cell", {{"cell_id", academy["places"]}});
    check(place.has() && asked["userBuildingId"] == ACADEMY, CONDITION_NOT_MET);
    const Value reply = Value::Map();
    player.pay(money::GOLD, place["gold"].asNumber());
    player.payFor(ItemId::WORK_BADGE, 1, asked, reply);
    academy.set("places", academy["places"].asInt() + 1);
    return reply;
}

// Enough souls bring their hero.
Value callUpHero(Player& player, const Value& asked) {
    const Value& hero = row("s_recruit_hero", {{"soul_id", asked["itemId"]}});
    check(hero.has(), IMPOSSIBLE);
    player.take(asked["itemId"], hero["soul_count"].asInt());
    return player.recruit(hero["hero_id"]);
}

Value trainHeroStage(Player& player, const Value& asked) {
    const Value hero = player.hero(asked["userHeroId"]);
    const Value& next = row("s_hero_stage", {{"hero_id", hero["heroId"]}});
    check(next.has(), CONDITION_NOT_MET);
    hero.set("heroId", next["next_id"]);
    return {{"heroId", next["next_id"]}};
}

const Commands commands{{"starlight!trainHeroPropertyByGold", trainHeroPropertyByGold},
                        {"starlight!trainHeroProperty", trainHeroProperty},
                        {"build!viewTrainHero", viewTrainHero},
                        {"build!trainHero", trainHero},
                        {"build!endHeroTrainTime", endHeroTrainTime},
                        {"build!clearHeroTrainTime", clearHeroTrainTime},
                        {"build!openHeroTrainCell", openHeroTrainCell},
                        {"build!callUpHero", callUpHero},
                        {"build!trainHeroStage", trainHeroStage}};

}   // namespace

}   // namespace zenka::server
