// The town: its buildings, who builds them, and the gold that falls from the life tree.
#include "server/command.h"

#include <algorithm>

namespace zenka::server {

namespace {

constexpr int BUILDINGS = 11, LIFE_TREE = 1, ALTAR = 4;
constexpr int TREE_WATER = 1120010, FOREMANS_WHISTLE = 1120011;

// Building's ends and queues are moments; the client gets the seconds that are left.
double left(const Player& player, const Value& moment) {
    return moment.has() ? std::max(0.0, std::ceil(moment.asNumber() - player.now())) : 0;
}

Value town(const Player& player) {
    const Value town = player.part("town");
    if (town["levels"].has()) return town;
    Value::List levels(BUILDINGS + 1, 1 + player.level() / constant("LEVELS_PER_BUILDING_LEVEL"));
    town.set("levels", levels);
    town.set("queues", Value::List{0, 0});   // when each is free again
    town.set("claimed", player.now());
    return town;
}

const Value& building(int type, int level) { return row("s_building", {{"building_type", type}, {"building_level", level}}); }

Value queueRow(const Player& player, const Value& town, std::size_t id) {
    const Value queues = town["queues"];
    return {{"queueId", id}, {"queueCdTime", left(player, queues.list()[id])}, {"queueStat", 0}};
}

const AtLogin buildings{[](Player& player, const Value& reply) {
    const Value town = server::town(player), levels = town["levels"], queues = town["queues"];
    Value::List all, waiting;
    for (int type = 1; type <= BUILDINGS; ++type) {
        const Value more = type == ALTAR ? Value{{"71", player.part("souls")["count"].has()
            ? player.part("souls")["count"] : Value(Value::List{0, 0, 0})}} : Value(Value::Map());
        all.push_back({{"id", type}, {"type", type}, {"level", levels.list()[static_cast<std::size_t>(type)]},
                       {"leftTime", 0}, {"totalTime", 0}, {"state", 0}, {"ps", more}});
    }
    for (std::size_t id = 0; id < queues.list().size(); ++id) waiting.push_back(queueRow(player, town, id));
    reply.set("BuildingList", all);
    reply.set("queueObject", {{"clearCount", player.today("queues")["cleared"].asInt()}, {"queueList", waiting}});
    reply.set("treeItemLeftTime", left(player, town["watered"]));
    reply.set("productMoneyTime", constant("PRODUCT_MONEY_TIME"));
}};

Value upgradeBuilding(Player& player, const Value& asked) {
    const Value town = server::town(player), levels = town["levels"], queues = town["queues"];
    const int type = asked["type"].asInt();
    check(type >= 1 && type <= BUILDINGS, GONE);
    const int level = levels.list()[static_cast<std::size_t>(type)].asInt();
    check(level < 1 + player.level() / constant("LEVELS_PER_BUILDING_LEVEL") + 1, LEVEL_TOO_LOW);
    const Value& step = building(type, level);
    check(building(type, level + 1).has(), CONDITION);

    std::size_t queue = 0;
    while (queue < queues.list().size() && left(player, queues.list()[queue]) > 0) ++queue;
    check(queue < queues.list().size(), TOO_EARLY);
    player.pay(money::GOLD, step["upgrade_need_money"].asNumber());

    Value::List newLevels = levels.list(), newQueues = queues.list();
    newLevels[static_cast<std::size_t>(type)] = level + 1;
    newQueues[queue] = player.now() + step["upgrade_need_time"].asNumber();
    town.set("levels", newLevels);
    town.set("queues", newQueues);
    player.learn(10);
    const Value reply = queueRow(player, town, queue);
    reply.set("cdTime", step["upgrade_need_time"]);
    reply.set("exp", player.info()["expValue"]);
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
    if (left(player, town["watered"]) > 0) gold *= 1 + constant("TREE_BUFF_PERCENT") / 100.0;
    town.set("claimed", player.now());
    player.earn(money::GOLD, std::floor(gold));
    return {{"productMoneyTime", period}, {"productMoney", std::floor(gold)}, {"nowTime", player.now() * 1000}};
}

Value useBuffItem(Player& player, const Value& asked) {
    check(asked["itemId"] == TREE_WATER, GONE);
    const Value reply = Value::Map();
    player.payFor(TREE_WATER, 1, asked, reply);
    const Value town = server::town(player);
    town.set("watered", player.now() + left(player, town["watered"]) + 24 * 3600);
    reply.set("treeItemLeftTime", left(player, town["watered"]));
    return reply;
}

Value quickQueue(Player& player, const Value& asked) {
    const Value town = server::town(player), queues = town["queues"], today = player.today("queues");
    const auto id = static_cast<std::size_t>(asked["queueId"].asUnsigned());
    check(id < queues.list().size(), GONE);
    const Value reply = Value::Map();
    player.payFor(FOREMANS_WHISTLE, asked["itemCount"].asInt(), asked, reply);
    Value::List free = queues.list();
    free[id] = 0;
    town.set("queues", free);
    today.set("cleared", today["cleared"].asInt() + 1);
    const Value row = queueRow(player, town, id);
    for (const auto& [name, value] : row.map()) reply.set(name, value);
    return reply;
}

const Commands commands{{"build!upgradeBuilding", upgradeBuilding},
                        {"build!productMoney", productMoney},
                        {"build!useBuffItem", useBuffItem},
                        {"build!quickQueue", quickQueue}};

} // namespace

} // namespace zenka::server
