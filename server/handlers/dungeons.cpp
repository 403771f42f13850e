// The dungeons: elite stages, each once a day, and hero stages, each three times, with a star for each victory.
#include "server/battles.h"
#include "server/common.h"
#include "server/mail.h"

namespace zenka::server {

namespace {

// ---- elite stages

constexpr int FIRST_ELITE = 10001, RESETS = 37;   // a VIP benefit

Value wins(const Value& part) { return mapIn(part, "won"); }   // by stage
int timesWon(const Value& part, int stage) { return wins(part)[std::to_string(stage)].asInt(); }

const AtLogin eliteStages{[](const Player& player, const Value& reply) {
    const Value won = wins(player.part("elite")), today = player.today("elite"), stages = Value::Map();
    int last = 0;
    for (const auto& [stage, times] : won.map()) {
        last = std::max(last, std::atoi(stage.c_str()));
        stages.set(stage, {{"v", times}, {"b", timesWon(today, std::atoi(stage.c_str())) > 0 ? 1 : 0}});
    }
    reply.set("elitepoint", {{"beginpointid", FIRST_ELITE},
                             {"pointid", last},
                             {"pointlist", stages},
                             {"charterlist", mapIn(today, "resets")}});
}};

// The chapter's stages can be won once more today.
Value resetPoint(Player& player, const Value& asked) {
    const Value today = player.today("elite"), resets = mapIn(today, "resets"), reply = Value::Map();
    const std::string chapter = asked["chapterId"].asText();
    check(row("s_elitebattle_hunt", {{"chapter_id", chapter}}).has(), GONE);
    const int time = resets[chapter].asInt() + 1;
    check(time <= vipBenefit(RESETS, player.vip()), DAY_LIMIT);
    const Value& cost = row("s_elitebattle_reset", {{"reset_count", time}});
    player.payFor(numbers(cost["item_ids"]).front(), numbers(cost["item_numbers"]).front(), asked, reply);
    resets.set(chapter, time);
    for (const Value& stage : rows("s_elitebattle_hunt").list())
        if (stage["chapter_id"] == asked["chapterId"]) wins(today).remove(stage["map_id"].asText());
    return reply;
}

// ---- hero stages

constexpr int FIRST_HERO_STAGE = 30001, FREE = 3, STARS = 3, MORE = 67;   // the price list of more attempts
constexpr int BUYS = 49, SWEEPS = 50;                                     // VIP benefits

const Value& heroStage(const Value& stage) {
    const Value& known = row("s_soulbattle_reward", {{"point_id", stage}});
    check(known.has(), GONE);
    return known;
}

int frontier(const Player& player) {
    const Value all = player.part("heroStages");
    if (!all["frontier"].has()) all.set("frontier", FIRST_HERO_STAGE);
    return all["frontier"].asInt();
}

struct State {
    int stars, used, bought;
};
void raise(const Value& counts, int stage, int by = 1) {
    const std::string id = std::to_string(stage);
    counts.set(id, counts[id].asInt() + by);
}
State stateOf(const Player& player, int stage) {
    const std::string id = std::to_string(stage);
    const Value today = player.today("heroStages");
    return {mapIn(player.part("heroStages"), "stars")[id].asInt(), mapIn(today, "used")[id].asInt(),
            mapIn(today, "bought")[id].asInt()};
}
int attemptsLeft(const State& state) { return FREE + state.bought - state.used; }

void tellHeroStages(const Player& player, const Value& reply) {
    std::string states;
    for (const Value& stage : rows("s_soulbattle_reward").list()) {
        const int id = stage["point_id"].asInt();
        if (id > frontier(player)) break;   // all that are open are named, or yesterday's counts would stay
        const auto [stars, used, bought] = stateOf(player, id);
        states += (states.empty() ? "" : ";") + std::to_string(id) + "," + std::to_string(stars) + "," +
                  std::to_string(used) + "," + std::to_string(bought);
    }
    reply.set("soulBattle", {{"1", std::to_string(frontier(player))}, {"2", ""}, {"3", states}});
    reply.set("psVO", {{"totalPs", player.info()[money::STAMINA]}, {"psCd", untilStamina(player)}});
}

Value openSoulBattleDlg(const Player& player, const Value&) {
    const Value reply = Value::Map();
    tellHeroStages(player, reply);
    return reply;
}

// Each costs as many invitations as the list says for those that were bought already.
Value buyBattleNum(Player& player, const Value& asked) {
    check(vipBenefit(BUYS, player.vip()) > 0, VIP_TOO_LOW);
    const int stage = heroStage(asked["pointId"])["point_id"].asInt(), bought = stateOf(player, stage).bought;
    const Value& prices = row("s_pay", {{"pay_id", MORE}});
    const auto upTo = numbers(prices["operate_nums"]), times = numbers(prices["consume_counts"]);
    std::size_t step = 0;
    while (step + 1 < upTo.size() && bought >= upTo[step]) ++step;
    const Value reply = Value::Map();
    player.payFor(ItemId::HERO_INVITATION, times[step], asked, reply);
    raise(mapIn(player.today("heroStages"), "bought"), stage);
    tellHeroStages(player, reply);
    return reply;
}

const Commands commands{{"battle!resetPoint", resetPoint},
                        {"battle!openSoulBattleDlg", openSoulBattleDlg},
                        {"battle!buyBattleNum", buyBattleNum}};

// What the launch weeks show beside the name of whoever has won a stage first. At the first of them it was a stranger.
void rewardFirstVictory(Player& player, int stage) {
    constexpr int FIRST_VICTORIES = 4, A_STRANGERS = 1;   // in the table of the launch weeks
    const Value& prize = row("s_open_serve_reward", {{"activity_type", FIRST_VICTORIES}, {"need_value", stage}});
    if (!prize.has() || prize["reward_id"] == A_STRANGERS) return;
    Letter letter{
        .sender = "更伯", .title = "夜路首胜", .text = "这条夜路，头一个走通的是你。我记在更簿上了，时辰没记准。"};
    enclose(letter, prize);
    send(player, letter);
}

}   // namespace

bool mayFightElite(const Player& player, int stage) {
    const Value& known = row("s_elitebattle_hunt", {{"map_id", stage}});
    return known.has() && known["relate_point_id"].asInt() <= player.info()["huntInfo"].asInt() &&
           timesWon(player.today("elite"), stage) == 0 &&
           (stage == FIRST_ELITE || timesWon(player.part("elite"), stage - 1) > 0);
}

bool maySweepElite(const Player& player, int stage) {
    return mayFightElite(player, stage) && timesWon(player.part("elite"), stage) > 0;
}

void winElite(Player& player, int stage) {
    raise(wins(player.part("elite")), stage);
    raise(wins(player.today("elite")), stage);
    const Value first = Common::now().part("firstKills");   // the launch weeks show them
    const std::string id = std::to_string(stage);
    if (first[id].has()) return;
    first.set(id, player.info()["userNickName"]);
    rewardFirstVictory(player, stage);
}

bool mayFightHeroStage(const Player& player, int stage) {
    return heroStage(stage).has() && stage <= frontier(player) && attemptsLeft(stateOf(player, stage)) > 0;
}

// The last star brings something more, and then the stars are collected anew.
void winHeroStage(Player& player, int stage, const Value& reply) {
    raise(mapIn(player.today("heroStages"), "used"), stage);
    const Value all = player.part("heroStages"), stars = mapIn(all, "stars");
    raise(stars, stage);
    if (stars[std::to_string(stage)] == STARS) {
        stars.set(std::to_string(stage), 0);
        const Value& known = heroStage(stage);
        if (!reply["eItemList"].has()) reply.set("eItemList", Value::List());
        reply["eItemList"].add(player.give(known["fixed_item"], known["fixed_count"].asInt()));
    }
    if (stage == frontier(player)) all.set("frontier", stage + 1);   // behind the last one, too: then that can be swept
    tellHeroStages(player, reply);
}

// All attempts that are left today, as far as the stamina lasts.
Value sweepHeroStage(Player& player, const Value& asked) {
    const int stage = heroStage(asked["pointId"])["point_id"].asInt();
    check(vipBenefit(SWEEPS, player.vip()) > 0, VIP_TOO_LOW);
    check(stage < frontier(player), CONDITION_NOT_MET);
    check(attemptsLeft(stateOf(player, stage)) > 0, DAY_LIMIT);
    check(player.info()[money::STAMINA].asInt() >= staminaOf(HERO_STAGE), TOO_LITTLE_STAMINA);

    const Value reply = Value::Map();
    Value::List fought, found;
    double userExp = 0;   // heroes learn from fights of their own only
    while (attemptsLeft(stateOf(player, stage)) > 0 && player.info()[money::STAMINA].asInt() >= staminaOf(HERO_STAGE)) {
        player.pay(money::STAMINA, staminaOf(HERO_STAGE));
        const Spoils spoils = heroSpoils(stage);
        player.earn(money::GOLD, spoils.gold);
        userExp += spoils.userExp;
        fought.push_back({{"exp", spoils.userExp},
                          {"gmoney", spoils.gold},
                          {"itemId", spoils.items.front().first},
                          {"itemCount", spoils.items.front().second}});
        const Value given = give(player, spoils);
        found.insert(found.end(), given.list().begin(), given.list().end());
        winHeroStage(player, stage, reply);
    }
    learn(player, userExp, reply);
    reply.set("tNum", std::ssize(fought));
    reply.set("battleArr", fought);
    reply.set("pItemList", found);
    return reply;
}

}   // namespace zenka::server
