// The endless battle: each day it may be begun once, and more often for ingots. The player can leave it and go on later; what
// its waves have brought is paid when he ends it.
#include "server/battles.h"
#include "server/mail.h"

#include <algorithm>

namespace zenka::server {

namespace {

constexpr int WON = 1;   // how a wave ended
constexpr int ENDLESS_MAP = 2001, BOSS_EACH = 5;
constexpr int NO_MORE_TO_BUY = -1, MOST_BOUGHT = 5;
constexpr int MOST_WAVES = 200, WAVES_GOLD = 200, MORE_GOLD = 60;   // the last one for each wave

Value endless(const Player& player) {
    const Value all = player.part("endless");
    for (const char* count : {"best", "wave", "gold", "souls", "killed"})
        if (!all[count].has()) all.set(count, 0);
    return all;
}

bool isRunning(const Value& all) { return all["running"] == 1; }
// All waves are won. The player may still enter, to take what they have brought.
bool isThrough(const Value& all) { return all["wave"].asInt() >= MOST_WAVES; }

int attempts(const Player& player) {
    const Value today = player.today("endless");
    return std::max(0, constant("ENDLESS_DAY_TIMES") + today["bought"].asInt() - today["used"].asInt());
}

void startRun(Player& player, const Value& all) {
    if (isRunning(all)) return;
    check(attempts(player) > 0, NO_ENDLESS_RUN_LEFT);
    const Value today = player.today("endless");
    today.set("used", today["used"].asInt() + 1);
    for (const char* count : {"wave", "gold", "souls"}) all.set(count, 0);
    all.set("running", 1);
    all.remove("cheer");
}

// What a wave brings: {gold, souls}
std::pair<double, double> waveReward(int wave) {
    double gold = WAVES_GOLD + MORE_GOLD * wave, souls = constant("WAR_SOULS_PER_WAVE");
    if (wave % BOSS_EACH == 0) {
        const Value& boss = row("endlessBossConfig", {{"waveId", wave / BOSS_EACH}});
        if (boss.has()) gold += boss["money"].asNumber(), souls += boss["iron"].asNumber();
    }
    return {gold, souls};
}

Value rewards(double gold, double souls) { return {{"cmoney", 0}, {"iron", souls}, {"money", gold}}; }
Value gathered(const Value& all) { return rewards(all["gold"].asNumber(), all["souls"].asNumber()); }

void addWave(const Value& all) {
    const int wave = all["wave"].asInt() + 1;
    const auto [gold, souls] = waveReward(wave);
    all.set("wave", wave);
    all.set("gold", all["gold"].asNumber() + gold);
    all.set("souls", all["souls"].asNumber() + souls);
    all.set("best", std::max(all["best"].asInt(), wave));
}

// Cheers make all towers stronger, each level by a twentieth. They last as long as the run.
constexpr int ATTACK = 1, MOST_CHEERS = 20, GOLD_A_CHEER = 1000, INGOTS_A_CHEER = 5, FOR_GOLD = 1;
constexpr double STRONGER = 0.05;

Value cheer(const Value& all) {
    const int level = all["cheer"].asInt();
    return {{"type", ATTACK},
            {"level", level},
            {"buffName", "攻击"},
            {"isMax", level >= MOST_CHEERS ? 1 : 0},
            {"buffEndTime", 0},
            {"nextGold", GOLD_A_CHEER * (level + 1)},
            {"nextOmoney", INGOTS_A_CHEER * (level + 1)},
            {"fixed", 0},
            {"ratio", STRONGER * level},
            {"nextRatio", STRONGER * std::min(level + 1, MOST_CHEERS)}};
}

// Two of the five big skills are closed at the start of a day.
constexpr int LOCKED_SKILLS[] = {3, 4}, SKILL_PRICE = 20;

Value skills(const Player& player) {
    const Value opened = player.today("endless")["skills"], all = Value::Map();
    for (const int type : LOCKED_SKILLS)
        all.set(std::to_string(type), {{"type", type},
                                       {"isOpen", opened[std::to_string(type)].asInt()},
                                       {"nextOmoney", SKILL_PRICE},
                                       {"skillEndTime", 0}});
    return all;
}

// What he has beaten on each of the last days: the ranking's day begins at midnight, its week on Monday.
constexpr int DAYS_A_WEEK = 7;
int monday(int day) { return day - (day + 3) % DAYS_A_WEEK; }   // the days are counted from a Thursday on

int killed(const Player& player, int day) { return player.part("endless")["kills"][std::to_string(day)].asInt(); }
int killedSince(const Player& player, int first, int last) {
    int all = 0;
    for (int day = first; day <= last; ++day) all += killed(player, day);
    return all;
}

void countKills(Player& player, int count) {
    constexpr std::size_t KEPT = 2 * DAYS_A_WEEK;
    const Value kills = mapIn(player.part("endless"), "kills");
    kills.set(std::to_string(player.day()), killed(player, player.day()) + countIn(count));
    if (kills.map().size() > KEPT) kills.remove(std::string(kills.map().front().name));
}

Value enterPoint(Player& player, const Value&) {
    const Value all = endless(player);
    startRun(player, all);
    const Value reply = beginBattle(player, CAMPAIGN, ENDLESS_MAP, std::min(all["wave"].asInt() + 1, MOST_WAVES));
    reply.set("buff", {{std::to_string(ATTACK), cheer(all)}});
    reply.set("skill", skills(player));
    reply.set("formerReward", gathered(all));
    reply.set("maxWave", all["best"]);
    reply.set("killedCount", killed(player, player.day()));
    reply.set("currKilled", 0);
    return reply;
}

Value endWave(Player& player, const Value& asked) {
    runningBattle(player, asked);
    const Value all = endless(player);
    check(isRunning(all), GONE);
    if (asked["success"] != WON || isThrough(all))
        return {{"formerReward", gathered(all)}, {"currReward", rewards(0, 0)}};
    check(asked["hpNow"].asInt() > 0, IMPOSSIBLE);
    addWave(all);
    countKills(player, std::max(0, asked["count"].asInt()));
    const auto [gold, souls] = waveReward(all["wave"].asInt());
    return {{"formerReward", gathered(all)}, {"currReward", rewards(gold, souls)}};
}

Value endRun(Player& player, const Value& asked) {
    const Value battle = runningBattle(player, asked), all = endless(player);
    check(isRunning(all), GONE);
    if (!isThrough(all)) countKills(player, std::max(0, asked["count"].asInt()));   // of the wave that he leaves
    all.set("running", 0);
    battle.remove("id");
    const Value reply{{"money", all["gold"]}};
    player.earn(money::GOLD, all["gold"].asNumber());
    if (const int souls = all["souls"].asInt(); souls > 0)
        reply.set("addPackageList", Value::List{player.give(ItemId::BATTLE_SOUL, souls)});
    for (const char* count : {"wave", "gold", "souls"}) all.set(count, 0);
    return reply;
}

Value addBuff(Player& player, const Value& asked) {
    const Value all = endless(player), now = cheer(all);
    check(asked["type"] == ATTACK && isRunning(all), IMPOSSIBLE);
    check(now["isMax"] == 0, DAY_LIMIT);
    const Value reply = Value::Map();
    if (asked["moneyType"] == FOR_GOLD) {
        player.pay(money::GOLD, now["nextGold"].asNumber());
        reply.set("costGold", now["nextGold"]);
    } else {
        player.buy(now["nextOmoney"].asNumber(), asked, reply);
    }
    all.set("cheer", now["level"].asInt() + 1);
    const Value then = cheer(all);
    for (const auto& [name, value] : then.map()) reply.set(name, value);
    reply.set("hit", 1);
    return reply;
}

Value addSkill(Player& player, const Value& asked) {
    const Value skills = mapIn(player.today("endless"), "skills");
    const std::string type = asked["type"].asText();
    check(std::ranges::count(LOCKED_SKILLS, asked["type"].asInt()) > 0, GONE);
    check(skills[type].asInt() == 0, CLAIMED);
    const Value reply{{"type", asked["type"]}};
    player.buy(SKILL_PRICE, asked, reply);
    skills.set(type, 1);
    return reply;
}

// ---- outside the battle

void tellAttempts(const Player& player, const Value& reply) {
    const int bought = player.today("endless")["bought"].asInt();
    reply.set("leftCount", attempts(player));
    reply.set("nextBuyCount", bought < MOST_BOUGHT ? bought + 1 : NO_MORE_TO_BUY);
    reply.set("nextBuyOmoney", item(ItemId::DAWN_TICKET)["z_price"].asNumber() * (bought + 1));
    reply.set("nextBuyTotal", MOST_BOUGHT);
}

Value addOmoneyCount(Player& player, const Value& asked) {
    const Value today = player.today("endless"), reply = Value::Map();
    const int bought = today["bought"].asInt();
    check(bought < MOST_BOUGHT, DAY_LIMIT);
    player.payFor(ItemId::DAWN_TICKET, bought + 1, asked, reply);
    today.set("bought", bought + 1);
    tellAttempts(player, reply);
    return reply;
}

// The server runs ahead, block by block, as far as the player has been before. The last block is always his own.
int clearedOutTo(const Value& all) { return std::min(all["best"].asInt(), MOST_WAVES - 1); }

Value cleanOut(Player& player, const Value&) {
    const Value all = endless(player);
    const int aim = clearedOutTo(all) / BOSS_EACH * BOSS_EACH;
    check(aim > all["wave"].asInt() || !isRunning(all), CONDITION_NOT_MET);
    startRun(player, all);
    while (all["wave"].asInt() < aim) addWave(all);
    return {
        {"currWave", all["wave"]}, {"maxWave", clearedOutTo(all)}, {"isBattling", 1}, {"leftCount", attempts(player)}};
}

// Who else runs along the wall. The week's list counts all days.
struct Runner {
    const char* name;
    int kills;
};
constexpr Runner RUNNERS[] = {{"赵阿满", 412}, {"钱小秋", 365}, {"孙石头", 298}, {"李半夏", 240}, {"周慢慢", 187},
                              {"吴灯芯", 133}, {"郑三更", 96},  {"王不困", 54},  {"冯糖糕", 21}};
constexpr int WEEK = 5, FIRST_GOLD = 20'000, FIRST_SOULS = 40, PLACES = 10;

enum Period { DAY, THE_WEEK };

struct Place {
    int id, kills;   // id: of a player; 0: one of the runners
    std::string name;
};
// Of that day, or of the week until then. Who has beaten nobody has no place.
std::vector<Place> ranking(const Player& player, Period period, int day) {
    const int first = period == DAY ? day : monday(day);
    std::vector<Place> all;
    const auto add = [&](const Player& who) {
        if (const int kills = killedSince(who, first, day); kills > 0)
            all.push_back({who.id(), kills, who.info()["userNickName"].asText()});
    };
    for (const int id : player.neighbours().ids())   // who is as good stands where everybody sees him
        add(id == player.id() ? player : player.neighbours().look(id));
    for (const auto& [name, kills] : RUNNERS) all.push_back({0, kills * (period == DAY ? 1 : WEEK), name});
    std::ranges::stable_sort(all, std::ranges::greater(), &Place::kills);
    return all;
}

Value prizeOf(int place, Period period) {
    const int times = place > PLACES ? 0 : period == DAY ? 1 : WEEK;
    return {{"rankId", place},
            {"money", FIRST_GOLD * times / place},
            {"itemId", ItemId::BATTLE_SOUL},
            {"itemCount", FIRST_SOULS * times / place}};
}
int placeOf(const std::vector<Place>& all, int id) {
    const auto own = std::ranges::find(all, id, &Place::id);
    return own == all.end() ? std::max(PLACES, static_cast<int>(all.size())) + 1
                            : static_cast<int>(own - all.begin()) + 1;
}

Value rowsOf(const std::vector<Place>& all, Period period) {
    Value::List rows;
    for (const auto& [id, kills, name] : all) {
        const int place = static_cast<int>(rows.size()) + 1;
        if (place > PLACES) break;
        rows.push_back({{"rankId", place},
                        {"userNickName", name},
                        {"count", kills},
                        {period == DAY ? "dayReward" : "hisReward", prizeOf(place, period)}});
    }
    return rows;
}

std::string nameOf(Period period, int daysAgo) {   // since it ended
    if (period == DAY) return daysAgo == 1 ? "昨天" : "那天";
    return daysAgo <= DAYS_A_WEEK ? "上周" : "那周";
}

// The prizes of days and weeks that are over come by letter.
void award(Player& player, Period period, int day) {
    const int place = placeOf(ranking(player, period, day), player.id());
    if (place > PLACES) return;
    const Value prize = prizeOf(place, period);
    send(player, {.sender = "石守檐",
                  .title = nameOf(period, player.day() - day) + "的晨曦跃",
                  .text = "第" + std::to_string(place) + "名。天亮之前，就数你们几个还醒着。",
                  .gold = prize["money"].asInt(),
                  .items = {{ItemId::BATTLE_SOUL, prize["itemCount"]}}});
}
// He may have run on the day when he was last here, and the week of that day ends within seven.
void settle(Player& player) {
    const Value all = endless(player);
    const int today = player.day(), last = all["settled"].has() ? all["settled"].asInt() : today;
    all.set("settled", today);
    for (int day = last; day < std::min(today, last + DAYS_A_WEEK); ++day) {
        award(player, DAY, day);
        if (monday(day + 1) == day + 1) award(player, THE_WEEK, day);
    }
}
const Meanwhile nights{[](Player& player) { settle(player); }};

const AtLogin best{[](Player& player, const Value& reply) {
    settle(player);
    reply.set("endlessPs", {{"95", endless(player)["best"]}});
}};

Value openRankDialog(const Player& player, const Value&) {
    const Value all = endless(player);
    const auto day = ranking(player, DAY, player.day()), week = ranking(player, THE_WEEK, player.day());
    const Value reply{{"total", killed(player, player.day())},
                      {"isBattling", isRunning(all) ? 1 : 0},
                      {"currWave", all["wave"]},
                      {"maxWave", clearedOutTo(all)},
                      {"dailyRanks", rowsOf(day, DAY)},
                      {"historyRank", rowsOf(week, THE_WEEK)},
                      {"dayReward", prizeOf(placeOf(day, player.id()), DAY)},
                      {"hisReward", prizeOf(placeOf(week, player.id()), THE_WEEK)}};
    tellAttempts(player, reply);
    return reply;
}

Value openDailyDialog(const Player& player, const Value& asked) {
    return {{"ranks", openRankDialog(player, asked)["dailyRanks"]}};
}
Value openHistoryDialog(const Player& player, const Value& asked) {
    return {{"ranks", openRankDialog(player, asked)["historyRank"]}};
}

// The next soul of a hero, for those that the waves have brought.
Value addFightSoul(Player& player, const Value& asked) {
    const Value hero = player.hero(asked["userHeroId"]);
    const int level = hero["soulLevel"].asInt() + 1;
    const Value& soul = row("s_fight_soul", {{"soul_level", level}});
    check(soul.has() && asked["soulLevel"] == level, IMPOSSIBLE);
    check(soul["waveId"].asInt() <= endless(player)["best"].asInt(), CONDITION_NOT_MET);
    player.take(ItemId::BATTLE_SOUL, soul["soul_count"].asInt());
    hero.set("soulLevel", level);
    return {{"costSoulCount", soul["soul_count"]}, {"soulLevel", level}};
}

const Commands commands{{"endless!enterPoint", enterPoint},
                        {"endless!buildTower", buildTower},
                        {"endless!removeTower", saleTower},
                        {"endless!endWave", endWave},
                        {"endless!endBattle", endRun},
                        {"endless!addBuff", addBuff},
                        {"endless!addSkill", addSkill},
                        {"endless!addOmoneyCount", addOmoneyCount},
                        {"endless!cleanOut", cleanOut},
                        {"endless!openRankDialog", openRankDialog},
                        {"endless!addFightSoul", addFightSoul},
                        {"endless!openDailyDialog", openDailyDialog},
                        {"endless!openHistoryDialog", openHistoryDialog}};

}   // namespace

}   // namespace zenka::server
