// The dragon escort. The neighbours' dragons fly by the clock, and everybody sees those of about his own level, and whoever
// else plays on this server. What a player does there, his own dragon and whom he has stopped, is his own part.
#include "server/chance.h"
#include "server/command.h"
#include "server/common.h"
#include "server/fights.h"
#include "server/friends.h"
#include "server/guilds.h"
#include "server/mail.h"
#include "server/people.h"

#include <algorithm>
#include <cmath>

namespace zenka::server {

namespace {

constexpr int MINUTE = 60;

struct Dragon {
    const char* name;
    int minutes, price;   // price: items for another one
    int gold, fame;       // for each level of its owner, and for all
};
constexpr Dragon DRAGONS[] = {{"纸龙", 5, 1, 200, 10},
                              {"布龙", 10, 1, 400, 20},
                              {"木龙", 15, 2, 700, 35},
                              {"铜龙", 20, 3, 1100, 60},
                              {"金龙", 30, 4, 1800, 100}};
constexpr int GRADES = std::size(DRAGONS), RISES_IN_A_HUNDRED = 60;

constexpr int ROBBERIES = 4, ESCORTS = 4, GUARDS = 2, WORSHIPS = 1;   // a day
constexpr int BETWEEN_ROBBERIES = 5 * MINUTE, MOST_ROBBED = 2;
constexpr double SHARE = 0.2, LESS_A_LEVEL = 0.02, CONSOLATION = 0.1;
constexpr double GUARDS_SHARE = 0.1;   // what a friend's help was worth, if nobody got at the dragon

// What each offering gives: fame for the player, experience for the dragon god.
struct Offering {
    int fame, experience;
};
constexpr Offering OFFERINGS[] = {{10, 10}, {100, 50}, {1000, 500}};
constexpr int GOLD_OFFERING = 10'000, EXPERIENCE_A_LEVEL = 200;
constexpr int CALL_LASTS = 10 * MINUTE, CALL_GOLD = 50'000, CALL_FAME = 500;
constexpr double MORE_WHILE_IT_FLIES = 0.5;

Value escort(const Player& player) { return player.part("escort"); }
int left(const Player& player, const char* what, int most) {
    return std::max(0, most - player.today("escort")[what].asInt());
}
void use(Player& player, const char* what) {
    const Value today = player.today("escort");
    today.set(what, today[what].asInt() + 1);
}

int gradeOf(const Player& player) { return std::max(1, escort(player)["grade"].asInt()); }   // from 1

struct Profit {
    int gold, fame;
};
Profit profitOf(int grade, int level, double more) {
    const Dragon& dragon = DRAGONS[grade - 1];
    return {toInt(dragon.gold * (10 + level) / 10 * (1 + more)), toInt(dragon.fame * (1 + more))};
}

// Whoever calls the god calls it for everybody.
Value call() { return Common::now().part("dragonCall"); }

// The god's level is good for all of the player's escorts, its flight for those of all players.
int godLevel(const Player& player) { return 1 + escort(player)["godExp"].asInt() / EXPERIENCE_A_LEVEL; }
double bonus(const Player& player) {
    return godLevel(player) / 100.0 + (player.until(call()["ends"]) > 0 ? MORE_WHILE_IT_FLIES : 0);
}

// ---- the neighbours

constexpr int NEIGHBOURS = 14, PAUSE = 4 * MINUTE, LONGEST = 30 * MINUTE;
struct Flight {
    int number = 0, turn = 0;   // of whom, and which of his
    int grade = 0;
    double begins = 0, ends = 0;
};

// The first of those whose levels are nearest to the player's.
int firstNeighbour(const Player& player) {
    int first = 1;
    while (first <= STRANGERS - NEIGHBOURS && levelOf(first + NEIGHBOURS / 2) > player.level()) ++first;
    return first;
}

// Everyone sends one dragon after the other, with a rest between them. Any few of them are spread over the whole of it.
Flight flightOf(const Player& player, int number) {
    constexpr int TURN = LONGEST + PAUSE;
    constexpr int LATER = 1261;   // the golden section of it
    const double since = player.now() + number * LATER;
    const int turn = static_cast<int>(std::fmod(std::floor(since / TURN), 1'000'000));
    std::minstd_rand chance(static_cast<unsigned>(number * 1'000'003 + turn));
    chance.discard(3);
    Flight flight{.number = number, .turn = turn, .grade = 1 + static_cast<int>(chance() % GRADES)};
    flight.begins = player.now() - std::fmod(since, TURN);
    flight.ends = flight.begins + DRAGONS[flight.grade - 1].minutes * MINUTE;
    return flight;
}

std::string nameOf(const Flight& flight) { return std::to_string(flight.number) + "/" + std::to_string(flight.turn); }

int timesRobbed(const Player& player, const Flight& flight) {
    const Value robbed = player.today("escort")["robbed"];
    return flight.turn % 5 / 4 + robbed[nameOf(flight)].asInt();   // others may have been there first
}

// ---- the road

struct Team {
    const Player owner;
    int grade = 0;
    Profit profit{};
    double ends = 0;
    int robbed = 0;                  // times
    int guard = 0;                   // the friend who watches over it; 0: nobody
    std::string guardName, flight;   // flight: a neighbour's, see nameOf()
};

Team teamOf(const Player& owner) {
    const Value own = escort(owner)["own"];
    return {.owner = owner,
            .grade = own["grade"].asInt(),
            .profit = {own["gold"].asInt(), own["fame"].asInt()},
            .ends = own["ends"].asNumber(),
            .robbed = static_cast<int>(std::ssize(own["robberies"].list())),
            .guard = own["guard"].asInt(),
            .guardName = own["guardName"].asText(),
            .flight = {}};
}
Team teamOf(const Player& player, const Flight& flight) {
    Team team{.owner = strangerOf(flight.number),
              .grade = flight.grade,
              .profit = profitOf(flight.grade, levelOf(flight.number), 0),
              .ends = flight.ends,
              .robbed = timesRobbed(player, flight),
              .guardName = {},
              .flight = nameOf(flight)};
    if (flight.turn % 3 != 0) return team;
    const Player guard = strangerOf(flight.number % STRANGERS + 1);
    team.guard = guard.id(), team.guardName = guard.info()["userNickName"].asText();
    return team;
}

// Whoever is on his way.
std::vector<Team> road(const Player& player) {
    std::vector<Team> all;
    for (int i = 0; i < NEIGHBOURS; ++i) all.push_back(teamOf(player, flightOf(player, firstNeighbour(player) + i)));
    for (const int id : player.neighbours().ids())
        if (id != player.id()) all.push_back(teamOf(player.neighbours().look(id)));
    all.push_back(teamOf(player));

    std::vector<Team> onTheirWay;
    for (const Team& team : all)
        if (team.ends > player.now() + (team.owner.id() == player.id() ? 0 : 1)) onTheirWay.push_back(team);
    return onTheirWay;
}

LineUp defenderOf(const Player& player, const Team& team) {
    if (team.guard == 0) return lineUpOf(team.owner);
    const bool isNeighbour = team.guard < 0 && !isOneOfThem(team.guard);
    return lineUpOf(isNeighbour ? strangerOf(-team.guard) : look(player, team.guard));
}

// ---- what replies have

void tellCall(const Player& player, const Value& reply) {
    const double flies = player.until(call()["ends"]);
    reply.set("leftCallTime", flies);
    if (flies == 0) return;
    reply.set("callPlayerName", call()["name"]);
    reply.set("callPlayerId", call()["by"]);
}

std::string guildNameOf(const Player& owner) { return isRealPlayer(owner.id()) ? guildOf(owner)["name"].asText() : ""; }

// Whom he has just stopped hears of it only after this reply.
void tellRoad(const Player& player, const Value& reply, int justRobbed = 0) {
    Value::List rows;
    for (const Team& team : road(player))
        rows.push_back({{"dartId", team.grade},
                        {"userId", team.owner.id()},
                        {"userName", team.owner.info()["userNickName"]},
                        {"userLevel", team.owner.level()},
                        {"friendId", team.guard},
                        {"friendName", team.guardName},
                        {"gangPs", guildNameOf(team.owner)},
                        {"robedNum", team.robbed + (team.owner.id() == justRobbed ? 1 : 0)},
                        {"goldProfit", team.profit.gold},
                        {"prestigeProfit", team.profit.fame},
                        {"endDartTime", std::ceil(team.ends)}});
    // The farthest first: each flies in the next of three lanes, so that those side by side are apart.
    std::ranges::sort(rows, {}, [&](const Value& row) {
        return (row["endDartTime"].asNumber() - player.now()) / DRAGONS[row["dartId"].asInt() - 1].minutes;
    });
    reply.set("curTime", std::floor(player.now() * 1000));
    reply.set("playerDartData", rows);
}

Value viewPanel(const Player& player, const Value&) {
    Value::List grades;
    for (const Dragon& dragon : DRAGONS) {
        const int grade = static_cast<int>(grades.size()) + 1;
        const auto [gold, fame] = profitOf(grade, player.level(), bonus(player));
        grades.push_back({{"dartId", grade},
                          {"time", dragon.minutes},
                          {"consumeNum", dragon.price},
                          {"goldProfit", gold},
                          {"prestigeProfit", fame},
                          {"dartName", dragon.name}});
    }
    const Value own = escort(player)["own"];
    const Value reply{{"leftRTS", left(player, "robberies", ROBBERIES)},
                      {"leftGTS", left(player, "guards", GUARDS)},
                      {"leftCTS", left(player, "escorts", ESCORTS)},
                      {"leftOTS", left(player, "worships", WORSHIPS)},
                      {"stayDartId", gradeOf(player)},
                      {"dartDataList", grades},
                      {"isFinishNotEnd", own.has() && own["ends"].asNumber() <= player.now()},
                      {"leftRobCdTime", player.until(escort(player)["mayRob"])}};
    tellRoad(player, reply);
    tellCall(player, reply);
    return reply;
}

Value refreshDartList(const Player& player, const Value&) {
    const Value reply = Value::Map();
    tellRoad(player, reply);
    tellCall(player, reply);
    return reply;
}

// ---- one's own

Value refreshOrCall(Player& player, const Value& asked) {
    const int grade = gradeOf(player);
    check(grade < GRADES, CONDITION_NOT_MET);
    const Value reply = Value::Map();
    if (asked["isCall"] == true) {
        player.payFor(ItemId::GOLDEN_DRAGON_CALL, 1, asked, reply);
        escort(player).set("grade", GRADES);
    } else {
        player.payFor(ItemId::DRAGON_WHISTLE, DRAGONS[grade - 1].price, asked, reply);
        const bool rises = between(1, 100) <= RISES_IN_A_HUNDRED;
        escort(player).set("grade", std::max(1, grade + (rises ? 1 : -1)));
    }
    reply.set("stayDartId", gradeOf(player));
    tellCall(player, reply);
    return reply;
}

Value setOff(Player& player) {
    check(!escort(player)["own"].has(), CLAIMED);
    check(left(player, "escorts", ESCORTS) > 0, DAY_LIMIT);
    const int grade = gradeOf(player);
    const auto [gold, fame] = profitOf(grade, player.level(), bonus(player));
    const Value own{
        {"grade", grade}, {"ends", player.now() + DRAGONS[grade - 1].minutes * MINUTE}, {"gold", gold}, {"fame", fame}};
    escort(player).set("own", own);
    escort(player).set("grade", 1);
    use(player, "escorts");
    return own;
}

Value started(const Player& player) {
    const Value reply{{"stayDartId", gradeOf(player)}, {"leftCTS", left(player, "escorts", ESCORTS)}};
    tellRoad(player, reply);
    tellCall(player, reply);
    return reply;
}

Value startDart(Player& player, const Value&) {
    setOff(player);
    return started(player);
}

// Who plays here himself has so many guards a day, whomever he helps; the neighbours have them for each player.
Value friendRow(const Player& player, int userId) {
    const Player guard = friendOf(player, userId);
    const Value helped = player.today("escort")["guarded"];
    return {{"friendId", userId},
            {"friendName", guard.info()["userNickName"]},
            {"friendLevel", guard.level()},
            {"leftGuardTimes", isOneOfThem(userId) ? std::max(0, GUARDS - helped[std::to_string(userId)].asInt())
                                                   : left(guard, "guards", GUARDS)}};
}

Value getFriendsInfo(const Player& player, const Value&) {
    Value::List friends;
    for (const int id : friendsOf(player)) friends.push_back(friendRow(player, id));
    const Value reply{{"friendData", friends}};
    tellCall(player, reply);
    return reply;
}

Value guardDart(Player& player, const Value& asked) {
    const int id = asked["friendId"].asInt();
    const Value guard = friendRow(player, id);
    check(guard["leftGuardTimes"].asInt() > 0, DAY_LIMIT);
    if (isOneOfThem(id)) {
        const Value guarded = mapIn(player.today("escort"), "guarded");
        guarded.set(std::to_string(id), guarded[std::to_string(id)].asInt() + 1);
    } else {
        player.neighbours().visit(id, [](Player& other) { use(other, "guards"); });
    }
    const Value own = setOff(player);
    own.set("guard", id);
    own.set("guardName", guard["friendName"]);
    return started(player);
}

// Besides those who play here, some of the neighbours try it on the way. Whoever guards the dragon fights them.
Value::List robberies(const Player& player, const Value& own) {
    Value::List all = own["robberies"].list();
    const LineUp defender = defenderOf(player, teamOf(player));
    for (int attempt = between(0, MOST_ROBBED - static_cast<int>(std::ssize(all))); attempt > 0; --attempt) {
        const Player robber = strangerOf(firstNeighbour(player) + between(NEIGHBOURS / 3, NEIGHBOURS - 1));
        if (!fightOut(lineUpOf(robber), defender, static_cast<std::uint32_t>(between(1, 1'000'000))).won) continue;
        all.push_back({{"robName", robber.info()["userNickName"]},
                       {"loseGold", toInt(own["gold"].asInt() * SHARE / 2)},
                       {"loseFame", toInt(own["fame"].asInt() * SHARE / 2)}});
    }
    return all;
}

void thank(const Player& player, const Value& own) {
    const int guard = own["guard"].asInt();
    if (guard <= 0) return;   // a neighbour helps for nothing
    player.neighbours().visit(guard, [me = player.info()["userNickName"].asText(),
                                      gold = toInt(own["gold"].asInt() * GUARDS_SHARE)](Player& other) {
        send(other, {.sender = me, .title = "龙到家了", .text = "一路有你看着。这份是你的。", .gold = gold});
    });
}

Value endDart(Player& player, const Value& asked) {
    const Value own = escort(player)["own"], reply = Value::Map();
    check(own.has(), GONE);
    const bool there = own["ends"].asNumber() <= player.now() + CLOCKS_APART;
    if (asked["isSpeed"] == true && !there) player.payFor(ItemId::TAILWIND_FLAG, 1, asked, reply);
    else check(there, TOO_EARLY);

    int gold = own["gold"].asInt(), fame = own["fame"].asInt();
    const Value::List robbed = robberies(player, own);
    for (const Value& robbery : robbed) gold -= robbery["loseGold"].asInt(), fame -= robbery["loseFame"].asInt();
    player.earn(money::GOLD, gold);
    player.earn(money::FAME, fame);
    reply.set("getGold", gold);
    reply.set("getPrestige", fame);
    reply.set("userDartId", own["grade"]);
    reply.set("robInfoList", robbed);
    if (robbed.empty()) thank(player, own);
    else reply.set("robedPlayerName", robbed.front()["robName"]);
    escort(player).remove("own");
    tellRoad(player, reply);
    tellCall(player, reply);
    return reply;
}

// ---- others'

void noteRobbery(Player& player, const Team& team, Profit taken) {
    if (!team.flight.empty()) {
        const Value robbed = mapIn(player.today("escort"), "robbed");
        return robbed.set(team.flight, robbed[team.flight].asInt() + 1);
    }
    player.neighbours().visit(team.owner.id(), [=, me = player.info()["userNickName"].asText()](Player& other) {
        const Value own = escort(other)["own"];
        if (!own["robberies"].has()) own.set("robberies", Value::List());
        own["robberies"].add({{"robName", me}, {"loseGold", taken.gold}, {"loseFame", taken.fame}});
    });
}

Value robDart(Player& player, const Value& asked) {
    check(left(player, "robberies", ROBBERIES) > 0, DAY_LIMIT);
    check(player.until(escort(player)["mayRob"]) == 0, TOO_EARLY);
    const std::vector<Team> all = road(player);
    const auto team =
        std::ranges::find(all, asked["robedId"].asInt(), [](const Team& each) { return each.owner.id(); });
    check(team != all.end(), GONE);
    check(team->owner.id() != player.id() && team->guard != player.id(), CONDITION_NOT_MET);
    check(team->robbed < MOST_ROBBED, GONE);   // others have been quicker

    const Fight fight =
        fightOut(lineUpOf(player), defenderOf(player, *team), static_cast<std::uint32_t>(between(1, 1'000'000)));
    const double share = std::max(0.0, SHARE - LESS_A_LEVEL * std::max(0, player.level() - team->owner.level())) *
                         (fight.won ? 1 : CONSOLATION);
    const Profit taken{toInt(team->profit.gold * share), toInt(team->profit.fame * share)};
    player.earn(money::GOLD, taken.gold);
    player.earn(money::FAME, taken.fame);
    use(player, "robberies");
    if (fight.won) noteRobbery(player, *team, taken);
    escort(player).set("mayRob", player.now() + BETWEEN_ROBBERIES);

    const Value reply{{"pvpData", fight.record},
                      {"leftRTS", left(player, "robberies", ROBBERIES)},
                      {"leftRobCdTime", BETWEEN_ROBBERIES},
                      {"robedDartId", team->grade},
                      {"robedName", team->owner.info()["userNickName"]},
                      {"getGold", taken.gold},
                      {"getPrestige", taken.fame}};
    tellRoad(player, reply, fight.won && team->flight.empty() ? team->owner.id() : 0);
    tellCall(player, reply);
    return reply;
}

// ---- the dragon god

void tellGod(const Player& player, const Value& reply) {
    reply.set("dragonLv", godLevel(player));
    reply.set("dragonExp", escort(player)["godExp"].asInt() % EXPERIENCE_A_LEVEL);
    reply.set("lvMaxExp", EXPERIENCE_A_LEVEL);
    reply.set("increase", godLevel(player));
}

Value viewDragon(const Player& player, const Value&) {
    const Value reply = Value::Map();
    tellGod(player, reply);
    tellCall(player, reply);
    return reply;
}

Value oblationDragon(Player& player, const Value& asked) {
    const int type = asked["type"].asInt();
    check(type >= 1 && type <= static_cast<int>(std::size(OFFERINGS)), IMPOSSIBLE);
    check(left(player, "worships", WORSHIPS) > 0, DAY_LIMIT);
    const Value reply = Value::Map();
    if (type == 1) {
        player.pay(money::GOLD, GOLD_OFFERING);
        reply.set("conSumeGold", GOLD_OFFERING);
    } else {
        player.payFor(type == 2 ? ItemId::DRAGON_SPIRIT_INCENSE : ItemId::DRAGON_SOUL_INCENSE, 1, asked, reply);
    }
    const auto [fame, experience] = OFFERINGS[type - 1];
    player.earn(money::FAME, fame);
    reply.set("getPrestige", fame);
    escort(player).set("godExp", escort(player)["godExp"].asInt() + experience);
    use(player, "worships");
    tellGod(player, reply);
    return reply;
}

Value callDragon(Player& player, const Value& asked) {
    check(player.until(call()["ends"]) == 0, TOO_EARLY);
    const Value reply{{"getGold", CALL_GOLD}, {"getPrestige", CALL_FAME}};
    player.payFor(ItemId::DRAGON_DRUM, 1, asked, reply);
    player.earn(money::GOLD, CALL_GOLD);
    player.earn(money::FAME, CALL_FAME);
    const Value now = call();
    now.set("ends", player.now() + CALL_LASTS);
    now.set("by", player.id());
    now.set("name", player.info()["userNickName"]);
    tellCall(player, reply);
    return reply;
}

const Commands commands{{"dart!viewPanel", viewPanel},
                        {"dart!refreshDartList", refreshDartList},
                        {"dart!refreshOrCall", refreshOrCall},
                        {"dart!startDart", startDart},
                        {"dart!getFriendsInfo", getFriendsInfo},
                        {"dart!guardDart", guardDart},
                        {"dart!endDart", endDart},
                        {"dart!robDart", robDart},
                        {"dart!viewDragon", viewDragon},
                        {"dart!oblationDragon", oblationDragon},
                        {"dart!callDragon", callDragon}};

}   // namespace

}   // namespace zenka::server
