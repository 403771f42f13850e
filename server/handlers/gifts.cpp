// What a day brings by itself: gift packs, the online box, the seven days' boxes, points for being active.
#include "server/command.h"

#include <algorithm>

namespace zenka::server {

namespace {

constexpr int SEVEN_DAYS = 3;   // in the tables of events

// The boxes of the first seven days, whose hero stands among the assets of the table.
Value sevenBoxes(const Player& player) {
    constexpr int A_HERO = 9;
    Value::List boxes;
    for (const Value& row : rows("s_active_gift_reward").list()) {
        if (row["active_id"] != SEVEN_DAYS) continue;
        const bool hero = row["reward_assets"] == A_HERO;
        boxes.push_back({{"boxId", row["reward_id"]}, {"giveAssets", hero ? "0" : row["reward_assets"]},
                         {"assetsNum", hero ? "0" : row["reward_assets_num"]}, {"giveItemId", row["reward_item"]},
                         {"itemNum", row["reward_item_num"]}, {"giveHeroId", hero ? row["reward_assets_num"] : Value(0)}});
    }
    const int days = player.day() - Player(player.state(), player.state()["born"].asNumber()).day() + 1;
    return {{"maxBoxId", std::min(days, 7)}, {"hasBoxIds", player.part("sevenBoxes")["claimed"].asText()}, {"boxList", boxes}};
}

const AtLogin gifts{[](Player& player, const Value& reply) {
    const Value online = player.today("onlineBox"), active = player.today("activity");
    const int stage = std::max(1, online["stage"].asInt());
    if (!online["since"].has()) online.set("since", player.now());
    const double wait = row("s_online_box", {{"box_id", stage}})["box_cdtime"].asNumber();
    reply.set("onlineBox", {{"cdTime", std::max(0.0, std::ceil(online["since"].asNumber() + wait - player.now()))}, {"stage", stage}});
    reply.set("sevenBoxStatus", sevenBoxes(player));
    reply.set("activityInfo", {{"allActivityIdCount", active["counts"].has() ? active["counts"] : Value(Value::Map())},
                               {"userActivityValue", active["value"].asInt()}, {"hasRewardId", active["claimed"].asInt()}});

    const int dug = player.today("treasure")["dug"].asInt(), free = constant("EXCHANGE_DAY_FREE_TIMES");
    const double gold = constant("EXCHANGE_MONEY") + constant("EXCHANGE_MONEY_PER_LEVEL") * player.level();
    reply.set("exchangeTimes", {{"leftTimes", std::max(0, vipBenefit(1, player.vip()) - dug)}, {"leftFreeTimes", std::max(0, free - dug)},
                                {"exchangeNeedProps", 1}, {"exchangeGainMoney", gold}, {"batchNeedProps", 10}, {"batchGainMoney", gold * 10}});
    reply.set("todayTotalLoginTime", player.today("online")["seconds"].asInt());
    reply.set("firstBuyGiftStatus", player.part("charge")["firstClaimed"].asInt());
    reply.set("dayBuyOmoney", player.today("charge")["ingots"].asInt());
    reply.set("dayBuyStatus", player.today("charge")["claimed"].asInt());
}};

// Packs that wait to be claimed. A new player has none.
Value viewDailyReward(Player& player, const Value&) {
    const Value waiting = player.part("packs")["list"];
    return {{"rewardList", waiting.has() ? waiting : Value(Value::List())}};
}

const Commands commands{{"onlinebox!viewDailyReward", viewDailyReward}};

} // namespace

} // namespace zenka::server
