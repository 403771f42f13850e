// The events of the server's first days: places in the rankings, and gifts for levels, friends and recharges.
#include "server/command.h"
#include "server/common.h"
#include "server/fights.h"
#include "server/mail.h"

#include <algorithm>

namespace zenka::server {

namespace {

constexpr int A_HERO = 9;   // of the kinds of reward

enum Kind { LEVEL_RANK = 1, ROAD_RANK = 3, FIRST_KILLS, LEVELS, RECHARGED, FRIENDS, FIRST_RECHARGE, DAY_RECHARGE };

constexpr int PLACES = 3, STAGES_A_LEVEL = 2;   // in each ranking, and how far the strangers have come

struct Neighbour {
    std::string name;
    int level, stage;
    bool isPlayer = false;   // who asks
};
std::string nameOf(int stranger) { return strangerOf(stranger, 1).info()["userNickName"].asText(); }

Value claimed(const Player& player, int kind) {
    const Value launch = player.part("launch");
    const std::string name = std::to_string(kind);
    if (!launch[name].has()) launch.set(name, Value::List());
    return launch[name];
}
bool isClaimed(const Player& player, int kind, const Value& id) {
    const Value all = claimed(player, kind);
    for (const Value& each : all.list())
        if (each == id) return true;
    return false;
}

// How far the player has come toward the gifts of a kind.
double reached(const Player& player, int kind) {
    switch (kind) {
    case LEVELS: return player.level();
    case RECHARGED:
    case FIRST_RECHARGE: return player.info()["buyOmoney"].has() ? player.info()["buyOmoney"].asNumber() : 0;
    case DAY_RECHARGE: return player.today("charge")["ingots"].asInt();
    default: return 0;   // nobody has been invited yet
    }
}

Value claim(Player& player, int kind, const Value& id) {
    const Value& gift = row("s_open_serve_reward", {{"activity_type", kind}, {"reward_id", id}});
    check(gift.has(), GONE);
    check(reached(player, kind) >= gift["need_value"].asNumber(),
          kind == FIRST_RECHARGE ? NOTHING_PAID : CONDITION_NOT_MET);
    const Value reply = Value::Map();
    player.rewardAll(reply, gift);
    if (gift["reward_hero"].asInt() != 0) player.reward(reply, A_HERO, gift["reward_hero"], 1);
    return reply;
}

template <int KIND> Value claimListed(Player& player, const Value& asked, const char* list) {
    const Value id = asked["rewardId"].asInt();
    check(!isClaimed(player, KIND, id), CLAIMED);
    const Value reply = claim(player, KIND, id);
    claimed(player, KIND).add(id);
    reply.set(list, claimed(player, KIND));
    return reply;
}
Value getLVGrowReward(Player& player, const Value& asked) { return claimListed<LEVELS>(player, asked, "hasGetLvList"); }
Value getInviteReward(Player& player, const Value& asked) {
    return claimListed<FRIENDS>(player, asked, "hasGetInviteList");
}
Value getBuyGiftReward(Player& player, const Value& asked) {
    return claimListed<RECHARGED>(player, asked, "hasGetBuyList");
}

Value getFirstBuyReward(Player& player, const Value&) {
    const Value charge = player.part("charge");
    check(charge["firstClaimed"].asInt() == 0, CLAIMED);
    charge.set("firstClaimed", 1);
    return claim(player, FIRST_RECHARGE, 1);
}

Value getDayBuyReward(Player& player, const Value&) {
    const Value charge = player.today("charge");
    check(charge["claimed"].asInt() == 0, CLAIMED);
    charge.set("claimed", 1);
    return claim(player, DAY_RECHARGE, 1);
}

// Who finds his own name among the first gets by letter what is shown beside it, once for each place.
void rewardPlace(Player& player, int kind, int place) {
    if (isClaimed(player, kind, place)) return;
    claimed(player, kind).add(place);
    Letter letter{.sender = "更伯",
                  .title = kind == LEVEL_RANK ? "冲级榜" : "推进榜",
                  .text = "第" + std::to_string(place) + "名。榜上你的名字我描了两遍，怕风吹淡了。"};
    enclose(letter, row("s_open_serve_reward", {{"activity_type", kind}, {"reward_id", place}}));
    send(player, letter);
}

Value ranking(Player& player, Kind kind, std::vector<Neighbour> all, int Neighbour::*by, const char* field) {
    std::ranges::stable_sort(all, std::ranges::greater(), by);
    Value::List places;
    for (const Neighbour& each : all) {
        if (std::ssize(places) == PLACES) break;
        places.push_back({{"userName", each.name}, {field, each.*by}});
        if (each.isPlayer) rewardPlace(player, kind, static_cast<int>(places.size()));
    }
    return places;
}

std::vector<Neighbour> everybody(const Player& player) {
    std::vector<Neighbour> all;
    for (int stranger = 1; stranger <= PLACES; ++stranger)
        all.push_back({nameOf(stranger), levelOf(stranger), STAGES_A_LEVEL * levelOf(stranger)});
    const auto add = [&](const Player& each) {
        const std::string name = each.info()["userNickName"].asText();
        if (!name.empty())
            all.push_back({name, each.level(), each.info()["huntInfo"].asInt(), each.id() == player.id()});
    };
    add(player);
    for (const int id : player.neighbours().ids())
        if (id != player.id()) add(player.neighbours().look(id));
    return all;
}

// Who has won each of the rewarded elite stages first. The strangers came as far as the first one.
Value firstKills() {
    const Value known = Common::now().part("firstKills");
    Value::List kills;
    for (const Value& reward : rows("s_open_serve_reward").list()) {
        if (reward["activity_type"].asInt() != FIRST_KILLS) continue;
        const Value name = kills.empty() ? Value(nameOf(1)) : known[reward["need_value"].asText()];
        kills.push_back(name.has() ? Value{{"userName", name}} : Value());
    }
    return kills;
}

Value viewActivityList(Player& player, const Value&) {
    const std::vector<Neighbour> all = everybody(player);
    return {{"invite", {{"isInviteOpen", "1"}, {"inviteCount", 0}, {"hasGetInviteList", claimed(player, FRIENDS)}}},
            {"lvGrow", {{"isLvGrowOpen", "1"}, {"hasGetLvList", claimed(player, LEVELS)}}},
            {"charge",
             {{"isBuyOpen", "1"},
              {"chargeValue", reached(player, RECHARGED)},
              {"hasGetBuyList", claimed(player, RECHARGED)}}},
            {"rankList",
             {{"userLvList", ranking(player, LEVEL_RANK, all, &Neighbour::level, "userLv")},
              {"arenaList", Value::List()},
              {"huntList", ranking(player, ROAD_RANK, all, &Neighbour::stage, "huntId")},
              {"pvcList", firstKills()}}}};
}

Value viewLimitGoods(const Player& player, const Value&) {
    Value::List goods;
    for (const Value& each : rows("s_limit_goods").list())
        goods.push_back(
            {{"goodsId", each["id"]}, {"isBuy", player.part("launch")["goods" + each["id"].asText()].has() ? 1 : 0}});
    return {{"goods", goods}};
}

Value buyLimitGoods(Player& player, const Value& asked) {
    const Value& goods = row("s_limit_goods", {{"id", asked["goodsId"]}});
    const Value launch = player.part("launch");
    const std::string bought = "goods" + goods["id"].asText();
    check(goods.has(), GONE);
    check(!launch[bought].has(), CLAIMED);
    check(player.level() >= goods["need_level"].asInt(), LEVEL_TOO_LOW);
    const Value reply = Value::Map();
    player.buy(goods["omoney"].asNumber(), asked, reply);
    launch.set(bought, 1);
    player.reward(reply, goods["type"].asInt(), goods["item_id"], goods["item_count"].asInt());
    return reply;
}

const AtLogin recharges{[](const Player& player, const Value& reply) {
    reply.set("firstBuyGiftStatus", player.part("charge")["firstClaimed"].asInt());
    reply.set("dayBuyOmoney", player.today("charge")["ingots"].asInt());
    reply.set("dayBuyStatus", player.today("charge")["claimed"].asInt());
}};

const Commands commands{
    {"openServe!viewActivityList", viewActivityList},   {"openServe!getLVGrowReward", getLVGrowReward},
    {"openServe!getInviteReward", getInviteReward},     {"openServe!getBuyGiftReward", getBuyGiftReward},
    {"openServe!getFirstBuyReward", getFirstBuyReward}, {"openServe!getDayBuyReward", getDayBuyReward},
    {"limitGoods!viewLimitGoods", viewLimitGoods},      {"limitGoods!buyLimitGoods", buyLimitGoods}};

}   // namespace

}   // namespace zenka::server
