// The mice: forty seconds, a padded hammer, and as many hits as a hand can make.
#include "server/command.h"

#include <algorithm>

namespace zenka::server {

namespace {

constexpr int A_DAY = 1, MOST = 3;   // games
constexpr int GOLD_A_HIT = 50, HITS_FOR_A_PRIZE = 30;
constexpr double LONGEST = 60, HITS_A_SECOND = 4;   // the client needs a moment, too

Value games(const Player& player) {
    const Value today = player.today("mice");
    if (!today["left"].has()) today.set("left", A_DAY);
    return today;
}

Value viewStick(const Player& player, const Value&) { return {{"surplusNum", games(player)["left"]}}; }

Value startSticks(Player& player, const Value&) {
    const Value today = games(player);
    check(today["left"].asInt() > 0, DAY_LIMIT);
    today.set("left", today["left"].asInt() - 1);
    player.part("mice").set("began", player.now());   // midnight may come before its end
    return {{"surplusNum", today["left"]}};
}

Value endStick(Player& player, const Value& asked) {
    const Value game = player.part("mice");
    check(game["began"].has(), GONE);
    const double time = std::min(LONGEST, player.now() - game["began"].asNumber());
    const int hits = countIn(asked["hitCount"]);
    check(hits <= time * HITS_A_SECOND, IMPOSSIBLE);
    game.remove("began");
    player.earn(money::GOLD, hits * GOLD_A_HIT);
    Value::List prizes;
    if (hits >= HITS_FOR_A_PRIZE) prizes.push_back(player.give(ItemId::TREE_WATER));
    return {{"sendMail", 0}, {"addMoney", hits * GOLD_A_HIT}, {"itembonus", prizes}};
}

Value buyStickNum(Player& player, const Value& asked) {
    const Value today = games(player), reply = Value::Map();
    check(today["left"].asInt() < MOST, DAY_LIMIT);
    player.payFor(ItemId::MOUSE_HAMMER, 1, asked, reply);
    today.set("left", today["left"].asInt() + 1);
    reply.set("surplusNum", today["left"]);
    return reply;
}

const Commands commands{{"stickAction!viewStick", viewStick},
                        {"stickAction!startSticks", startSticks},
                        {"stickAction!endStick", endStick},
                        {"stickAction!buyStickNum", buyStickNum}};

}   // namespace

}   // namespace zenka::server
