// Each VIP grade brings a reward once, the lowest first.
#include "server/command.h"

namespace zenka::server {

namespace {

Value getSingleVipReward(Player& player, const Value& asked) {
    const int grade = asked["vipId"].asInt();
    const int claimed = player.info()["vipReward"].asInt();
    check(grade > claimed, CLAIMED);
    check(grade == claimed + 1, CONDITION_NOT_MET);
    check(grade <= player.vip(), VIP_TOO_LOW);
    const Value& reward = row("s_vip", {{"vip_level", grade}});
    check(reward.has(), GONE);

    player.info().set("vipReward", grade);
    player.earn(money::GOLD, reward["money"].asNumber());
    Value::List items;
    const auto ids = numbers(reward["item_id"]), counts = numbers(reward["item_num"]);
    for (std::size_t i = 0; i < ids.size() && i < counts.size(); ++i) items.push_back(player.give(ids[i], counts[i]));
    return {{"vipId", grade}, {"money", reward["money"].asNumber()}, {"items", items}};
}

const Commands commands{{"feed!getSingleVipReward", getSingleVipReward}};

}   // namespace

}   // namespace zenka::server
