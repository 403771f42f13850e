// What players do in guilds: look for one, found it, lead it, build it up.
#include "game/common/announced.h"
#include "server/arena.h"
#include "server/command.h"
#include "server/guilds.h"
#include "server/names.h"

#include <algorithm>
#include <cmath>

namespace zenka::server {

namespace {

constexpr int PRICE = 500'000, MOST_REQUESTS = 5, BUILDS = 5, PRAYERS = 3;

std::string ago(const Player& player, const Value& moment) {
    const double hours = (player.now() - moment.asNumber()) / 3600;
    if (hours < 1) return "刚刚";
    return hours < 24 ? std::to_string(static_cast<int>(hours)) + "小时前"
                      : std::to_string(static_cast<int>(hours / 24)) + "天前";
}

// The old guilds' members stand below all whom one meets there.
int arenaRankOf(const Value& userId) {
    constexpr unsigned BELOW = 200, OTHERS = 900;
    return isRealPlayer(userId) ? arenaRank(userId.asInt())
                                : static_cast<int>(BELOW + (userId.asUnsigned() * 7919U) % OTHERS);
}

Value recordOf(const Player& player, const Value& guild, const Value& member) {
    const bool today = member["day"] == player.day();
    return {{"userId", member["userId"]},
            {"userNickName", member["name"]},
            {"expLevel", member["level"]},
            {"userLevel", member["level"]},
            {"power", member["power"]},
            {"rank", arenaRankOf(member["userId"])},
            {"userLoginTime", ago(player, member["seen"])},
            {"sex", member["sex"]},
            {"img", member["img"]},
            {"unionId", guild["id"]},
            {"contribution", today ? member["contribution"] : Value(0)},
            {"totalContribution", member["total"]}};
}

// All guilds, the first in rank first.
std::vector<Value> ranking() {
    std::vector<Value> all;
    const Value list = guilds();
    for (const auto& [id, guild] : list.map()) all.push_back(guild);
    std::ranges::stable_sort(all, [](const Value& a, const Value& b) {
        return std::pair(a["level"].asInt(), a["exp"].asInt()) > std::pair(b["level"].asInt(), b["exp"].asInt());
    });
    return all;
}

// As the client reads it; the list of all guilds does without their members.
Value recordOf(const Player& player, const Value& guild, bool whole = true) {
    const auto all = ranking();
    const auto rank = std::ranges::find(all, guild["id"], [](const Value& each) { return each["id"]; }) - all.begin();
    Value::List members, buildings;
    std::string master;
    for (const Value& member : guild["members"].list()) {
        if (member["power"] == static_cast<int>(PRESIDENT)) master = member["name"].asText();
        if (whole) members.push_back(recordOf(player, guild, member));
    }
    for (const auto& [type, building] : guild["buildings"].map())
        buildings.push_back({{"52", type}, {"53", building["level"]}, {"54", building["exp"]}});
    return {{"unionId", guild["id"]},
            {"unionName", guild["name"]},
            {"masterName", master},
            {"level", guild["level"]},
            {"exp", guild["exp"]},
            {"count", guild["members"].list().size()},
            {"total", mostMembers(guild)},
            {"introduce", guild["introduce"]},
            {"comment", guild["comment"]},
            {"jx", guild["jx"]},
            {"rank", rank + 1},
            {"isRequest", applicationOf(player, guild) > 0 ? 1 : 0},
            {"transferTime", guild["transferred"].asInt()},
            {"createTime", guild["created"]},
            {"userUnionList", members},
            {"ps", {{"51", buildings}}}};
}

Value listOf(const Player& player, const std::vector<Value>& those) {
    Value::List rows;
    for (const Value& guild : those) rows.push_back(recordOf(player, guild, false));
    return rows;
}

Value mine(const Player& player) {
    const Value guild = guildOf(player);
    check(guild.has(), NO_SUCH_GUILD);
    return guild;
}
Value me(const Player& player) { return memberOf(mine(player), player.id()); }
Value any(const Player& player, const Value& id) {
    guildOf(player);   // there are some from now on
    const Value guild = guilds()[id.asText()];
    check(guild.has(), NO_SUCH_GUILD);
    return guild;
}
void checkRank(const Player& player, int lowest) { check(me(player)["power"].asInt() <= lowest, NO_RIGHT); }

int requestsLeft(const Player& player) {
    return std::max(0, MOST_REQUESTS - player.today("guild")["requests"].asInt());
}
bool mayFound(const Player& player) { return player.part("guild")["disbanded"] != player.day(); }

void contribute(const Player& player, const Value& member, int amount) {
    if (member["day"] != player.day()) member.set("day", player.day()), member.set("contribution", 0);
    member.set("contribution", member["contribution"].asInt() + amount);
    member.set("total", member["total"].asInt() + amount);
}

// ---- Looking for one

Value viewUnion(const Player& player, const Value& asked) {
    const Value own = guildOf(player), wantsList = asked["requestList"];
    if (own.has() && wantsList != 1)
        return {{"isEnter", 1}, {"unionInf", recordOf(player, own)}, {"requestList", wantsList}};
    const auto all = ranking();
    const int size = std::clamp(asked["pageSize"].asInt(), 1, 50), count = static_cast<int>(all.size());
    const int first = std::clamp(asked["pageNum"].asInt(), 0, count / size) * size,
              last = std::min(first + size, count);
    return {{"isEnter", 0},
            {"total", (count + size - 1) / size},
            {"leftRequestCount", requestsLeft(player)},
            {"canRequest", mayFound(player) ? 1 : 0},
            {"unionList", listOf(player, {all.begin() + first, all.begin() + last})},
            {"requestList", wantsList}};
}

Value searchUnion(const Player& player, const Value& asked) {
    guildOf(player);
    const std::string name = asked["unionName"].asText(), master = asked["masterName"].asText();
    std::vector<Value> found;
    for (const Value& guild : ranking())
        if (guild["name"].asText().find(name) != std::string::npos &&
            recordOf(player, guild, false)["masterName"].asText().find(master) != std::string::npos)
            found.push_back(guild);
    return {{"unionList", listOf(player, found)}};
}

Value viewUnionDetail(const Player& player, const Value& asked) {
    return {{"unionInf", recordOf(player, any(player, asked["unionId"]))}};
}

Value requestUnion(Player& player, const Value& asked) {
    const Value guild = any(player, asked["unionId"]), today = player.today("guild");
    check(!guildOf(player).has(), IN_A_GUILD);
    check(applicationOf(player, guild) == 0, ASKED_ALREADY);
    check(requestsLeft(player) > 0, DAY_LIMIT);
    check(static_cast<int>(guild["members"].list().size()) < mostMembers(guild), GUILD_FULL);
    today.set("requests", today["requests"].asInt() + 1);
    apply(player, guild);
    return {{"unionId", guild["id"]}};
}

Value cancelRequestUnion(Player& player, const Value& asked) {
    const Value guild = any(player, asked["unionId"]), today = player.today("guild");
    check(applicationOf(player, guild) > 0, GONE);
    withdraw(player.id(), guild);
    today.set("requests", std::max(0, today["requests"].asInt() - 1));
    return {{"unionId", guild["id"]}};
}

Value viewSelfUnionRequest(const Player& player, const Value&) {
    std::vector<Value> asked;
    guildOf(player);
    for (const Value& guild : ranking())
        if (applicationOf(player, guild) > 0) asked.push_back(guild);
    return {{"requestList", listOf(player, asked)}};
}

Value createUnion(Player& player, const Value& asked) {
    const std::string name = asked["unionName"].asText();
    check(!guildOf(player).has(), IN_A_GUILD);
    check(mayFound(player), DAY_LIMIT);
    check(isName(name), IMPOSSIBLE);
    check(std::ranges::none_of(ranking(), [&](const Value& guild) { return guild["name"] == name; }), GUILD_NAME_TAKEN);
    player.pay(money::GOLD, PRICE);
    return {{"money", PRICE}, {"unionInf", recordOf(player, found(player, name))}};
}

// ---- Leading it

void rewardSeat(Player& player, const Value& guild, const Value& own) {
    const int exp = own["sealed"].asInt(), fame = own["sealFame"].asInt();
    own.remove("sealed"), own.remove("sealFame");
    player.earn(money::FAME, fame);
    contribute(player, own, exp);
    const Value altar = guild["buildings"]["1"];
    Common::now().tip(player.id(), "sealDemon," + std::to_string(fame) + "," + std::to_string(exp) + "," +
                                       altar["exp"].asText() + "," + altar["level"].asText() + "," +
                                       std::to_string(exp) + ",1");
}

// Whoever must go has paid for his seat at the altar.
void sendAway(const Player& player, const Value& member) {
    const Value guild = mine(player), seats = guild["seats"], id = member["userId"];
    if (!isRealPlayer(id)) return;
    Common::now().tip(id.asInt(), "kickUnion");
    for (const Value& seat : seats.list())
        if (seat == id) owe(member, 0);
    if (member["sealed"].has())
        player.neighbours().visit(id.asInt(), [=](Player& other) { rewardSeat(other, guild, member); });
}

Value quitUnion(Player& player, const Value& asked) {
    const Value guild = mine(player), own = me(player);
    if (own["power"] == static_cast<int>(PRESIDENT)) {
        check(!asked["power"].has() || asked["power"] == own["power"], GONE);   // he has become it since he was asked
        const Value members = guild["members"];
        for (const Value& member : members.list())
            if (member["userId"] != player.id()) sendAway(player, member);
        disband(guild);
        player.part("guild").set("disbanded", player.day());
    } else {
        leave(guild, player.id());
        announce(guild, Announced::LEFT_GUILD, own, guild["name"].asText());
    }
    return Value::Map();
}

Value viewUnionRequest(const Player& player, const Value&) {
    checkRank(player, VICE_PRESIDENT);
    const Value guild = mine(player), waiting = guild["requests"];
    Value::List rows;
    for (const Value& who : waiting.list()) {
        const Value row = recordOf(player, guild, who);
        row.set("requestTime", who["time"].asNumber() * 1000);
        rows.push_back(row);
    }
    return {{"requestList", rows}};
}

void letIn(const Value& guild, const Value& who) {
    withdraw(who["userId"], guild);
    join(guild, who);
    announce(guild, Announced::JOINED_GUILD, who, guild["name"].asText());
}
void turnAway(const Value& guild, const Value& userId) {
    withdraw(userId, guild);
    if (isRealPlayer(userId)) Common::now().tip(userId.asInt(), "rejectUnion," + guild["name"].asText());
}

Value checkUnionRequest(const Player& player, const Value& asked) {
    checkRank(player, VICE_PRESIDENT);
    const Value guild = mine(player), requests = guild["requests"];
    const auto who =
        std::ranges::find(requests.list(), asked["requestUserId"], [](const Value& each) { return each["userId"]; });
    check(who != requests.list().end(), NO_APPLICANT);
    const Value applicant = *who;
    if (asked["agree"] == 1) {
        check(static_cast<int>(guild["members"].list().size()) < mostMembers(guild), GUILD_FULL);
        letIn(guild, applicant);
    } else {
        turnAway(guild, applicant["userId"]);
    }
    return {{"unionInf", recordOf(player, guild)}, {"requestUserId", applicant["userId"]}, {"agree", asked["agree"]}};
}

Value modifyComment(const Player& player, const Value& asked) {
    checkRank(player, VICE_PRESIDENT);
    constexpr std::size_t LONGEST = 280;   // bytes; the client's lines take seventy letters
    const Value guild = mine(player);
    for (const char* const field : {"jx", "comment", "introduce"}) {
        check(asked[field].asText().size() <= LONGEST, IMPOSSIBLE);
        guild.set(field, asked[field].asText());
    }
    return Value::Map();
}

Value other(const Player& player, const Value& memberId) {
    const Value member = memberOf(mine(player), memberId);
    check(member.has(), NOT_A_MEMBER);
    check(member["userId"] != player.id(), IMPOSSIBLE);
    return member;
}

Value transferUnion(const Player& player, const Value& asked) {
    checkRank(player, PRESIDENT);
    const Value guild = mine(player), next = other(player, asked["memberId"]);
    check(next["power"] == static_cast<int>(VICE_PRESIDENT), CONDITION_NOT_MET);
    check(guild["transferred"] != player.day(), DAY_LIMIT);
    guild.set("transferred", player.day());
    me(player).set("power", static_cast<int>(VICE_PRESIDENT));
    next.set("power", static_cast<int>(PRESIDENT));
    announce(guild, Announced::GUILD_HANDED_OVER, me(player),
             next["userId"].asText() + "_" + next["name"].asText() + "_" + next["sex"].asText(), next["name"].asText());
    return {{"unionInf", recordOf(player, guild)}};
}

Value kickUnion(const Player& player, const Value& asked) {
    checkRank(player, VICE_PRESIDENT);
    const Value guild = mine(player), gone = other(player, asked["memberId"]);
    check(gone["power"].asInt() > me(player)["power"].asInt(), NO_RIGHT);
    sendAway(player, gone);
    leave(guild, gone["userId"]);
    return {{"memberId", gone["userId"]}};
}

Value changePower(const Player& player, const Value& asked) {
    constexpr int MOST_VICE_PRESIDENTS = 2;
    checkRank(player, PRESIDENT);
    const Value guild = mine(player), who = other(player, asked["memberId"]), members = guild["members"];
    const int before = who["power"].asInt(), after = std::min<int>(asked["power"].asInt(), MEMBER);
    check(after >= VICE_PRESIDENT, IMPOSSIBLE);
    const auto vices = std::ranges::count(members.list(), Value(static_cast<int>(VICE_PRESIDENT)),
                                          [](const Value& each) { return each["power"]; });
    check(after != VICE_PRESIDENT || vices < MOST_VICE_PRESIDENTS, CONDITION_NOT_MET);
    who.set("power", after);
    constexpr const char* NAMES[] = {"", "会长", "副会长", "精英会员", "会员"};
    announce(guild, after < before ? Announced::PROMOTED : Announced::DEMOTED, who, NAMES[after]);
    if (after > before && isRealPlayer(who["userId"]))
        Common::now().tip(who["userId"].asInt(), "downPower," + std::to_string(after));
    return {{"memberId", who["userId"]}, {"power", after}};
}

Value unionLog(const Player& player, const Value&) { return {{"unionLogList", mine(player)["log"]}}; }

// ---- Its buildings

int left(const Player& player, const char* what, int most) {
    return std::max(0, most - player.today("guild")[what].asInt());
}
void use(Player& player, const char* what) {
    const Value today = player.today("guild");
    today.set(what, today[what].asInt() + 1);
}

Value getUnionFlag(const Player& player, const Value&) {
    const Value guild = mine(player), today = player.today("guild");
    const auto state = [&](int type, bool done, int after) -> Value {
        return {
            {"type", type}, {"level", guild["buildings"][std::to_string(type)]["level"]}, {"state", done ? after : 0}};
    };
    return {{"unionLevel", guild["level"]},
            {"activeList", Value::List{state(ALTAR, today["sealed"].has(), 1),
                                       state(STATUE, left(player, "prayed", PRAYERS) == 0, 2)}}};
}

Value viewUnionActive(const Player& player, const Value&) { return {{"unionInf", recordOf(player, mine(player))}}; }

Value viewDemonPlatform(const Player& player, const Value&) {
    const Value guild = mine(player), seats = guild["seats"];
    Value::List seated;
    for (const Value& seat : seats.list()) seated.push_back(recordOf(player, guild, memberOf(guild, seat)));
    return {{"unionInf", recordOf(player, guild)},
            {"remainingTimes", left(player, "altarBuilds", BUILDS)},
            {"userUnionList", seated}};
}

Value sealDemon(Player& player, const Value&) {
    const Value guild = mine(player), today = player.today("guild"), own = me(player);
    const Value& altar =
        row("s_union_building", {{"type", static_cast<int>(ALTAR)}, {"level", guild["buildings"]["1"]["level"]}});
    check(guild["level"].asInt() >= altar["open_level"].asInt(), CLOSED);
    check(!today["sealed"].has(), DAY_LIMIT);
    player.pay(money::GOLD, altar["cost_gold"].asNumber());
    today.set("sealed", 1);
    sitDown(guild, own, player.now());
    const int missing = static_cast<int>(SEATS - guild["seats"].list().size());
    if (missing < static_cast<int>(SEATS)) announce(guild, Announced::SEATS_LEFT, own, std::to_string(missing));
    return {{"clear", guild["seats"].list().empty() ? 1 : 0}, {"costGold", altar["cost_gold"]}};
}

Value inviteSeal(const Player& player, const Value&) {
    const Value guild = mine(player);
    guild.set("invited", 1);
    guild.set("nextSeat", player.now() + 5);
    say(guild, me(player), "封魔台还差" + std::to_string(SEATS - guild["seats"].list().size()) + "个人，谁来？");
    return Value::Map();
}

// With gold, or ten times as much with stone, which ingots buy.
Value buildUnion(Player& player, const Value& asked) {
    constexpr int OF_STONE = 10;
    const Value guild = mine(player), reply = Value::Map();
    const int type = asked["type"].asInt();
    check(type == ALTAR || type == STATUE, CLOSED);
    const char* const builds = type == ALTAR ? "altarBuilds" : "statueBuilds";
    check(left(player, builds, BUILDS) > 0, DAY_LIMIT);
    const Value& step =
        row("s_union_building", {{"type", type}, {"level", guild["buildings"][std::to_string(type)]["level"]}});
    const bool stone = asked["newMoneyType"].has();
    if (stone) player.payFor(ItemId::GUILD_STONE, 1, asked, reply);
    else player.pay(money::GOLD, step["cost_gold"].asNumber());
    use(player, builds);

    const int times = stone ? OF_STONE : 1, exp = step["get_exp"].asInt() * times,
              fame = step["get_reputation"].asInt() * times;
    player.earn(money::FAME, fame);
    contribute(player, me(player), exp);
    build(guild, type, exp, player.now());
    build(guild, THE_GUILD, exp, player.now());
    const Value building = guild["buildings"][std::to_string(type)];
    reply.set("type", type);
    reply.set("contribution", exp);
    reply.set("reputation", fame);
    reply.set("costGold", stone ? Value(0) : step["cost_gold"]);
    reply.set("buildExp", Value::List{Value{{"type", 0}, {"exp", guild["exp"]}, {"level", guild["level"]}},
                                      Value{{"type", type}, {"exp", building["exp"]}, {"level", building["level"]}}});
    return reply;
}

Value viewCenser(const Player& player, const Value&) {
    const Value guild = mine(player);
    return {{"unionInf", recordOf(player, guild)},
            {"remainingTimes", left(player, "statueBuilds", BUILDS)},
            {"leftPrayCount", left(player, "prayed", PRAYERS)},
            {"unionLogList", guild["incense"]}};
}

Value prayCenser(Player& player, const Value& asked) {
    struct Grade {
        int gold, sticks, fame;
    };
    constexpr Grade GRADES[] = {{10'000, 0, 10}, {0, 1, 100}, {0, 5, 1000}};
    const int grade = asked["type"].asInt();
    check(grade >= 1 && grade <= std::ssize(GRADES), IMPOSSIBLE);
    check(left(player, "prayed", PRAYERS) > 0, DAY_LIMIT);
    const auto& [gold, sticks, base] = GRADES[grade - 1];
    const Value guild = mine(player), reply = Value::Map();
    player.pay(money::GOLD, gold);
    if (sticks) player.payFor(ItemId::GUILD_INCENSE, sticks, asked, reply);
    use(player, "prayed");

    const int fame = base * (9 + guild["buildings"]["2"]["level"].asInt()) / 10, contribution = fame / 2;
    player.earn(money::FAME, fame);
    contribute(player, me(player), contribution);
    log(guild, INCENSE_LOG, me(player), {grade, fame, contribution}, player.now());
    reply.set("costGold", gold);
    reply.set("leftPrayCount", left(player, "prayed", PRAYERS));
    reply.set("reputation", fame);
    reply.set("contribution", contribution);
    reply.set("unionLogList", guild["incense"]);
    return reply;
}

// ---- What others do meanwhile

// Old guilds answer whoever has applied; to those of players somebody comes who wants to join.
void answerApplications(const Player& player) {
    const Value list = guilds();
    for (const auto& [id, guild] : list.map()) {
        const double since = applicationOf(player, guild);
        if (since == 0 || !guild["answers"].has() || player.now() - since < guild["answers"].asNumber()) continue;
        if (guild["letsIn"].asInt() != 0) return letIn(guild, memberFrom(player));
        return turnAway(guild, player.id());
    }
}

const Meanwhile life{[](Player& player) {
    const Value data = Common::now().part("guilds");
    if (data["list"].map().empty()) return;   // nobody has asked for guilds yet
    const Value guild = guildOf(player);
    if (!guild.has()) return answerApplications(player);

    const Value own = memberOf(guild, player.id()), now = memberFrom(player);
    for (const char* const seen : {"name", "level", "sex", "img"}) own.set(seen, now[seen]);
    if (player.now() - own["seen"].asNumber() > 600) own.set("seen", player.now());
    goOn(guild, player.now());
    if (own["sealed"].has()) rewardSeat(player, guild, own);
}};

const Commands commands{{"union!viewUnion", viewUnion},
                        {"union!searchUnion", searchUnion},
                        {"union!viewUnionDetail", viewUnionDetail},
                        {"union!requestUnion", requestUnion},
                        {"union!cancelRequestUnion", cancelRequestUnion},
                        {"union!viewSelfUnionRequest", viewSelfUnionRequest},
                        {"union!createUnion", createUnion},
                        {"union!quitUnion", quitUnion},
                        {"union!viewUnionRequest", viewUnionRequest},
                        {"union!checkUnionRequest", checkUnionRequest},
                        {"union!modifyComment", modifyComment},
                        {"union!transferUnion", transferUnion},
                        {"union!kickUnion", kickUnion},
                        {"union!changePower", changePower},
                        {"union!log", unionLog},
                        {"union!getUnionFlag", getUnionFlag},
                        {"union!viewUnionActive", viewUnionActive},
                        {"union!viewDemonPlatform", viewDemonPlatform},
                        {"union!sealDemon", sealDemon},
                        {"union!inviteSeal", inviteSeal},
                        {"union!buildUnion", buildUnion},
                        {"union!viewCenser", viewCenser},
                        {"union!prayCenser", prayCenser}};

}   // namespace

int guildIdOf(const Player& player) {
    const Value guild = guildOf(player);
    return guild.has() ? guild["id"].asInt() : 0;
}

}   // namespace zenka::server
