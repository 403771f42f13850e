// The pond: so many casts a day, and what the fish are worth.
#include "server/chance.h"
#include "server/command.h"

#include <algorithm>

namespace zenka::server {

namespace {

constexpr int ALL_AT_ONCE = 24, CASTS = 25;   // VIP benefits
constexpr int CASTS_OF_EVERYBODY = 20;
constexpr int BEST = 3;                                                    // grade of a pull
constexpr int GOOD = 2;                                                    // of fish; golden bait is for no others
constexpr int MISSES[] = {0, 50, 25, 5};                                   // of a hundred, by the pull's grade
constexpr int GOLD = 1, SILVER = 2, FAME = 5, STAMINA = 10, INGOTS = 11;   // what fish bring

int castsLeft(const Player& player) {
    const int all = CASTS_OF_EVERYBODY + vipBenefit(CASTS, player.vip());
    return std::max(0, all - player.today("fishing")["used"].asInt());
}

void use(Player& player, int casts) {
    const Value today = player.today("fishing");
    today.set("used", today["used"].asInt() + casts);
}

// By their id; who is not there was not caught.
Value fish(const Player& player) { return mapIn(player.part("fishing"), "fish"); }

void keep(Player& player, const std::string& id, int count) {
    if (count > 0) fish(player).set(id, count);
    else fish(player).remove(id);
}

// A better pull brings better fish, and misses less. 0: nothing has bitten.
int caught(Player& player, int grade, int least = 1) {
    const int misses = MISSES[grade];
    if (misses > 0 && drawn({misses, 100 - misses}) == 0) return 0;
    std::vector<int> weights;
    const auto& kinds = rows("s_fishing_reward").list();
    for (const Value& kind : kinds) {
        const int own = kind["grade"].asInt();
        weights.push_back(own > grade || own < least ? 0 : kind["probability"].asInt() * (own == grade ? 3 : 1));
    }
    const Value id = kinds[drawn(weights)]["fish_id"];
    keep(player, id.asText(), fish(player)[id.asText()].asInt() + 1);
    return id.asInt();
}

Value enterFishing(const Player& player, const Value&) {
    return {{"count", castsLeft(player)}, {"allFish", fish(player)}};
}

Value getFish(Player& player, const Value& asked) {
    const int grade = asked["grade"].asInt();
    check(grade >= 1 && grade <= BEST, IMPOSSIBLE);
    check(castsLeft(player) > 0, DAY_LIMIT);
    use(player, 1);
    const int id = caught(player, grade);
    return {{"fishId", id}, {"count", castsLeft(player)}};
}

Value castAll(Player& player, int grade, int least = 1) {
    const int casts = castsLeft(player);
    Value::List ids;
    for (int i = 0; i < casts; ++i) ids.push_back(caught(player, grade, least));
    use(player, casts);
    return {{"fishIds", ids}, {"count", castsLeft(player)}, {"countUsed", casts}};
}

void checkAllAtOnce(const Player& player) {
    const int level = row("s_vip_benefit", {{"id", ALL_AT_ONCE}})["levelopen"].asInt();
    check(vipBenefit(ALL_AT_ONCE, player.vip()) > 0 || (level > 0 && player.level() >= level), VIP_TOO_LOW);
    check(castsLeft(player) > 0, DAY_LIMIT);
}

Value getAllFish(Player& player, const Value&) {
    checkAllAtOnce(player);
    return castAll(player, BEST - 1);
}

Value goldFishing(Player& player, const Value& asked) {
    checkAllAtOnce(player);
    const Value paid = Value::Map();
    player.payFor(ItemId::GOLD_BAIT, castsLeft(player), asked, paid);
    const Value reply = castAll(player, BEST, GOOD);
    for (const auto& [name, value] : paid.map()) reply.set(name, value);
    return reply;
}

// Gold comes by the player's level.
int worth(const Player& player, const Value& kind) {
    const int count = kind["rewardcount"].asInt();
    return kind["rewardtype"] == GOLD ? count * player.level() * constant("FISH_GOLD_TIMES_LEVEL") : count;
}

// Stamina that would be lost stays in its fish.
int earn(Player& player, const Value& kind, int count) {
    const int each = worth(player, kind);
    switch (kind["rewardtype"].asInt()) {
    case GOLD: player.earn(money::GOLD, each * count); break;
    case SILVER: player.earn(money::SILVER, each * count); break;
    case FAME: player.earn(money::FAME, each * count); break;
    case INGOTS: player.earn(money::INGOTS, each * count); break;
    case STAMINA: {
        const int room = mostStamina(player) - player.info()[money::STAMINA].asInt();
        count = std::clamp((room + each - 1) / each, 0, count);
        player.earn(money::STAMINA, std::min(each * count, room));
        return count;
    }
    default: return 0;
    }
    return count;
}

Value getFishReward(Player& player, const Value& asked) {
    const Value& kind = row("s_fishing_reward", {{"fish_id", asked["fishId"]}});
    const std::string id = asked["fishId"].asText();
    const int held = fish(player)[id].asInt();
    check(kind.has() && held > 0, GONE);
    const double before = player.info()[money::STAMINA].asNumber();
    check(earn(player, kind, 1) == 1, STAMINA_FULL);
    const double stamina = player.info()[money::STAMINA].asNumber() - before;
    keep(player, id, held - 1);
    return {{"type", kind["rewardtype"]},
            {"rewardCount", kind["rewardtype"] == STAMINA ? Value(stamina) : Value(worth(player, kind))},
            {"fishCount", held - 1}};
}

Value gainsAllReward(Player& player, const Value&) {
    const Value held = fish(player), reward = Value::Map(), all = Value::Map(held.map());
    for (const auto& [id, count] : all.map()) {
        const Value& kind = row("s_fishing_reward", {{"fish_id", id}});
        const std::string type = kind["rewardtype"].asText();
        const double before = player.info()[money::STAMINA].asNumber();
        const int used = earn(player, kind, count.asInt());
        if (used == 0) continue;
        const double gained = kind["rewardtype"] == STAMINA ? player.info()[money::STAMINA].asNumber() - before
                                                            : 1.0 * worth(player, kind) * used;
        reward.set(type, (reward[type].has() ? reward[type].asNumber() : 0) + gained);
        keep(player, id, count.asInt() - used);
    }
    return {{"reward", reward}, {"allFish", fish(player)}};
}

const Commands commands{{"fishing!enterFishing", enterFishing},   {"fishing!getFish", getFish},
                        {"fishing!getAllFish", getAllFish},       {"fishing!goldFishing", goldFishing},
                        {"fishing!getFishReward", getFishReward}, {"fishing!gainsAllReward", gainsAllReward}};

}   // namespace

}   // namespace zenka::server
