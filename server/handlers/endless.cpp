// The endless battle: each day it may be begun once, and more often for ingots. The player can leave it and go on later; what
// its waves have brought is paid when he ends it.
#include "server/battles.h"

#include <algorithm>

namespace zenka::server {

namespace {

constexpr int WON = 1;   // how a wave ended
constexpr int ENDLESS_MAP = 2001, BOSS_EACH = 5, SOUL = 1120122, TICKET = 1120123;
constexpr int NO_ATTEMPT = 1128, NO_MORE_TO_BUY = -1, MOST_BOUGHT = 5;
constexpr int MOST_WAVES = 200, WAVES_GOLD = 200, MORE_GOLD = 60;   // the last one for each wave

Value endless(const Player& player) {
    const Value all = player.part("endless");
    for (const char* count : {"best", "wave", "gold", "souls", "killed"})
        if (!all[count].has()) all.set(count, 0);
    return all;
}

const AtLogin best{[](Player& player, const Value& reply) {
    reply.set("endlessPs", {{"95", endless(player)["best"]}});
}};

bool isRunning(const Value& all) { return all["running"] == 1; }

int attempts(const Player& player) {
    const Value today = player.today("endless");
    return std::max(0, constant("ENDLESS_DAY_TIMES") + today["bought"].asInt() - today["used"].asInt());
}

void startRun(const Player& player, const Value& all) {
    if (isRunning(all)) return;
    check(attempts(player) > 0, NO_ATTEMPT);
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

Value enterPoint(Player& player, const Value&) {
    const Value all = endless(player);
    startRun(player, all);
    const Value reply = beginBattle(player, CAMPAIGN, ENDLESS_MAP, all["wave"].asInt() + 1);
    reply.set("buff", {{std::to_string(ATTACK), cheer(all)}});
    reply.set("skill", skills(player));
    reply.set("formerReward", gathered(all));
    reply.set("maxWave", all["best"]);
    reply.set("killedCount", player.today("endless")["killed"].asInt());
    reply.set("currKilled", 0);
    return reply;
}

Value endWave(Player& player, const Value& asked) {
    runningBattle(player, asked);
    const Value all = endless(player), today = player.today("endless");
    check(isRunning(all), GONE);
    if (asked["success"] != WON) return {{"formerReward", gathered(all)}, {"currReward", rewards(0, 0)}};
    check(asked["hpNow"].asInt() > 0 && all["wave"].asInt() < MOST_WAVES, IMPOSSIBLE);
    addWave(all);
    today.set("killed", today["killed"].asInt() + std::max(0, asked["count"].asInt()));
    const auto [gold, souls] = waveReward(all["wave"].asInt());
    return {{"formerReward", gathered(all)}, {"currReward", rewards(gold, souls)}};
}

Value endRun(Player& player, const Value& asked) {
    const Value battle = runningBattle(player, asked), all = endless(player);
    check(isRunning(all), GONE);
    all.set("running", 0);
    battle.remove("id");
    const Value reply{{"money", all["gold"]}};
    player.earn(money::GOLD, all["gold"].asNumber());
    if (const int souls = all["souls"].asInt(); souls > 0)
        reply.set("addPackageList", Value::List{player.give(SOUL, souls)});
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
    const Value today = player.today("endless");
    const std::string type = asked["type"].asText();
    check(std::ranges::count(LOCKED_SKILLS, asked["type"].asInt()) > 0, GONE);
    if (!today["skills"].has()) today.set("skills", Value::Map());
    check(today["skills"][type].asInt() == 0, CLAIMED);
    const Value reply{{"type", asked["type"]}};
    player.buy(SKILL_PRICE, asked, reply);
    today["skills"].set(type, 1);
    return reply;
}

// ---- outside the battle

void tellAttempts(const Player& player, const Value& reply) {
    const int bought = player.today("endless")["bought"].asInt();
    reply.set("leftCount", attempts(player));
    reply.set("nextBuyCount", bought < MOST_BOUGHT ? bought + 1 : NO_MORE_TO_BUY);
    reply.set("nextBuyOmoney", item(TICKET)["z_price"].asNumber() * (bought + 1));
    reply.set("nextBuyTotal", MOST_BOUGHT);
}

Value addOmoneyCount(Player& player, const Value& asked) {
    const Value today = player.today("endless"), reply = Value::Map();
    const int bought = today["bought"].asInt();
    check(bought < MOST_BOUGHT, DAY_LIMIT);
    player.payFor(TICKET, bought + 1, asked, reply);
    today.set("bought", bought + 1);
    tellAttempts(player, reply);
    return reply;
}

// The server runs ahead, block by block, as far as the player has been before.
Value cleanOut(Player& player, const Value&) {
    const Value all = endless(player);
    const int aim = all["best"].asInt() / BOSS_EACH * BOSS_EACH;
    check(aim > all["wave"].asInt() || !isRunning(all), CONDITION);
    startRun(player, all);
    while (all["wave"].asInt() < aim) addWave(all);
    return {{"currWave", all["wave"]}, {"maxWave", all["best"]}, {"isBattling", 1}, {"leftCount", attempts(player)}};
}

// Who else runs along the wall. The week's list counts all days.
struct Runner {
    const char* name;
    int kills;
};
constexpr Runner RUNNERS[] = {{"赵阿满", 412}, {"钱小秋", 365}, {"孙石头", 298}, {"李半夏", 240}, {"周慢慢", 187},
                              {"吴灯芯", 133}, {"郑三更", 96},  {"王不困", 54},  {"冯糖糕", 21}};
constexpr int WEEK = 5, FIRST_GOLD = 20'000, FIRST_SOULS = 40;

Value ranking(const Player& player, int killed, int times, const char* reward, Value& own) {
    std::vector<std::pair<int, std::string>> all{{killed, player.info()["userNickName"].asText()}};
    for (const auto& [name, kills] : RUNNERS) all.emplace_back(kills * times, name);
    std::ranges::stable_sort(all, std::ranges::greater(), &std::pair<int, std::string>::first);
    Value::List places;
    for (const auto& [kills, name] : all) {
        const int place = static_cast<int>(places.size()) + 1;
        const Value prize{{"rankId", place},
                          {"money", FIRST_GOLD * times / place},
                          {"itemId", SOUL},
                          {"itemCount", FIRST_SOULS * times / place}};
        places.push_back({{"rankId", place}, {"userNickName", name}, {"count", kills}, {reward, prize}});
        if (name == player.info()["userNickName"].asText()) own = prize;
    }
    return places;
}

Value openRankDialog(Player& player, const Value&) {
    const Value all = endless(player);
    const int killed = player.today("endless")["killed"].asInt();
    Value day, week;
    const Value reply{
        {"total", killed}, {"isBattling", isRunning(all) ? 1 : 0}, {"currWave", all["wave"]}, {"maxWave", all["best"]}};
    tellAttempts(player, reply);
    reply.set("dailyRanks", ranking(player, killed, 1, "dayReward", day));
    reply.set("historyRank", ranking(player, killed, WEEK, "hisReward", week));
    reply.set("dayReward", day);
    reply.set("hisReward", week);
    return reply;
}

Value openDailyDialog(Player& player, const Value& asked) {
    return {{"ranks", openRankDialog(player, asked)["dailyRanks"]}};
}
Value openHistoryDialog(Player& player, const Value& asked) {
    return {{"ranks", openRankDialog(player, asked)["historyRank"]}};
}

// The next soul of a hero, for those that the waves have brought.
Value addFightSoul(Player& player, const Value& asked) {
    const Value hero = player.hero(asked["userHeroId"]);
    const int level = hero["soulLevel"].asInt() + 1;
    const Value& soul = row("s_fight_soul", {{"soul_level", level}});
    check(soul.has() && asked["soulLevel"] == level, IMPOSSIBLE);
    check(soul["waveId"].asInt() <= endless(player)["best"].asInt(), CONDITION);
    player.take(SOUL, soul["soul_count"].asInt());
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
