// Points for being active: whatever a player does that the table lists counts a few times a day, and the points open a
// row of boxes, one after another.
#include "server/goals.h"

#include <algorithm>

namespace zenka::server {

namespace {

// Whatever a player's finished commands yield under the activity table, and his first login of the
// day, goes through count() into the day's record. That record holds the counts by activity, the
// points and the number of the last box opened. today() fills it in on first use, so the other
// functions can read it without asking whether it is there.
constexpr int LOGIN = 1;

Value today(const Player& player) {
    const Value day = player.today("activity");
    if (!day["counts"].has()) {
        day.set("counts", Value::Map());
        day.set("value", 0);
        day.set("claimed", 0);
    }
    return day;
}

void count(Player& player, int activity, int times) {
    const Value& known = row("s_activity", {{"activity_id", activity}});
    if (!known.has()) return;
    const Value day = today(player), counts = day["counts"];
    const std::string id = std::to_string(activity);
    // Only the rise up to the table's limit brings points. With a limit of 3, a count of 2 and 5
    // more times, the count becomes 3 and the points grow by one activity_value.
    const int before = counts[id].asInt(), after = std::min(before + times, known["activity_num"].asInt());
    counts.set(id, after);
    day.set("value", day["value"].asInt() + (after - before) * known["activity_value"].asInt());
}

const AfterCommand counted{[](Player& player, const Done& done) {
    for (const Value& row : rows("s_activity").list()) {
        const int activity = row["activity_id"].asInt();
        if (const int times = timesDone(Deed::ACTIVITY, activity, done)) count(player, activity, times);
    }
}};

Value getReward(Player& player, const Value&) {
    const Value day = today(player);
    // The client doesn't choose a box: the next one is always the last plus one. Without a row for
    // it all are open. Points are compared, not used up.
    const int id = day["claimed"].asInt() + 1;
    const Value& box = row("s_activity_reward", {{"reward_id", id}});
    check(box.has(), CLAIMED);
    check(day["value"].asInt() >= box["need_activity_value"].asInt(), CONDITION_NOT_MET);
    day.set("claimed", id);
    const Value reply = Value::Map();
    player.rewardAll(reply, box);
    reply.set("coupons", reply["cprice"].asInt());
    reply.set("hasRewardId", id);
    return reply;
}

const AtLogin activity{[](Player& player, const Value& reply) {
    // An entry in the counts means that today's login has counted, so further logins add nothing.
    if (!today(player)["counts"][std::to_string(LOGIN)].has()) count(player, LOGIN, 1);
    const Value day = today(player);
    reply.set(
        "activityInfo",
        {{"allActivityIdCount", day["counts"]}, {"userActivityValue", day["value"]}, {"hasRewardId", day["claimed"]}});
}};

const Commands commands{{"activity!getReward", getReward}};

}   // namespace

}   // namespace zenka::server
