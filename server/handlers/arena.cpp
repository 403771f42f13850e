// The arena: a ladder on which players challenge each other. Whoever beats somebody above him takes his rank, and each
// day ends with a reward for the rank that one has then.
#include "server/arena.h"

#include "server/chance.h"
#include "server/command.h"
#include "server/daytime.h"
#include "server/fights.h"

#include <algorithm>
#include <cmath>
#include <ctime>

namespace zenka::server {

namespace {

constexpr int OTHERS = 80, WEAKEST = 5, STRONGEST = 60;    // players on the ladder, and their levels
constexpr int FREE_FIGHTS = 10;                            // a day
constexpr int CHALLENGE = 1120035, SOBER_SOUP = 1120031;   // what one more costs, and to fight again at once
constexpr int MOST_AT_ONCE = 4, MORE_FIGHTS = 6;           // each one costs one more, up to so many; a VIP benefit
constexpr double REST = 300, QUIET = 6 * 3600.;            // seconds after a fight, and between two who come to him
constexpr std::size_t OPPONENTS = 5, LOGGED = 20;
constexpr int TOP = 10;
constexpr int ABOVE[] = {1, 2, 4, 7, 11};   // ranks above one's own who can be challenged

enum Fought { ATTACKED = 1, DEFENDED = 2 };   // as the log names it

// ---- the ladder: numbers of strangers, the best first. The player is 0, and begins below them all.

Value ladder(const Player& player) {
    const Value arena = player.part("arena");
    if (!arena["ladder"].has()) {
        Value::List all;
        for (int other = 1; other <= OTHERS; ++other) all.push_back(other);
        all.push_back(0);
        arena.set("ladder", all);
        arena.set("settled", player.day());
        arena.set("visited", player.now());
        arena.set("log", Value::List());
    }
    return arena["ladder"];
}

int rankOf(const Player& player, int who) {
    const Value all = ladder(player);
    const auto place = std::ranges::find(all.list(), Value(who));
    check(place != all.list().end(), GONE);
    return static_cast<int>(place - all.list().begin()) + 1;
}
int whoHas(const Player& player, int rank) {
    const Value all = ladder(player);
    return all.list()[static_cast<std::size_t>(rank - 1)].asInt();
}

void changePlaces(const Player& player, int rank, int other) {
    const Value now = ladder(player);
    Value::List all = now.list();
    std::swap(all[static_cast<std::size_t>(rank - 1)], all[static_cast<std::size_t>(other - 1)]);
    player.part("arena").set("ladder", all);
}

Player stranger(int number) {
    return strangerOf(number, STRONGEST - (number - 1) * (STRONGEST - WEAKEST) / (OTHERS - 1));
}

// Opponents and the ranking name players alike.
Value rowOf(const Player& player, int rank) {
    const int number = whoHas(player, rank);
    const Player who = number == 0 ? player : stranger(number);
    return {{"rankId", rank},
            {"userId", number == 0 ? player.id() : number},
            {"name", who.info()["userNickName"]},
            {"level", who.level()},
            {"img", pictureOf(who)}};
}

// Some above him, each stronger than the last; whoever stands near the top meets those below him, too.
std::vector<int> opponentsOf(const Player& player) {
    const int own = rankOf(player, 0);
    std::vector<int> ranks;
    for (const int above : ABOVE)
        if (own > above) ranks.push_back(own - above);
    for (int rank = own + 1; ranks.size() < OPPONENTS && rank <= OTHERS + 1; ++rank) ranks.push_back(rank);
    return ranks;
}
Value enemyList(const Player& player) {
    Value::List rows;
    for (const int rank : opponentsOf(player)) rows.push_back(rowOf(player, rank));
    return rows;
}

// ---- what has happened

std::string timeOf(const Player& player) {
    const auto now = static_cast<std::time_t>(player.now() + secondsAhead);
    char text[32];
    std::tm when{};
    return std::string(text, std::strftime(text, sizeof text, "%m-%d %H:%M", gmtime_r(&now, &when)));
}

void write(const Player& player, Fought how, int other, bool won, int before) {
    const Value log = player.part("arena")["log"];
    Value::List rows = log.list();
    const int rank = rankOf(player, 0);
    rows.push_back({{"1", timeOf(player)},
                    {"2", other},
                    {"3", stranger(other).info()["userNickName"]},
                    {"4", won ? 1 : 0},
                    {"5", rank},
                    {"6", rank != before ? 1 : 0},
                    {"7", static_cast<int>(how)}});
    if (rows.size() > LOGGED) rows.erase(rows.begin());
    player.part("arena").set("log", rows);
}
Value userArenaLog(const Player& player) {
    const Value log = player.part("arena")["log"];
    return log.list().empty() ? Value("") : Value{{"result", log}};
}

// The rank at the day's end counts, so it is looked up before anything changes it.
void settle(const Player& player) {
    const int rank = rankOf(player, 0);
    const Value arena = player.part("arena");
    if (arena["settled"] == player.day()) return;
    arena.set("settled", player.day());
    arena.set("reward", rank);
}

// Whoever stands below him has come meanwhile.
void beChallenged(const Player& player) {
    const Value arena = player.part("arena");
    const int own = rankOf(player, 0);
    const bool isLong = player.now() - arena["visited"].asNumber() >= QUIET;
    arena.set("visited", player.now());
    const LineUp lineUp = lineUpOf(player);
    if (!isLong || own > OTHERS || lineUp.places.empty()) return;
    const int other = whoHas(player, own + 1);
    const bool lost = fightOut(lineUpOf(stranger(other)), lineUp, dice()()).won;
    if (lost) changePlaces(player, own, own + 1);
    write(player, DEFENDED, other, !lost, own);
}

// ---- its commands

double untilRested(const Player& player) {
    const double until = player.part("arena")["restsUntil"].has() ? player.part("arena")["restsUntil"].asNumber() : 0;
    return std::ceil(std::max(0., until - player.now()));
}

double untilMidnight(const Player& player) {
    constexpr double DAY = 24 * 3600;
    return std::ceil(DAY - std::fmod(player.now() + secondsAhead, DAY));
}

Value intoArena(Player& player, const Value&) {
    settle(player);
    beChallenged(player);
    const Value today = player.today("arena");
    const int fought = today["fought"].asInt();
    return {{"userArenaInfo",
             {{"arenaCommonCount", std::max(0, FREE_FIGHTS - fought)},
              {"arenaExtraCount", today["bought"].asInt()},
              {"arenaExtraUsed", std::max(0, fought - FREE_FIGHTS)}}},
            {"leftTime", untilRested(player)},
            {"reward", {{"rank", rankOf(player, 0)}, {"leftTime", untilMidnight(player)}}},
            {"enemyList", enemyList(player)},
            {"userArenaLog", userArenaLog(player)}};
}

Value playArena(Player& player, const Value& asked) {
    settle(player);
    const Value today = player.today("arena"), arena = player.part("arena");
    const int fought = today["fought"].asInt();
    check(fought < FREE_FIGHTS + today["bought"].asInt(), DAY_LIMIT);
    check(untilRested(player) == 0, TOO_EARLY);
    const int other = asked["enemyId"].asInt(), own = rankOf(player, 0), rank = rankOf(player, other);
    check(std::ranges::count(opponentsOf(player), rank) > 0, GONE);
    const LineUp lineUp = lineUpOf(player);
    check(!lineUp.places.empty(), CONDITION);

    const Fight fight = fightOut(lineUp, lineUpOf(stranger(other)), dice()());
    if (fight.won && rank < own) changePlaces(player, own, rank);
    write(player, ATTACKED, other, fight.won, own);
    today.set("fought", fought + 1);
    arena.set("restsUntil", player.now() + REST);

    const int gold = (fight.won ? 100 : 40) * player.level(), fame = fight.won ? 10 : 4;
    player.earn(money::GOLD, gold);
    player.earn(money::FAME, fame);
    const Value reply = fight.record;
    reply.set("rank", rankOf(player, 0));
    reply.set("leftTime", REST);
    reply.set("pvpreward", {{"money", gold}, {"reputation", fame}});
    reply.set("enemyList", enemyList(player));
    reply.set("userArenaLog", userArenaLog(player));
    return reply;
}

Value addExtraArenaCount(Player& player, const Value& asked) {
    const Value today = player.today("arena"), reply = Value::Map();
    const int bought = today["bought"].asInt();
    check(bought < vipBenefit(MORE_FIGHTS, player.vip()), DAY_LIMIT);
    player.payFor(CHALLENGE, std::min(bought + 1, MOST_AT_ONCE), asked, reply);
    today.set("bought", bought + 1);
    return reply;
}

Value clearCD(Player& player, const Value& asked) {
    check(untilRested(player) > 0, CONDITION);
    const Value reply = Value::Map();
    player.payFor(SOBER_SOUP, 1, asked, reply);
    player.part("arena").remove("restsUntil");
    return reply;
}

Value topInfo(Player& player, const Value&) { return {{"topInfo", arenaTop(player, TOP)}}; }

Value claimReward(Player& player, const Value&) {
    const Value reward = arenaReward(player);
    check(reward.has(), CLAIMED);
    player.part("arena").remove("reward");
    player.earn(money::GOLD, reward["money"].asNumber());
    player.earn(money::FAME, reward["reputation"].asNumber());
    return reward;
}

const Commands commands{{"arena!intoArena", intoArena},     {"arena!topInfo", topInfo},
                        {"arena!arenaReward", claimReward}, {"arena!addExtraArenaCount", addExtraArenaCount},
                        {"arena!clearCD", clearCD},         {"pvp!playArena", playArena}};

}   // namespace

// Only who has been there has a rank.
Value arenaReward(const Player& player) {
    if (!player.part("arena")["ladder"].has()) return {};
    settle(player);
    const Value rank = player.part("arena")["reward"];
    if (!rank.has()) return {};
    for (const Value& band : rows("s_arena_reward").list())
        if (band["begin_rank"].asInt() <= rank.asInt() &&
            (band["end_rank"] == -1 || rank.asInt() <= band["end_rank"].asInt()))
            return {{"rank", rank}, {"money", band["money"]}, {"reputation", band["reputation"]}};
    return {};
}

Value arenaTop(const Player& player, std::size_t count) {
    Value::List rows;
    for (int rank = 1; rows.size() < count && rank <= OTHERS + 1; ++rank) rows.push_back(rowOf(player, rank));
    return rows;
}

}   // namespace zenka::server
