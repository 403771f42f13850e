// The arena: a ladder on which all who play on this server challenge each other, and many strangers. Whoever beats somebody
// above him takes his rank, and each day ends with a reward for the rank that one has then.
#include "server/arena.h"

#include "server/chance.h"
#include "server/command.h"
#include "server/common.h"
#include "server/daytime.h"
#include "server/fights.h"

#include <algorithm>
#include <cmath>
#include <ctime>

namespace zenka::server {

namespace {

constexpr int FREE_FIGHTS = 10;                    // a day
constexpr int MOST_AT_ONCE = 4, MORE_FIGHTS = 6;   // each one costs one more, up to so many; a VIP benefit
constexpr double REST = 300, QUIET = 6 * 3600.;    // seconds after a fight, and between two who come to him
constexpr std::size_t OPPONENTS = 5, LOGGED = 20;
constexpr int TOP = 10;
constexpr int OFFERED[] = {-1, -4, -9, 3, 8};   // from one's own rank; above 0 are those whom one should beat

enum Fought { ATTACKED = 1, DEFENDED = 2 };   // as the log names it

// ---- the ladder: numbers of strangers and ids of players, the best first. Who comes for the first time begins below all.

Value arena() {
    const Value arena = Common::now().part("arena");
    if (arena["ladder"].has()) return arena;
    Value::List all;
    for (int other = 1; other <= STRANGERS; ++other) all.push_back(other);
    arena.set("ladder", all);
    return arena;
}
Value::List ladder() {
    const Value all = arena()["ladder"];
    return all.list();
}

int rankOf(const Value::List& all, int who) {   // 0: he is not there
    const auto place = std::ranges::find(all, Value(who));
    return place == all.end() ? 0 : static_cast<int>(place - all.begin()) + 1;
}
int rankOf(int who) { return rankOf(ladder(), who); }
int whoHas(int rank) { return ladder()[static_cast<std::size_t>(rank - 1)].asInt(); }
bool isStranger(int who) { return who <= STRANGERS; }

void changePlaces(int rank, int other) {
    Value::List all = ladder();
    std::swap(all[static_cast<std::size_t>(rank - 1)], all[static_cast<std::size_t>(other - 1)]);
    arena().set("ladder", all);
}

const Player whoIs(const Player& player, int who) {
    if (who == player.id()) return player;
    return isStranger(who) ? strangerOf(who) : player.neighbours().look(who);
}

// Opponents and the ranking name players alike.
Value rowOf(const Player& player, int rank) {
    const int id = whoHas(rank);
    const Player who = whoIs(player, id);
    return {{"rankId", rank},
            {"userId", id},
            {"name", who.info()["userNickName"]},
            {"level", who.level()},
            {"img", pictureOf(who)}};
}

// Some above him and some below; at either end of the ladder the nearest ones take the place of those who are missing.
std::vector<int> opponentsOf(const Player& player) {
    const int own = rankOf(player.id()), last = static_cast<int>(std::ssize(ladder()));
    std::vector<int> ranks;
    const auto offer = [&](int rank) {
        if (ranks.size() < OPPONENTS && rank >= 1 && rank <= last && std::ranges::count(ranks, rank) == 0)
            ranks.push_back(rank);
    };
    for (const int away : OFFERED) offer(own + away);
    for (int away = 1; away <= static_cast<int>(OPPONENTS); ++away) offer(own - away), offer(own + away);
    return ranks;
}
// He may challenge whom he has seen there, although others may have changed the ranks meanwhile.
Value enemyList(Player& player) {
    Value::List rows, ids;
    for (const int rank : opponentsOf(player)) {
        rows.push_back(rowOf(player, rank));
        ids.push_back(whoHas(rank));
    }
    player.part("arena").set("offered", ids);
    return rows;
}

// ---- what has happened

std::string timeOf(const Player& player) {
    const auto now = static_cast<std::time_t>(player.now() + secondsAhead);
    char text[32];
    std::tm when{};
    return std::string(text, std::strftime(text, sizeof text, "%m-%d %H:%M", gmtime_r(&now, &when)));
}

void write(Player& player, Fought how, int other, bool won, bool moved) {
    const Value log = player.part("arena")["log"];
    Value::List rows = log.list();
    rows.push_back({{"1", timeOf(player)},
                    {"2", other},
                    {"3", whoIs(player, other).info()["userNickName"]},
                    {"4", won ? 1 : 0},
                    {"5", rankOf(player.id())},
                    {"6", moved ? 1 : 0},
                    {"7", static_cast<int>(how)}});
    if (rows.size() > LOGGED) rows.erase(rows.begin());
    player.part("arena").set("log", rows);
}
Value userArenaLog(const Player& player) {
    const Value log = player.part("arena")["log"];
    return log.list().empty() ? Value("") : Value{{"result", log}};
}

// The ranks of the day's end count, so they are written down before anybody changes them.
void settle(Player& player) {
    const Value all = arena(), own = player.part("arena");
    if (all["day"] != player.day()) {
        all.set("day", player.day());
        all.set("evening", Value::List(ladder()));
    }
    if (own["settled"] == player.day()) return;
    if (const int rank = rankOf(all["evening"].list(), player.id())) own.set("reward", rank);
    own.set("settled", player.day());
}

void enter(Player& player) {
    settle(player);
    if (rankOf(player.id()) > 0) return;
    Value::List all = ladder();
    all.push_back(player.id());
    arena().set("ladder", all);
    player.part("arena").set("visited", player.now());
    player.part("arena").set("log", Value::List());
}

// Whoever stands below him has come meanwhile.
void beChallenged(Player& player) {
    const Value arena = player.part("arena");
    const int own = rankOf(player.id());
    const bool isLong = player.now() - arena["visited"].asNumber() >= QUIET;
    arena.set("visited", player.now());
    const LineUp lineUp = lineUpOf(player);
    if (!isLong || own == std::ssize(ladder()) || lineUp.places.empty()) return;
    const int other = whoHas(own + 1);
    if (!isStranger(other)) return;   // he comes when he likes
    const bool lost = fightOut(lineUpOf(whoIs(player, other)), lineUp, dice()()).won;
    if (lost) changePlaces(own, own + 1);
    write(player, DEFENDED, other, !lost, lost);
}

// ---- its commands

double untilRested(const Player& player) { return player.until(player.part("arena")["restsUntil"]); }

double untilMidnight(const Player& player) {
    constexpr double DAY = 24 * 3600;
    return std::ceil(DAY - std::fmod(player.now() + secondsAhead, DAY));
}

Value intoArena(Player& player, const Value&) {
    enter(player);
    beChallenged(player);
    const Value today = player.today("arena");
    const int fought = today["fought"].asInt();
    return {{"userArenaInfo",
             {{"arenaCommonCount", std::max(0, FREE_FIGHTS - fought)},
              {"arenaExtraCount", today["bought"].asInt()},
              {"arenaExtraUsed", std::max(0, fought - FREE_FIGHTS)}}},
            {"leftTime", untilRested(player)},
            {"reward", {{"rank", rankOf(player.id())}, {"leftTime", untilMidnight(player)}}},
            {"enemyList", enemyList(player)},
            {"userArenaLog", userArenaLog(player)}};
}

Value playArena(Player& player, const Value& asked) {
    enter(player);
    const Value today = player.today("arena"), arena = player.part("arena"), offered = arena["offered"];
    const int fought = today["fought"].asInt();
    check(fought < FREE_FIGHTS + today["bought"].asInt(), DAY_LIMIT);
    check(untilRested(player) <= CLOCKS_APART, TOO_EARLY);
    const int other = asked["enemyId"].asInt(), own = rankOf(player.id()), rank = rankOf(other);
    check(rank > 0 && std::ranges::count(offered.list(), Value(other)) > 0, GONE);
    const LineUp lineUp = lineUpOf(player);
    check(!lineUp.places.empty(), CONDITION_NOT_MET);

    const Fight fight = fightOut(lineUp, lineUpOf(whoIs(player, other)), dice()());
    const bool moved = fight.won && rank < own;
    if (moved) changePlaces(own, rank);
    write(player, ATTACKED, other, fight.won, moved);
    if (!isStranger(other))
        player.neighbours().visit(other, [me = player.id(), won = fight.won, moved](Player& loser) {
            write(loser, DEFENDED, me, !won, moved);
        });
    today.set("fought", fought + 1);
    arena.set("restsUntil", player.now() + REST);

    const int gold = (fight.won ? 100 : 40) * player.level(), fame = fight.won ? 10 : 4;
    player.earn(money::GOLD, gold);
    player.earn(money::FAME, fame);
    const Value reply = fight.record;
    reply.set("rank", rankOf(player.id()));
    reply.set("leftTime", REST);
    reply.set("pvpreward", {{"money", gold}, {"reputation", fame}});
    if (fight.won) reply.set("enemyList", enemyList(player));   // else the window shows the last ones
    reply.set("userArenaLog", userArenaLog(player));
    return reply;
}

Value addExtraArenaCount(Player& player, const Value& asked) {
    const Value today = player.today("arena"), reply = Value::Map();
    const int bought = today["bought"].asInt();
    check(bought < vipBenefit(MORE_FIGHTS, player.vip()), DAY_LIMIT);
    player.payFor(ItemId::ARENA_CHALLENGE, std::min(bought + 1, MOST_AT_ONCE), asked, reply);
    today.set("bought", bought + 1);
    return reply;
}

Value clearCD(Player& player, const Value& asked) {
    check(untilRested(player) > 0, CONDITION_NOT_MET);
    const Value reply = Value::Map();
    player.payFor(ItemId::SOBERING_SOUP, 1, asked, reply);
    player.part("arena").remove("restsUntil");
    return reply;
}

Value topInfo(const Player& player, const Value&) { return {{"topInfo", arenaTop(player, TOP)}}; }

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
Value arenaReward(Player& player) {
    if (!player.part("arena")["settled"].has()) return {};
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
    for (int rank = 1; rows.size() < count && rank <= std::ssize(ladder()); ++rank) rows.push_back(rowOf(player, rank));
    return rows;
}

int arenaRank(int userId) {
    const int rank = rankOf(userId);
    return rank > 0 ? rank : static_cast<int>(std::ssize(ladder())) + 1;
}

}   // namespace zenka::server
