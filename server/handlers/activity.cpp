// Points for being active: whatever a player does that the table lists counts a few times a day, and the points open a
// row of boxes, one after another.
#include "server/command.h"

#include <algorithm>

namespace zenka::server {

namespace {

struct Deed {
    int activity;
    std::string_view command;
    std::string_view field = {};   // of what was asked, where one command serves several activities
    std::string_view value = {};
    int times = 1;
};
constexpr int LOGIN = 1;
constexpr Deed DEEDS[] = {{2, "lottery!clickLottery"},
                          {3, "battle!addPhysicalStrength"},
                          {4, "exchange!luckyExchange"},
                          {.activity = 4, .command = "exchange!batchExchange", .times = 10},
                          {5, "fishing!getFish"},
                          {5, "fishing!getAllFish"},
                          {5, "fishing!goldFishing"},
                          {6, "sign!signIn"},
                          {7, "plant!cropPlant"},
                          {8, "beast!trainExp", "trainType", "1"},
                          {10, "beast!trainExp", "trainType", "32"},
                          {11, "build!imposeMoney", "imposeType", "0"},
                          {12, "build!imposeMoney", "imposeType", "1"},
                          {13, "starlight!trainHeroPropertyByGold"},
                          {14, "starlight!trainHeroProperty"},
                          {15, "build!obtainFromMine"},
                          {16, "battle!impose"},
                          {17, "battle!forceImpose"},
                          {18, "battle!againBattle", "pveType", "2"},
                          {19, "build!quickQueue"},
                          {20, "market!buyMarketGoods"},
                          {21, "fairy!fairyCall", "isProps", "true"},
                          {22, "fairy!fairyCall"},
                          {22, "fairy!fairyCallAll"},
                          {23, "build!useBuffItem", "itemId", "1120010"},
                          {24, "build!useBuffItem", "itemId", "1120012"},
                          {25, "openServe!getDayBuyReward"},
                          {27, "shake!shakeJar"},
                          {28, "build!upgradeBuilding"},
                          {29, "endless!cleanOut"},
                          {30, "endless!addOmoneyCount"},
                          {31, "starskill!starUpgrade"},
                          {32, "mania!equipmentUpLevel"},
                          {33, "dart!endDart"},
                          {34, "dart!robDart"},
                          {35, "dart!oblationDragon"},
                          {36, "battle!againBattle", "pveType", "3"},
                          {37, "friend!giveFlower"},
                          {38, "pet!refineGrow"},
                          {39, "pet!resetSecondSkill"},
                          {40, "devil!driveDevil"},
                          {41, "fuzz!feedFuzzBeast"}};

Value today(const Player& player) {
    const Value day = player.today("activity");
    if (!day["counts"].has()) day.set("counts", Value::Map()), day.set("value", 0), day.set("claimed", 0);
    return day;
}

void count(const Player& player, int activity, int times) {
    const Value& known = row("s_activity", {{"activity_id", activity}});
    if (!known.has()) return;
    const Value day = today(player), counts = day["counts"];
    const std::string id = std::to_string(activity);
    const int before = counts[id].asInt(), after = std::min(before + times, known["activity_num"].asInt());
    counts.set(id, after);
    day.set("value", day["value"].asInt() + (after - before) * known["activity_value"].asInt());
}

const AfterCommand counted{[](Player& player, std::string_view command, const Value& asked) {
    for (const Deed& deed : DEEDS)
        if (deed.command == command && (deed.field.empty() || asked[deed.field] == deed.value))
            count(player, deed.activity, deed.times);
}};

Value getReward(Player& player, const Value&) {
    const Value day = today(player);
    const int id = day["claimed"].asInt() + 1;
    const Value& box = row("s_activity_reward", {{"reward_id", id}});
    check(box.has(), CLAIMED);
    check(day["value"].asInt() >= box["need_activity_value"].asInt(), CONDITION);
    day.set("claimed", id);
    const Value reply = Value::Map();
    player.rewardAll(reply, box);
    reply.set("coupons", reply["cprice"].asInt());
    reply.set("hasRewardId", id);
    return reply;
}

const AtLogin activity{[](Player& player, const Value& reply) {
    if (!today(player)["counts"][std::to_string(LOGIN)].has()) count(player, LOGIN, 1);
    const Value day = today(player);
    reply.set(
        "activityInfo",
        {{"allActivityIdCount", day["counts"]}, {"userActivityValue", day["value"]}, {"hasRewardId", day["claimed"]}});
}};

const Commands commands{{"activity!getReward", getReward}};

}   // namespace

}   // namespace zenka::server
