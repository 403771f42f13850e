// The mall: what it sells, and for how much, stands in the tables of events.
#include "server/command.h"

namespace zenka::server {

namespace {

constexpr int MALL = 8, PLAIN = 2;
constexpr int GOLD = 1, PREMIUM = 3;   // as the client asks to pay
constexpr int MOST = 999;

bool isForGold(const Value& goods) { return goods["need_type"] == 1; }   // else for ingots

Value viewMarket(Player&, const Value&) {
    Value::List goods;
    for (const Value& row : rows("s_active_gift_reward").list()) {
        if (row["active_id"] != MALL) continue;
        const bool gold = isForGold(row);
        goods.push_back({{"itemId", row["reward_item"]},
                         {"itemType", item(row["reward_item"])["item_type"]},
                         {"type", PLAIN},
                         {"leftTime", 0},
                         {"buyPeople", 0},
                         {"totalPeople", 0},
                         {"buy", "false"},
                         {"moneyType", gold ? "100" : "001"},
                         {"newPrice", gold ? row["need_value"].asInt() : 0},
                         {"newOprice", gold ? 0 : row["need_value"].asInt()}});
    }
    return {{"marketList", goods}};
}

Value buyMarketGoods(Player& player, const Value& asked) {
    const Value& goods = row("s_active_gift_reward", {{"active_id", MALL}, {"reward_item", asked["itemId"]}});
    check(goods.has(), GONE);
    const int count = asked["count"].asInt(), price = goods["need_value"].asInt();
    check(count > 0 && count <= MOST && price > 0, IMPOSSIBLE);
    check(asked["moneyType"] == (isForGold(goods) ? GOLD : PREMIUM), CONDITION_NOT_MET);
    const double cost = static_cast<double>(price) * count;
    const Value reply = Value::Map();
    if (isForGold(goods)) player.pay(money::GOLD, cost);
    else player.buy(cost, asked, reply);
    reply.set("userPackageItemBeans",
              Value::List{player.give(goods["reward_item"], count * goods["reward_item_num"].asInt())});
    return reply;
}

const Commands commands{{"market!viewMarket", viewMarket}, {"market!buyMarketGoods", buyMarketGoods}};

}   // namespace

}   // namespace zenka::server
