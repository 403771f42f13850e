// The world boss: twice a day, for half an hour. The neighbours hit it all the time; who joins hits it, too. The chat says
// when it comes and how it went.
#include "game/common/announced.h"
#include "runtime/files/json.h"
#include "server/chance.h"
#include "server/command.h"
#include "server/common.h"
#include "server/daytime.h"

#include <algorithm>
#include <cmath>

namespace zenka::server {

namespace {

constexpr int HOUR = 3600, DAY = 24 * HOUR, MINUTE = 60;

struct Activity {
    int id, hour;
    const char *boss, *about;
    int level, needed;   // the boss's, and the player's
};
constexpr Activity ACTIVITIES[] = {{1, 12, "打呼噜的山", "中午，城外。打不过就喊它起床。", 30, 20},
                                   {2, 20, "没睡醒的山", "晚上，城外。它起来找水喝。", 40, 25}};
constexpr int LASTS = 30 * MINUTE, READY = 5 * MINUTE;   // it sleeps for the first minutes
enum State { NOT_YET = 1, OPEN = 2, OVER = 3 };

constexpr double LIFE_A_LEVEL = 100'000;
struct Neighbour {
    int id;
    const char* name;
    int gender;
    double share;   // of its life, by the end
};
constexpr Neighbour NEIGHBOURS[] = {
    {9001, "赵阿满", 1, 0.21}, {9002, "钱小秋", 0, 0.17}, {9003, "孙石头", 1, 0.12}, {9004, "李半夏", 0, 0.08}};

constexpr int REVIVES_AFTER = 60;
constexpr int MOST_CHEERS = 10, CHEER_GOLD = 2000, CHEER_INGOTS = 5;
constexpr double CHEER = 0.1;
enum Money { GOLD = 1, INGOTS = 3 };
enum Rebirth { FOR_NOTHING, NORMAL, SUPER };
constexpr int HITS = 3;   // as much as each cheer a player's line-up does to it, for each level of his

const Activity& known(const Value& id) {
    const auto* const found = std::ranges::find(ACTIVITIES, id.asInt(), &Activity::id);
    check(found != std::end(ACTIVITIES), GONE);
    return *found;
}

double sinceBegin(const Player& player, const Activity& activity) {
    const double today = std::fmod(player.now() + secondsAhead, DAY);
    return today - activity.hour * HOUR;
}
State stateOf(const Player& player, const Activity& activity) {
    const double since = sinceBegin(player, activity);
    return since < 0 ? NOT_YET : since < LASTS ? OPEN : OVER;
}

// What he has done there today.
Value own(const Player& player, const Activity& activity) {
    return mapIn(player.today("worldBoss"), std::to_string(activity.id));
}
Value joined(const Player& player, const Value& asked) {
    const Activity& activity = known(asked["activityId"]);
    check(stateOf(player, activity) == OPEN, CLOSED);
    const Value all = own(player, activity);
    check(all["joined"].has(), CONDITION_NOT_MET);
    return all;
}

double lifeOf(const Activity& activity) { return activity.level * LIFE_A_LEVEL; }
double shareOfTime(const Player& player, const Activity& activity) {
    return std::clamp((sinceBegin(player, activity) - READY) / (LASTS - READY), 0.0, 1.0);
}
double lifeLeft(const Player& player, const Activity& activity) {
    double left = lifeOf(activity) - own(player, activity)["output"].asInt();
    for (const Neighbour& each : NEIGHBOURS) left -= lifeOf(activity) * each.share * shareOfTime(player, activity);
    return std::max(0.0, std::floor(left));
}

void tellRanks(const Player& player, const Activity& activity, const Value& reply) {
    const double life = lifeOf(activity), output = own(player, activity)["output"].asInt();
    struct Hitter {
        int id;
        std::string name;
        double output;
    };
    std::vector<Hitter> all{{player.id(), player.info()["userNickName"].asText(), output}};
    for (const Neighbour& each : NEIGHBOURS)
        all.push_back({each.id, each.name, std::floor(life * each.share * shareOfTime(player, activity))});
    std::ranges::stable_sort(all, std::ranges::greater(), &Hitter::output);
    Value::List ranks;
    for (const Hitter& each : all)
        ranks.push_back({{"userId", each.id},
                         {"name", each.name},
                         {"output", each.output},
                         {"outputPrecent", each.output / life},
                         {"rankId", std::ssize(ranks) + 1}});
    reply.set("outputRank", ranks);
    reply.set("output", output);
    reply.set("outputPercent", output / life);
}

void tellCheers(const Value& all, const Value& reply) {
    const int level = all["cheers"].asInt();
    reply.set("isMax", level >= MOST_CHEERS ? 1 : 0);
    reply.set("encourageLv", level);
    reply.set("buffAdd", level * CHEER);
    reply.set("nextGold", (level + 1) * CHEER_GOLD);
    reply.set("nextOmoney", (level + 1) * CHEER_INGOTS);
    reply.set("nextRatio", toInt((level + 1) * CHEER * 100));
}

Value load(const Player& player, const Value&) {
    Value::List activities;
    for (const Activity& each : ACTIVITIES)
        activities.push_back({{"activityId", each.id},
                              {"bossName", each.boss},
                              {"bossLv", each.level},
                              {"status", int{stateOf(player, each)}},
                              {"openTime", std::to_string(each.hour) + ":00"},
                              {"closeTime", std::to_string(each.hour) + ":" + std::to_string(LASTS / MINUTE)},
                              {"desc", each.about},
                              {"isDoll", own(player, each)["doll"].asInt()},
                              {"requireLv", each.needed}});
    return {{"activityInfo", activities}};
}

Value checkOpen(const Player& player, const Value&) {
    Value::List open;
    for (const Activity& each : ACTIVITIES)
        if (stateOf(player, each) == OPEN)
            open.push_back({{"activityId", each.id}, {"requireLv", each.needed}, {"bossName", each.boss}});
    return {{"activity", open}};
}

Value join(Player& player, const Value& asked) {
    const Activity& activity = known(asked["activityId"]);
    check(stateOf(player, activity) == OPEN, CLOSED);
    check(player.level() >= activity.needed, LEVEL_TOO_LOW);
    const Value all = own(player, activity);
    check(!all["doll"].has(), CLAIMED);
    all.set("joined", 1);

    const double since = sinceBegin(player, activity);
    Value::List joiners{{{"userId", player.id()}, {"gender", 1}, {"name", player.info()["userNickName"]}}};
    for (const Neighbour& each : NEIGHBOURS)
        joiners.push_back({{"userId", each.id}, {"gender", each.gender}, {"name", each.name}});
    const Value reply{{"attackcd", 0},
                      {"countDown", std::max(0.0, std::ceil(READY - since))},
                      {"closeCountDown", std::ceil(LASTS - since)},
                      {"joiners", joiners},
                      {"rebirthTime", player.until(all["backAt"])},
                      {"isDead", player.until(all["backAt"]) > 0 ? 1 : 0},
                      {"bossId", activity.id},
                      {"nowHp", lifeLeft(player, activity)},
                      {"maxHp", lifeOf(activity)},
                      {"level", activity.level}};
    tellCheers(all, reply);
    tellRanks(player, activity, reply);
    return reply;
}

Value attack(Player& player, const Value& asked) {
    const Value all = joined(player, asked);
    const Activity& activity = known(asked["activityId"]);
    check(sinceBegin(player, activity) >= READY && player.until(all["backAt"]) == 0, TOO_EARLY);
    check(lifeLeft(player, activity) > 0, GONE);

    const int level = player.level();
    const double hit = std::floor(level * level * HITS * (1 + all["cheers"].asInt() * CHEER) * between(90, 110) / 100);
    all.set("output", all["output"].asInt() + std::min(hit, lifeLeft(player, activity)));
    all.set("backAt", player.now() + REVIVES_AFTER);
    const int gold = level * 100, fame = 5;
    player.earn(money::GOLD, gold);
    player.earn(money::FAME, fame);
    const Value reply{{"rebirthTime", REVIVES_AFTER},
                      {"nowHp", lifeLeft(player, activity)},
                      {"addMoney", gold},
                      {"addReputation", fame}};
    tellRanks(player, activity, reply);
    return reply;
}

Value rebirth(Player& player, const Value& asked) {
    const Value all = joined(player, asked), reply{{"rebirthType", asked["rebirthType"]}};
    switch (asked["rebirthType"].asInt()) {
    case FOR_NOTHING: check(player.until(all["backAt"]) == 0, TOO_EARLY); break;
    case NORMAL: player.payFor(ItemId::GINGER_SOUP, 1, asked, reply); break;
    case SUPER: player.payFor(ItemId::GINSENG_SOUP, 1, asked, reply); break;
    default: refuse(IMPOSSIBLE);
    }
    all.remove("backAt");
    return reply;
}

Value encourage(Player& player, const Value& asked) {
    const Value all = joined(player, asked), reply = Value::Map();
    const int level = all["cheers"].asInt() + 1;
    check(level <= MOST_CHEERS, DAY_LIMIT);
    switch (asked["moneyType"].asInt()) {
    case GOLD:
        player.pay(money::GOLD, level * CHEER_GOLD);
        reply.set("costGold", level * CHEER_GOLD);
        break;
    case INGOTS: player.buy(level * CHEER_INGOTS, asked, reply); break;
    default: refuse(IMPOSSIBLE);
    }
    all.set("cheers", level);
    tellCheers(all, reply);
    return reply;
}

Value useDoll(Player& player, const Value& asked) {
    const Activity& activity = known(asked["activityId"]);
    const Value all = own(player, activity), reply{{"activityId", activity.id}};
    check(stateOf(player, activity) != OVER, CLOSED);
    check(!all["doll"].has() && !all["joined"].has(), CLAIMED);
    player.payFor(ItemId::STRAW_MAN, 1, asked, reply);
    all.set("doll", 1);
    return reply;
}

// ---- the news of it

void announce(const Player& player, const Activity& activity, int what) {
    constexpr int SYSTEM = 3, ANNOUNCEMENT = 2;
    constexpr std::size_t BEST = 3;
    Value::List best;
    const Value ranks = Value::Map();
    tellRanks(player, activity, ranks);
    for (const Value& each : ranks["outputRank"].list())
        if (best.size() < BEST)
            best.push_back({{"userId", each["userId"]},
                            {"userName", each["name"]},
                            {"rankId", each["rankId"]},
                            {"percent", std::round(each["outputPrecent"].asNumber() * 100)}});
    std::string message = activity.about;
    if (what != Announced::BOSS_COMES) message = writeJson({{"top3", best}});
    Common::now().tell(player.id(), {{"channel", SYSTEM},
                                     {"msgType", ANNOUNCEMENT},
                                     {"actionId", what},
                                     {"objectId", std::to_string(activity.id)},
                                     {"objectName", activity.boss},
                                     {"message", message}});
}

// Whoever signs in while it is there hears of it, too, as soon as his chat is connected.
const AtLogin arrives{[](Player& player, const Value&) {
    player.part("worldBoss").set("since", player.now());
    player.part("worldBoss").set("heardOf", Value::Map());
}};

const Meanwhile news{[](Player& player) {
    constexpr double CONNECTS = 10;   // seconds
    const Value part = player.part("worldBoss"), heardOf = part["heardOf"];
    if (!heardOf.has() || player.now() < part["since"].asNumber() + CONNECTS) return;
    for (const Activity& each : ACTIVITIES) {
        const std::string id = std::to_string(each.id);
        const bool isOpen = stateOf(player, each) == OPEN, isFelled = isOpen && lifeLeft(player, each) <= 0;
        const bool isThere = isOpen && !isFelled;
        if (isThere == heardOf[id].has()) continue;
        announce(player, each,
                 isThere    ? Announced::BOSS_COMES
                 : isFelled ? Announced::BOSS_FELLED
                            : Announced::BOSS_LEAVES);
        if (isThere) heardOf.set(id, 1);
        else heardOf.remove(id);
    }
}};

const Commands commands{{"wboss!load", load},      {"wboss!check", checkOpen}, {"wboss!join", join},
                        {"wboss!attack", attack},  {"wboss!rebirth", rebirth}, {"wboss!encourage", encourage},
                        {"wboss!useDoll", useDoll}};

}   // namespace

}   // namespace zenka::server
