// The cat on the farm. After ten fish she sleeps for a while, and then has something for the player.
#include "server/command.h"
#include "server/friends.h"

#include <algorithm>

namespace zenka::server {

namespace {

constexpr int MOST_FED = 10, NAP = 60, REWARDS_A_DAY = 10;
constexpr int FISH_GOLD = 100, FISH_FAME = 2;

Value cat(const Player& player) {
    const Value cat = player.part("cat");
    if (!cat["level"].has()) cat.set("level", 1), cat.set("awake", 0);
    return cat;
}

Value record(const Player& player) {
    const Value cat = server::cat(player);
    const double sleep = player.until(cat["awake"]);
    const int fed = cat["fed"].asInt();
    return {{"feedCount", fed},
            {"curExp", cat["exp"].asInt()},
            {"curLevel", cat["level"]},
            {"isFeed", sleep == 0 && fed < MOST_FED},
            {"leftSleepTime", sleep},
            {"leftRewardCount", std::max(0, REWARDS_A_DAY - player.today("cat")["rewards"].asInt())}};
}

Value viewFuzzBeast(const Player& player, const Value&) { return record(player); }

Value feedFuzzBeast(Player& player, const Value& asked) {
    if (const int whose = asked["friendId"].asInt(); whose != 0 && whose != player.id())
        return feedCatOf(player, whose);

    const Value cat = server::cat(player), today = player.today("cat");
    check(player.until(cat["awake"]) == 0, TOO_EARLY);
    check(cat["fed"].asInt() < MOST_FED, CONDITION_NOT_MET);
    cat.set("fed", cat["fed"].asInt() + 1);

    const int nap = cat["fed"] == MOST_FED ? NAP : 0;
    cat.set("awake", player.now() + nap);

    const Value reply{{"feedCount", cat["fed"]}, {"endSleepTime", nap}};
    const int rewards = today["rewards"].asInt() + 1;
    if (rewards <= REWARDS_A_DAY) {
        today.set("rewards", rewards);
        player.earn(money::GOLD, FISH_GOLD);
        player.earn(money::FAME, FISH_FAME);
        reply.set("reward", FISH_GOLD);
        reply.set("reputation", FISH_FAME);
        reply.set("leftRewardCount", REWARDS_A_DAY - rewards);
    }
    return reply;
}

Value gainsReward(Player& player, const Value&) {
    const Value cat = server::cat(player);
    check(cat["fed"].asInt() >= MOST_FED && player.until(cat["awake"]) <= CLOCKS_APART, TOO_EARLY);
    const Value& level = row("s_fuzzlet", {{"beast_level", cat["level"]}});
    const int type = level["gains_type"].asInt(), count = level["gains_count"].asInt();
    player.earn(type == 1 ? money::GOLD : type == 2 ? money::SILVER : money::INGOTS, count);
    cat.set("fed", 0);
    cat.set("awake", 0);   // also if the player was a moment early

    const int exp = cat["exp"].asInt() + 1, next = cat["level"].asInt() + 1;
    const bool rises = exp >= level["need_exp"].asInt() && row("s_fuzzlet", {{"beast_level", next}}).has();
    cat.set("exp", rises ? 0 : exp);
    if (rises) cat.set("level", next);
    const Value reply = record(player);
    reply.set("type", type), reply.set("count", count);
    return reply;
}

const Commands commands{
    {"fuzz!viewFuzzBeast", viewFuzzBeast}, {"fuzz!feedFuzzBeast", feedFuzzBeast}, {"fuzz!gainsReward", gainsReward}};

}   // namespace

}   // namespace zenka::server
