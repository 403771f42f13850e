// The two merchants whose goods change: 毛掌柜 takes fame, the secret shop gold and ingots. New goods come by themselves
// after some hours, and earlier for a card that asks for them.
#include "server/chance.h"
#include "server/command.h"

#include <algorithm>

namespace zenka::server {

namespace {

constexpr int FOR_GOLD = 1;   // as the lists of events say it; else for ingots

// What lies on the shelves, as numbers of rows in the lists of events.
struct Store {
    const char *name, *card;
    int list, goods;
    double hours;
};
constexpr Store PRESTIGE{"prestigeStore", ItemId::PRESTIGE_SHOP_TAG, 5, 10, 4};
constexpr Store SECRET{"secretStore", ItemId::SECRET_SHOP_TAG, 6, 8, 2};
constexpr int TREASURES = 7, TREASURES_SHOWN = 4;       // the secret shop's better goods, for a day
constexpr int FIRST_TRIFLE = 1160001, TRIFLES = 7;      // each day the prestige merchant has another one
constexpr int SECRET_COMMON = 1, SECRET_TREASURE = 2;   // the kinds of goods that the client sends back

const Value& goodsRow(int list, const Value& id) {
    return row("s_active_gift_reward", {{"active_id", list}, {"reward_id", id}});
}

bool isTrifle(const Value& goods) {
    const int item = goods["reward_item"].asInt();
    return item >= FIRST_TRIFLE && item < FIRST_TRIFLE + TRIFLES;
}

Value drawGoods(int list, int count) {
    std::vector<Value> ids;
    for (const Value& each : rows("s_active_gift_reward").list())
        if (each["active_id"] == list && !isTrifle(each)) ids.push_back(each["reward_id"].asInt());
    std::ranges::shuffle(ids, dice());
    ids.resize(std::min(ids.size(), static_cast<std::size_t>(count)));
    return Value::List(ids.begin(), ids.end());
}

double secondsLeft(const Player& player, const Store& store) { return player.until(player.part(store.name)["until"]); }

void putNewGoods(Player& player, const Store& store) {
    const Value shelf = player.part(store.name);
    shelf.set("goods", drawGoods(store.list, store.goods));
    shelf.set("until", player.now() + store.hours * 3600);
}

Value shelfOf(Player& player, const Store& store) {
    const Value shelf = player.part(store.name);
    if (!shelf["goods"].has() || secondsLeft(player, store) == 0) putNewGoods(player, store);
    return shelf;
}

void renew(Player& player, const Store& store, const Value& asked, const Value& reply) {
    if (asked["isProps"].asFlag()) player.payFor(store.card, 1, asked, reply);
    else check(secondsLeft(player, store) <= CLOCKS_APART, TOO_EARLY);
    putNewGoods(player, store);
}

void takeOff(const Value& shelf, const Value& id) {
    Value::List left = shelf["goods"].list();
    check(std::erase(left, id) == 1, CLAIMED);
    shelf.set("goods", left);
}

// Either a thing or something else, never both.
int kindOf(const Value& goods) { return goods["reward_assets"].asInt(); }
const Value& countOf(const Value& goods) {
    return kindOf(goods) == 0 ? goods["reward_item_num"] : goods["reward_assets_num"];
}

// ---- The prestige merchant

Value trifleOfToday(const Player& player) {
    const int item = FIRST_TRIFLE + player.day() % TRIFLES;
    return row("s_active_gift_reward", {{"active_id", PRESTIGE.list}, {"reward_item", item}})["reward_id"].asInt();
}

Value prestigeGoods(Player& player) {
    const Value shelf = shelfOf(player, PRESTIGE);
    Value::List ids = shelf["goods"].list(), shown;
    if (!player.today("trifle")["bought"].has()) ids.insert(ids.begin(), trifleOfToday(player));
    for (const Value& id : ids) {
        const Value& goods = goodsRow(PRESTIGE.list, id);
        if (!goods.has()) continue;   // the list has changed since they were put there
        shown.push_back({{"gId", id},
                         {"type", kindOf(goods)},
                         {"iCount", countOf(goods).asInt()},
                         {"item", goods["reward_item"].asInt()},
                         {"rep", goods["need_value"].asInt()}});
    }
    return shown;
}

void tellPrestige(Player& player, const Value& reply) {
    reply.set("commList", prestigeGoods(player));
    reply.set("cdTime", secondsLeft(player, PRESTIGE));
}

Value enterPrestige(Player& player, const Value&) {
    const Value reply = Value::Map();
    tellPrestige(player, reply);
    return reply;
}

Value refreshPrestige(Player& player, const Value& asked) {
    const Value reply = Value::Map();
    renew(player, PRESTIGE, asked, reply);
    tellPrestige(player, reply);
    return reply;
}

Value buyForFame(Player& player, const Value& asked) {
    const Value id = asked["goodsId"].asInt(), today = player.today("trifle");
    const Value& goods = goodsRow(PRESTIGE.list, id);
    check(goods.has(), GONE);
    if (isTrifle(goods)) {
        check(id == trifleOfToday(player) && !today["bought"].has(), CLAIMED);
        today.set("bought", 1);
    } else {
        takeOff(shelfOf(player, PRESTIGE), id);
    }
    player.pay(money::FAME, goods["need_value"].asNumber());

    const Value given = Value::Map(), reply = Value::Map();
    player.reward(given, kindOf(goods), goods["reward_item"], countOf(goods).asNumber());
    for (const auto& [name, value] : given.map()) reply.set(name == "itembonus" ? "items" : name, value);
    reply.set("commList", prestigeGoods(player));
    return reply;
}

// ---- The secret shop

Value secretGoods(int list, const Value& ids) {
    Value::List shown;
    for (const Value& id : ids.list()) {
        const Value& goods = goodsRow(list, id);
        if (!goods.has()) continue;
        shown.push_back({{"goodsId", id},
                         {"type", kindOf(goods)},
                         {"itemId", goods["reward_item"]},
                         {"itemCount", countOf(goods).asInt()},
                         {"itemPrice", goods["need_value"].asInt()},
                         {"moneyType", goods["need_type"] == FOR_GOLD ? "100" : "001"},
                         {"goodsType", list == TREASURES ? SECRET_TREASURE : SECRET_COMMON}});
    }
    return shown;
}

Value treasures(Player& player) {
    const Value today = player.today("treasures");
    if (!today["goods"].has()) today.set("goods", drawGoods(TREASURES, TREASURES_SHOWN));
    return today;
}

Value enterSecret(Player& player, const Value&) {
    const Value goods = shelfOf(player, SECRET)["goods"];
    return {{"cdTime", secondsLeft(player, SECRET)},
            {"commList", secretGoods(SECRET.list, goods)},
            {"specialList", secretGoods(TREASURES, treasures(player)["goods"])}};
}

Value refreshSecret(Player& player, const Value& asked) {
    const Value reply = Value::Map();
    renew(player, SECRET, asked, reply);
    reply.set("commList", secretGoods(SECRET.list, player.part(SECRET.name)["goods"]));
    reply.set("cdTime", secondsLeft(player, SECRET));
    return reply;
}

Value buySecret(Player& player, const Value& asked) {
    const bool isTreasure = asked["goodsType"] == SECRET_TREASURE;
    const Value id = asked["goodsId"].asInt(), reply = Value::Map();
    const Value& goods = goodsRow(isTreasure ? TREASURES : SECRET.list, id);
    check(goods.has(), GONE);
    takeOff(isTreasure ? treasures(player) : shelfOf(player, SECRET), id);

    const double price = goods["need_value"].asNumber();
    player.reward(reply, kindOf(goods), goods["reward_item"], countOf(goods).asNumber());
    if (goods["need_type"] == FOR_GOLD) {
        player.pay(money::GOLD, price);
        reply.set("costGold", price);
    } else {
        player.buy(price, asked, reply);
    }
    reply.set("buyGoodsId", id);
    return reply;
}

const Commands commands{{"reputationStore!enterAndRefreshStore", enterPrestige},
                        {"reputationStore!refreshStore", refreshPrestige},
                        {"reputationStore!buyGoods", buyForFame},
                        {"store!enterAndRefreshStore", enterSecret},
                        {"store!refreshStore", refreshSecret},
                        {"store!buyGoods", buySecret}};

}   // namespace

}   // namespace zenka::server
