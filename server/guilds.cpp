#include "server/guilds.h"

#include "server/chance.h"
#include "server/command.h"

#include <algorithm>
#include <cmath>

namespace zenka::server {

namespace {

constexpr double MINUTE = 60, HOUR = 60 * MINUTE, DAY = 24 * HOUR;
constexpr std::size_t LOG_LINES = 30;
constexpr int FAME_OF_A_SEAL = 120;   // as the altar promises
constexpr int GUILD_CHANNEL = 12, ANNOUNCES = 2;

// Those that were here before any player. Some let in whoever asks, after a moment; others don't.
struct Old {
    const char *name, *about, *notice;
    int level, members;
    double answers;   // seconds after an application
    bool letsIn;
};
constexpr Old OLD[] = {{"打更人夜宵会", "打更的都来。不打更的，带碗来。", "今晚是馄饨，别迟到。", 9, 44, 20, true},
                       {"灯油互助会", "谁家灯油不够，喊一声。", "灯油账本在第三块砖后面。", 8, 50, 20, true},
                       {"鹅七亲友团", "只收和鹅打过照面的人。", "鹅今天心情不好，绕着走。", 7, 38, 30, false},
                       {"守檐人", "石守檐说：人少可以，灯不能少。", "换岗时请把汤喝完。", 6, 33, 15, true},
                       {"萝卜地", "白天种地，晚上守城。", "谁拔了我的萝卜，放回去。", 5, 21, 25, true},
                       {"没睡醒", "起得来的都不要。", "早会改到下午。", 4, 17, 40, false},
                       {"纸鸢社", "风大的日子上房顶集合。", "雷雨天更要集合。", 3, 12, 10, true},
                       {"半夜还亮灯", "还没睡的，进来坐。", "茶在桌上，自己倒。", 2, 8, 12, true},
                       {"新开张", "刚开张，板凳还是借的。", "谁会做板凳？", 1, 4, 8, true}};
constexpr const char* TALK[] = {"封魔台还差人，谁有空？",         "今天的香我上过了。",   "谁家的鹅又进来了？",
                                "灯油还剩半桶，够用到后天。",     "汤在炉子上，自己盛。", "我先去守一圈城，回来聊。",
                                "有人看见我的伞吗？它自己走了。", "明天灯会，记得带灯。"};

Value all() {
    const Value all = Common::now().part("guilds");
    for (const char* const map : {"list", "of", "asked"})
        if (!all.find(map)) all.set(map, Value::Map());
    return all;
}

Value somebody(int level, double now) {
    const Value data = all();
    data.set("people", data["people"].asInt() + 1);
    const int id = -10'000 - data["people"].asInt();
    const auto& names = rows("randomName").list();
    const auto any = [&](const char* column) {
        return names[static_cast<std::size_t>(between(0, static_cast<int>(names.size()) - 1))][column].asText();
    };
    const int sex = between(0, 1);   // 0: hers
    const auto& heroes = rows("s_hero").list();
    const std::string face = heroes[static_cast<std::size_t>(between(2, 40))]["icon_id"].asText();
    const int contribution = between(10, 400) * level;
    return {{"userId", id},
            {"name", any("familyName") + any(sex ? "manName" : "womanName")},
            {"level", std::clamp(10 + 5 * level + between(-6, 8), 8, 90)},
            {"sex", sex},
            {"img", face},
            {"power", static_cast<int>(MEMBER)},
            {"contribution", 0},
            {"total", contribution},
            {"seen", now - between(0, 30) * HOUR}};
}

Value newGuild(const std::string& name, int level, double now) {
    const Value data = all();
    data.set("last", data["last"].asInt() + 1);
    const int id = data["last"].asInt();
    const Value guild{{"id", id},
                      {"name", name},
                      {"level", level},
                      {"exp", 0},
                      {"introduce", ""},
                      {"comment", ""},
                      {"jx", ""},
                      {"created", now},
                      {"lived", now},
                      {"talked", now},
                      {"asked", now},
                      {"members", Value::List()},
                      {"requests", Value::List()},
                      {"log", Value::List()},
                      {"incense", Value::List()},
                      {"buildings",
                       {{"1", {{"level", std::max(1, level / 2)}, {"exp", 0}}},
                        {"2", {{"level", std::max(1, level / 2)}, {"exp", 0}}}}},
                      {"seats", Value::List()},
                      {"nextSeat", now + 5 * MINUTE}};
    data["list"].set(std::to_string(id), guild);
    return guild;
}

void makeOld(double now) {
    for (const Old& old : OLD) {
        const Value guild = newGuild(old.name, old.level, now);
        guild.set("introduce", old.about), guild.set("comment", old.notice);
        guild.set("answers", old.answers), guild.set("letsIn", old.letsIn);
        for (int i = 0; i < old.members; ++i) {
            const Value member = somebody(old.level, now);
            member.set("power", static_cast<int>(i == 0 ? PRESIDENT : i < 3 ? VICE_PRESIDENT : i < 7 ? ELITE : MEMBER));
            guild["members"].add(member);
        }
        for (int hours = 9; hours > 0; --hours) {
            const Value member = guild["members"].list()[static_cast<std::size_t>(between(0, old.members - 1))];
            const int grade = between(1, 3), fame = static_cast<int>(std::pow(10, grade));
            log(guild, INCENSE_LOG, member, {grade, fame, fame / 2}, now - hours * HOUR * 1.7);
        }
    }
}

Value anyIdle(const Value& guild) {   // of those who are always there; nothing: all of them sit
    std::vector<Value> idle;
    const Value members = guild["members"], seats = guild["seats"];
    for (const Value& member : members.list())
        if (!isRealPlayer(member["userId"]) && std::ranges::count(seats.list(), member["userId"]) == 0)
            idle.push_back(member);
    return idle.empty() ? Value() : idle[static_cast<std::size_t>(between(0, static_cast<int>(idle.size()) - 1))];
}

void strike(const Value& map, const char* list, const auto& gone) {   // from a list of it
    Value::List left;
    const Value before = map[list];
    for (const Value& each : before.list())
        if (!gone(each)) left.push_back(each);
    map.set(list, left);
}

// Two guilds could once let in the same player. He stays where he leads, or else where he came last.
void putDoublesRight() {
    const Value list = all()["list"], of = all()["of"];
    const auto leads = [](const Value& guild, const Value& userId) {
        return memberOf(guild, userId)["power"] == static_cast<int>(PRESIDENT);
    };
    const Value::Map guilds = list.map();
    for (const auto& [id, guild] : guilds) {
        const Value members = guild["members"];
        for (const Value& member : members.list())
            if (const Value who = member["userId"];
                isRealPlayer(who) && leads(guild, who) && !leads(list[of[who.asText()].asText()], who))
                of.set(who.asText(), guild["id"]);
    }
    for (const auto& [id, guild] : guilds) {
        const auto isElsewhere = [&](const Value& userId) {
            return isRealPlayer(userId) && of[userId.asText()] != guild["id"];
        };
        strike(guild, "members", [&](const Value& member) { return isElsewhere(member["userId"]); });
        strike(guild, "seats", isElsewhere);
        strike(guild, "requests", [&](const Value& request) { return of[request["userId"].asText()].has(); });
        const Value left = guild["members"];
        if (left.list().empty()) list.remove(id);
        else if (std::ranges::none_of(left.list(), [&](const Value& each) { return leads(guild, each["userId"]); }))
            left.list().front().set("power", static_cast<int>(PRESIDENT));
    }
}

}   // namespace

Value guilds() { return all()["list"]; }

bool isRealPlayer(const Value& userId) { return userId.asInt() > 0; }

Value guildOf(const Player& player) {
    const Value list = guilds();
    if (list.map().empty()) makeOld(player.now());
    if (!all()["eachOnce"].has()) {
        putDoublesRight();
        all().set("eachOnce", true);
    }
    const Value id = all()["of"][std::to_string(player.id())];
    return id.has() ? guilds()[id.asText()] : Value();
}

Value memberOf(const Value& guild, const Value& userId) {
    const Value members = guild["members"];
    for (const Value& member : members.list())
        if (member["userId"] == userId) return member;
    return {};
}

Value memberFrom(const Player& player) {
    const Value info = player.info();
    std::string face = info["userAvatarImageUrl"].asText();
    if (const Value& hero = row("s_hero", {{"hero_id", face}}); hero.has()) face = hero["icon_id"].asText();
    return {{"userId", player.id()},
            {"name", info["userNickName"]},
            {"level", player.level()},
            {"sex", info["userAvatarImageUrl"] == 1001 ? 1 : 0},
            {"img", face},
            {"power", static_cast<int>(MEMBER)},
            {"contribution", 0},
            {"total", 0},
            {"seen", player.now()}};
}

int mostMembers(const Value& guild) { return 10 + 5 * guild["level"].asInt(); }

void join(const Value& guild, const Value& member) {
    guild["members"].add(member);
    if (!isRealPlayer(member["userId"])) return;
    const Value list = guilds();   // no other may let him in any more
    for (const auto& [id, other] : list.map()) withdraw(member["userId"], other);
    all()["of"].set(member["userId"].asText(), guild["id"]);
    all()["asked"].remove(member["userId"].asText());
}

void leave(const Value& guild, const Value& userId) {
    strike(guild, "members", [&](const Value& member) { return member["userId"] == userId; });
    strike(guild, "seats", [&](const Value& seat) { return seat == userId; });
    all()["of"].remove(userId.asText());
}

Value found(const Player& player, const std::string& name) {
    const Value guild = newGuild(name, 1, player.now());
    const Value founder = memberFrom(player);
    founder.set("power", static_cast<int>(PRESIDENT));
    join(guild, founder);
    return guild;
}

void disband(const Value& guild) {
    const Value members = guild["members"];   // as they were
    for (const Value& member : members.list()) leave(guild, member["userId"]);
    guilds().remove(guild["id"].asText());
}

// ---- Applications

double applicationOf(const Player& player, const Value& guild) {
    const Value when = all()["asked"][std::to_string(player.id())][guild["id"].asText()];
    return when.has() ? when.asNumber() : 0;
}

void apply(const Player& player, const Value& guild) {
    mapIn(all()["asked"], std::to_string(player.id())).set(guild["id"].asText(), player.now());
    const Value who = memberFrom(player);
    who.set("time", player.now());
    guild["requests"].add(who);
}

void withdraw(const Value& userId, const Value& guild) {
    strike(guild, "requests", [&](const Value& request) { return request["userId"] == userId; });
    if (const Value own = all()["asked"][userId.asText()]; own.has()) own.remove(guild["id"].asText());
}

// ---- What happens there

void log(const Value& guild, int type, const Value& member, std::initializer_list<Value> values, double now) {
    const Value line{{"type", type},         {"userId", member["userId"]}, {"userNickName", member["name"]},
                     {"sex", member["sex"]}, {"unionId", guild["id"]},     {"create_time", now * 1000}};
    int column = 0;
    for (const Value& value : values) line.set("col" + std::to_string(++column), value);
    for (const char* const place : {"log", "incense"}) {
        if (std::string_view(place) == "incense" && type != INCENSE_LOG) continue;
        Value::List lines{line};   // the latest first
        const Value before = guild[place];
        for (const Value& each : before.list())
            if (lines.size() < LOG_LINES) lines.push_back(each);
        guild.set(place, lines);
    }
}

void build(const Value& guild, int building, int experience, double now) {
    const Value what = building == THE_GUILD ? guild : guild["buildings"][std::to_string(building)];
    const int before = what["level"].asInt();
    int level = before, exp = what["exp"].asInt() + experience;
    for (;; ++level) {
        const Value& step = row("s_union_building", {{"type", building}, {"level", level}});
        const bool more = row("s_union_building", {{"type", building}, {"level", level + 1}}).has();
        if (!step.has() || !more || exp < step["exp"].asInt()) break;
        exp -= step["exp"].asInt();
    }
    what.set("level", level), what.set("exp", exp);
    if (building == THE_GUILD && level > before) log(guild, LEVEL_LOG, Value::Map(), {before, level}, now);
}

void announce(const Value& guild, int deed, const Value& member, const std::string& what, const std::string& name) {
    const Value members = guild["members"];
    for (const Value& each : members.list())
        if (isRealPlayer(each["userId"]))
            Common::now().tell(each["userId"].asInt(), {{"channel", GUILD_CHANNEL},
                                                        {"msgType", ANNOUNCES},
                                                        {"actionId", deed},
                                                        {"message", "公会"},
                                                        {"msguserId", member["userId"]},
                                                        {"msguserName", member["name"]},
                                                        {"duifangGenderType", member["sex"]},
                                                        {"objectId", guild["id"]},
                                                        {"objectName", name},
                                                        {"objectId1", what}});
}

void say(const Value& guild, const Value& member, const std::string& words) {
    const Value members = guild["members"];
    for (const Value& each : members.list())
        if (isRealPlayer(each["userId"]))
            Common::now().tell(each["userId"].asInt(), {{"channel", GUILD_CHANNEL},
                                                        {"userId", member["userId"].asText()},
                                                        {"userName", member["name"]},
                                                        {"genderType", member["sex"]},
                                                        {"message", words}});
}

void owe(const Value& member, int exp) {
    member.set("sealed", member["sealed"].asInt() + exp);
    member.set("sealFame", member["sealFame"].asInt() + FAME_OF_A_SEAL);
}

// Whoever sat there is owed his reward. Players get theirs when their own turn comes.
void sitDown(const Value& guild, const Value& member, double now) {
    const Value seats = guild["seats"];
    seats.add(member["userId"]);
    if (seats.list().size() < SEATS) return;

    const Value& altar =
        row("s_union_building", {{"type", static_cast<int>(ALTAR)}, {"level", guild["buildings"]["1"]["level"]}});
    const int exp = altar["get_exp"].asInt() * static_cast<int>(SEATS);
    build(guild, ALTAR, exp, now);
    build(guild, THE_GUILD, exp, now);
    log(guild, DEED_LOG, member, {FAME_OF_A_SEAL, exp}, now);
    for (const Value& seat : seats.list())
        if (const Value who = memberOf(guild, seat); who.has() && isRealPlayer(seat)) owe(who, exp);
    guild.set("seats", Value::List());
}

void goOn(const Value& guild, double now) {
    for (double due = guild["nextSeat"].asNumber(); due <= now; due = guild["nextSeat"].asNumber()) {
        // After a long time only the last hour counts.
        const double wait = guild["invited"].has() ? 10 : between(4, 20) * MINUTE;
        guild.set("nextSeat", std::max(due, now - HOUR) + wait);
        if (const Value next = anyIdle(guild); next.has()) sitDown(guild, next, due);
        if (guild["seats"].list().empty()) guild.remove("invited");
    }
    if (now - guild["talked"].asNumber() > 3 * MINUTE) {
        guild.set("talked", now);
        const auto line = static_cast<std::size_t>(between(0, static_cast<int>(std::size(TALK)) - 1));
        if (const Value speaker = anyIdle(guild); speaker.has()) say(guild, speaker, TALK[line]);
    }
    // Somebody always wants to join a player's guild.
    constexpr std::size_t MOST_WAITING = 3;
    if (!guild["answers"].has() && now - guild["asked"].asNumber() > MINUTE / 2 &&
        guild["requests"].list().size() < MOST_WAITING) {
        guild.set("asked", now);
        const Value who = somebody(guild["level"].asInt(), now);
        who.set("time", now), who.set("seen", now);
        who.set("total", 0);   // he has given nothing here yet
        guild["requests"].add(who);
    }
    while (now - guild["lived"].asNumber() > 3 * HOUR) {
        const double at = std::max(guild["lived"].asNumber(), now - 2 * DAY) + 3 * HOUR;
        guild.set("lived", at);
        const Value somebodyThere = anyIdle(guild);
        if (!somebodyThere.has()) continue;
        const int grade = between(1, 2), fame = static_cast<int>(std::pow(10, grade));
        log(guild, INCENSE_LOG, somebodyThere, {grade, fame, fame / 2}, at);
        build(guild, THE_GUILD, fame, at);
        const auto members = static_cast<int>(guild["members"].list().size());
        if (between(1, 4) == 1 && somebodyThere["power"] == static_cast<int>(MEMBER) && members > 4)
            leave(guild, somebodyThere["userId"]);
        else if (between(1, 3) == 1 && members < mostMembers(guild) - 3 && guild["answers"].has())
            join(guild, somebody(guild["level"].asInt(), at));
    }
}

}   // namespace zenka::server
