// What a day brings by itself: gift packs, the online box, the seven days' boxes.
#include "server/arena.h"
#include "server/command.h"

#include <algorithm>

namespace zenka::server {

namespace {

constexpr int SEVEN_DAYS = 3;   // in the tables of events

constexpr int A_HERO = 9;

int openDays(const Player& player) {
    const int first = Player(player.state(), player.state()["born"].asNumber()).day();
    return std::min(player.day() - first + 1, 7);
}

std::string joined(const std::vector<int>& numbers) {
    std::string text;
    for (const int number : numbers) text += (text.empty() ? "" : ",") + std::to_string(number);
    return text.empty() ? "0" : text;
}

// The boxes of the first seven days. The client wants a hero apart from the other assets.
Value sevenBoxes(const Player& player) {
    Value::List boxes;
    for (const Value& row : rows("s_active_gift_reward").list()) {
        if (row["active_id"] != SEVEN_DAYS) continue;
        auto kinds = numbers(row["reward_assets"]), amounts = numbers(row["reward_assets_num"]);
        int hero = 0;
        if (const auto place = std::find(kinds.begin(), kinds.end(), A_HERO) - kinds.begin();
            place < std::ssize(kinds)) {
            hero = amounts[static_cast<std::size_t>(place)];
            kinds.erase(kinds.begin() + place), amounts.erase(amounts.begin() + place);
        }
        boxes.push_back({{"boxId", row["reward_id"]},
                         {"giveAssets", joined(kinds)},
                         {"assetsNum", joined(amounts)},
                         {"giveItemId", row["reward_item"]},
                         {"itemNum", row["reward_item_num"]},
                         {"giveHeroId", hero}});
    }
    return {{"maxBoxId", openDays(player)},
            {"hasBoxIds", player.part("sevenBoxes")["claimed"].asText()},
            {"boxList", boxes}};
}

Value viewSevenBox(const Player& player, const Value&) { return sevenBoxes(player); }

Value getSevenBox(Player& player, const Value& asked) {
    const Value boxes = player.part("sevenBoxes");
    const int id = asked["boxId"].asInt();
    check(id >= 1 && id <= openDays(player), TOO_EARLY);
    const auto claimed = boxes["claimed"].has() ? numbers(boxes["claimed"]) : std::vector<int>{};
    check(std::find(claimed.begin(), claimed.end(), id) == claimed.end(), CLAIMED);
    boxes.set("claimed", (claimed.empty() ? "" : boxes["claimed"].asText() + ",") + std::to_string(id));

    const Value reply = Value::Map();
    player.rewardAll(reply, row("s_active_gift_reward", {{"active_id", SEVEN_DAYS}, {"reward_id", id}}));
    reply.set("items",
              reply["itembonus"].has() ? reply["itembonus"] : Value(Value::List()));   // the names of this window
    reply.set("omoney", reply["zkMoney"].asInt());
    return reply;
}

// A box that opens by itself while the player is there, each later than the one before; none is left after the last.
struct OnlineBox {
    int stage;
    double wait;   // seconds; -1: no box is left today
};
OnlineBox onlineBox(Player& player, double dayBegan) {
    const Value online = player.today("onlineBox");
    if (!online["since"].has()) online.set("since", dayBegan), online.set("stage", 1);
    const int stage = online["stage"].asInt();
    const Value& box = row("s_online_box", {{"box_id", stage}});
    if (!box.has()) return {stage, -1};
    return {stage, player.until(online["since"].asNumber() + box["box_cdtime"].asNumber())};
}

Value openOnlineBox(Player& player, const Value&) {
    constexpr double BEFORE_MIDNIGHT = 0;   // who was here then finds the first one open
    const auto [stage, wait] = onlineBox(player, BEFORE_MIDNIGHT);
    check(wait >= 0, DAY_LIMIT);
    check(wait <= CLOCKS_APART, TOO_EARLY);
    const Value& box = row("s_online_box", {{"box_id", stage}});
    player.earn(money::GOLD, box["box_give_money"].asNumber());
    const Value given = player.give(box["box_item_id"], box["box_giveitem_num"].asInt());
    const Value online = player.today("onlineBox");
    online.set("stage", stage + 1), online.set("since", player.now());
    const auto next = onlineBox(player, player.now());
    return {{"onlineBox",
             {{"giveMoney", box["box_give_money"]},
              {"giveOMoney", 0},
              {"items", Value::List{given}},
              {"cdTime", next.wait},
              {"stage", next.stage}}}};
}

const AtLogin gifts{[](Player& player, const Value& reply) {
    const auto [stage, wait] = onlineBox(player, player.now());
    reply.set("onlineBox", {{"cdTime", wait}, {"stage", stage}});
    reply.set("sevenBoxStatus", sevenBoxes(player));
    reply.set("todayTotalLoginTime", 0);   // seconds: the client counts from each sign-in on
}};

// Packs that wait to be claimed. Each day brings one, and a second one to the VIPs, also for a grade that is new today. Of
// each there is only one at a time, the latest.
constexpr int EACH_DAY = 1, VIP = 2;

Value packs(Player& player) {
    const Value packs = player.part("packs"), today = player.today("packs");
    if (!packs["list"].has()) packs.set("list", Value::List());
    const auto bring = [&](int kind, int id) {
        const Value& pack = row("s_daily_login_reward", {{"reward_type", kind}, {"reward_id", id}});
        if (!pack.has()) return;
        Value::List waiting = packs["list"].list();
        std::erase_if(waiting, [&](const Value& each) { return each["rewardType"] == kind; });
        waiting.push_back({{"rewardType", kind},
                           {"rewardId", id},
                           {"rewardItem", pack["reward_item"]},
                           {"rewardItemNum", pack["reward_item_num"]},
                           {"rewardAssets", pack["reward_assets"]},
                           {"rewardAssetsNum", pack["reward_assets_num"]}});
        packs.set("list", waiting);
    };
    if (!today["brought"].has()) {
        today.set("brought", 1);
        bring(EACH_DAY, 1);
    }
    if (const int grade = player.vip(); today["vip"].asInt() < grade) {
        today.set("vip", grade);
        bring(VIP, grade);
    }
    return packs["list"];
}

Value viewDailyReward(Player& player, const Value&) {
    const Value reply{{"rewardList", packs(player)}};
    if (const Value arena = arenaReward(player); arena.has()) reply.set("arenaReward", arena);
    return reply;
}

Value getDailyReward(Player& player, const Value& asked) {
    const Value waiting = packs(player);
    Value::List left;
    Value wanted;
    for (const Value& pack : waiting.list()) {
        const bool isIt = pack["rewardType"] == asked["rewardType"] && pack["rewardId"] == asked["rewardId"];
        if (isIt && !wanted.has()) wanted = pack;
        else left.push_back(pack);
    }
    check(wanted.has(), CLAIMED);
    player.part("packs").set("list", left);
    const Value reply = Value::Map();
    player.rewardAll(
        reply, row("s_daily_login_reward", {{"reward_type", wanted["rewardType"]}, {"reward_id", wanted["rewardId"]}}));
    return reply;
}

const Commands commands{{"onlinebox!viewDailyReward", viewDailyReward},
                        {"onlinebox!getDailyReward", getDailyReward},
                        {"onlinebox!viewSevenBox", viewSevenBox},
                        {"onlinebox!getSevenBox", getSevenBox},
                        {"onlinebox!onLineBox", openOnlineBox}};

}   // namespace

}   // namespace zenka::server
