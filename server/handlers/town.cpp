// The town: its buildings, who builds them, and the gold that falls from the life tree.
#include "server/battles.h"
#include "server/moneyhouse.h"

#include <algorithm>

namespace zenka::server {

namespace {

constexpr int BUILDINGS = 11, LIFE_TREE = 1, ALTAR = 4;
constexpr int MOST_QUEUES = 28;           // the VIP benefit; one of them is free
constexpr int PAID_FOR = 7 * 24 * 3600;   // seconds that another one stays
constexpr int EXPERIENCE = 10;            // of an upgrade

Value town(Player& player) {
    const Value town = player.part("town");
    if (town["levels"].has()) return town;
    Value::List levels(BUILDINGS + 1, 1 + player.level() / constant("LEVELS_PER_BUILDING_LEVEL"));
    town.set("levels", levels);
    town.set("queues", Value::List{Value::Map()});   // busy: until when; valid: until when a paid one is there
    town.set("claimed", player.now());
    return town;
}

const Value& building(int type, int level) {
    return row("s_building", {{"building_type", type}, {"building_level", level}});
}

Value queueRow(const Player& player, const Value& town, std::size_t id) {
    const Value queues = town["queues"];
    const Value& queue = queues.list()[id];
    const double busy = player.until(queue["busy"]), valid = player.until(queue["valid"]);
    const Value row{{"queueId", id}, {"queueCdTime", busy}, {"queueStat", busy > 0 || (id > 0 && valid <= 0) ? 1 : 0}};
    if (id > 0) row.set("queuevalidTime", valid);
    return row;
}

void addTo(const Value& reply, const Value& row) {
    for (const auto& [name, value] : row.map()) reply.set(name, value);
}

const AtLogin buildings{[](Player& player, const Value& reply) {
    const Value town = server::town(player), levels = town["levels"], queues = town["queues"];
    Value::List all, waiting;
    for (int type = 1; type <= BUILDINGS; ++type) {
        const Value more = type == ALTAR
                               ? Value{{"71", player.part("souls")["count"].has() ? player.part("souls")["count"]
                                                                                  : Value(Value::List{0, 0, 0})}}
                               : Value(Value::Map());
        all.push_back({{"id", type},
                       {"type", type},
                       {"level", levels.list()[static_cast<std::size_t>(type)]},
                       {"leftTime", 0},
                       {"totalTime", 0},
                       {"state", 0},
                       {"ps", more}});
    }
    for (std::size_t id = 0; id < queues.list().size(); ++id) waiting.push_back(queueRow(player, town, id));
    reply.set("BuildingList", all);
    reply.set("queueObject", {{"clearCount", player.today("queues")["cleared"].asInt()}, {"queueList", waiting}});
    reply.set("treeItemLeftTime", player.until(town["watered"]));
    reply.set("productMoneyTime", constant("PRODUCT_MONEY_TIME"));
}};

Value upgradeBuilding(Player& player, const Value& asked) {
    const Value town = server::town(player), levels = town["levels"], queues = town["queues"];
    const int type = asked["type"].asInt();
    check(type >= 1 && type <= BUILDINGS, GONE);
    const int level = levels.list()[static_cast<std::size_t>(type)].asInt();
    check(level < 1 + player.level() / constant("LEVELS_PER_BUILDING_LEVEL") + 1, LEVEL_TOO_LOW);
    const Value& step = building(type, level);
    check(building(type, level + 1).has(), CONDITION_NOT_MET);

    const auto isFree = [&](std::size_t id) {
        const Value row = queueRow(player, town, id);
        return row["queueCdTime"].asNumber() <= CLOCKS_APART && (id == 0 || row["queuevalidTime"].asNumber() > 0);
    };
    std::size_t queue = 0;
    while (queue < queues.list().size() && !isFree(queue)) ++queue;
    check(queue < queues.list().size(), TOO_EARLY);
    player.pay(money::GOLD, step["upgrade_need_money"].asNumber());

    Value::List newLevels = levels.list();
    newLevels[static_cast<std::size_t>(type)] = level + 1;
    town.set("levels", newLevels);
    queues.list()[queue].set("busy", player.now() + step["upgrade_need_time"].asNumber());
    const Value reply = queueRow(player, town, queue);
    reply.set("cdTime", step["upgrade_need_time"]);
    learn(player, EXPERIENCE, reply);
    return reply;
}

// The tree drops gold every few minutes, more with each of its levels, and more again while it is watered.
Value productMoney(Player& player, const Value&) {
    const Value town = server::town(player), levels = town["levels"];
    const int period = constant("PRODUCT_MONEY_TIME");
    check(player.now() - town["claimed"].asNumber() >= period, TOO_EARLY);
    const Value& tree = building(LIFE_TREE, levels.list()[LIFE_TREE].asInt());
    const std::string gives = tree["ps"].asText();
    double gold = std::atof(gives.substr(gives.find("\"1\":") + 4).c_str());
    if (player.until(town["watered"]) > 0) gold *= 1 + constant("TREE_BUFF_PERCENT") / 100.0;
    town.set("claimed", player.now());
    player.earn(money::GOLD, std::floor(gold));
    return {{"productMoneyTime", period}, {"productMoney", std::floor(gold)}};
}

Value useBuffItem(Player& player, const Value& asked) {
    if (asked["itemId"] == ItemId::ABACUS_BEADS) return useBeads(player, asked);
    check(asked["itemId"] == ItemId::TREE_WATER, GONE);
    const Value reply = Value::Map();
    player.payFor(ItemId::TREE_WATER, 1, asked, reply);
    const Value town = server::town(player);
    town.set("watered",
             player.now() + player.until(town["watered"]) + item(ItemId::TREE_WATER)["item_effect_value"].asNumber());
    reply.set("treeItemLeftTime", player.until(town["watered"]));
    return reply;
}

Value quickQueue(Player& player, const Value& asked) {
    const Value town = server::town(player), queues = town["queues"], today = player.today("queues");
    const auto id = static_cast<std::size_t>(asked["queueId"].asUnsigned());
    check(id < queues.list().size(), GONE);
    const Value reply = Value::Map();
    check(player.until(queues.list()[id]["busy"]) > 0, CONDITION_NOT_MET);
    check(asked["itemCount"] == 1, IMPOSSIBLE);   // one ends any work
    player.payFor(ItemId::FOREMANS_WHISTLE, 1, asked, reply);
    queues.list()[id].set("busy", 0);
    today.set("cleared", today["cleared"].asInt() + 1);
    addTo(reply, queueRow(player, town, id));
    return reply;
}

// One that has run out comes back before there is another one.
Value newQueue(Player& player, const Value& asked) {
    const Value town = server::town(player), queues = town["queues"];
    std::size_t id = 1;
    while (id < queues.list().size() && player.until(queues.list()[id]["valid"]) > 0) ++id;
    check(id < static_cast<std::size_t>(vipBenefit(MOST_QUEUES, player.vip())), VIP_TOO_LOW);
    const Value& price = row("s_queue_item", {{"queue_count", id}});
    check(price.has() && asked["itemId"] == price["item_id"], GONE);

    const Value reply = Value::Map();
    player.payFor(price["item_id"], price["item_count"].asInt(), asked, reply);
    if (id == queues.list().size()) queues.add(Value::Map());
    queues.list()[id].set("valid", player.now() + PAID_FOR);
    addTo(reply, queueRow(player, town, id));
    return reply;
}

const Commands commands{{"build!upgradeBuilding", upgradeBuilding},
                        {"build!productMoney", productMoney},
                        {"build!useBuffItem", useBuffItem},
                        {"build!newQueue", newQueue},
                        {"build!quickQueue", quickQueue}};

}   // namespace

}   // namespace zenka::server
