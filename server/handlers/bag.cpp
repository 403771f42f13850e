// The bag: selling, using, gems into better gems, more cells.
#include "server/battles.h"
#include "server/mail.h"
#include "server/room.h"

#include <sstream>

namespace zenka::server {

namespace {

// "17,3;21,1": three of row 17 and one of row 21.
Value saleItem(Player& player, const Value& asked) {
    std::istringstream entries(asked["itemInfo"].asText());
    double price = 0;
    for (std::string entry; std::getline(entries, entry, ';');) {
        const auto parts = numbers(entry);
        if (parts.size() != 2) continue;
        const Value sold = player.piece(parts[0]);
        const int each = item(sold["itemId"])["sell_price"].asInt();
        const bool piece = sold["itemType"] == ItemType::EQUIPMENT;   // of which a row holds one
        check(parts[1] > 0 && each >= 0 && sold["userHeroId"] == -1, IMPOSSIBLE);
        check(!piece || parts[1] == 1, TOO_FEW_ITEMS);
        price += static_cast<double>(each) * parts[1];
        if (piece) takeOut(player, sold);
        else player.take(sold["itemId"], parts[1]);
    }
    player.earn(money::GOLD, price);
    return {{"tprice", price}};
}

// Things, and perhaps gold.
void sendContents(Player& player, const Value& name, const Value& contents) {
    constexpr int GOLD = 1;
    Letter letter{.sender = "小炮", .title = name.asText(), .text = "你的背包满了，我帮你抱回来的。路上没点着。"};
    const auto items = numbers(contents["reward_item"]), counts = numbers(contents["reward_item_num"]);
    for (std::size_t i = 0; i < items.size(); ++i) letter.items.set(std::to_string(items[i]), counts[i]);
    if (contents["reward_assets"] == GOLD) letter.gold = contents["reward_assets_num"].asInt();
    send(player, letter);
}

// Opens a chest, which may want a key. What is in it has the chest's number in the tables of events.
Value useItem(Player& player, const Value& asked) {
    constexpr int CHEST_CONTENTS = 9;
    enum Key { NONE = 0, GOLD = 1, SILVER = 2, INGOTS = 3, STAR_SOULS = 6, ITEM = 7 };
    const Value used = player.piece(asked["userPackageId"]);
    check(used["itemType"] == ItemType::CHEST, IMPOSSIBLE);
    const Value id = item(used["itemId"])["item_effect_value"];
    const Value& chest = row("s_chests_key", {{"chests_id", id}});
    const double need = chest["need_count"].asNumber();
    switch (chest["key_type"].asInt()) {
    case NONE: break;
    case GOLD: player.pay(money::GOLD, need); break;
    case SILVER: player.pay(money::SILVER, need); break;
    case INGOTS: player.pay(money::INGOTS, need); break;
    case STAR_SOULS: player.pay(money::STAR_SOULS, need); break;
    case ITEM: player.take(chest["need_item_id"], static_cast<int>(need)); break;
    default: refuse(CLOSED);
    }
    player.take(used["itemId"]);

    const Value& contents = row("s_active_gift_reward", {{"active_id", CHEST_CONTENTS}, {"reward_id", id}});
    if (bagIsFull(player)) {
        sendContents(player, item(used["itemId"])["item_name"], contents);
        return {{"sendMail", 1}};
    }
    const Value found = Value::Map(), awards = Value::Map();
    player.rewardAll(found, contents);
    const std::pair<const char*, const char*> names[] = {
        {"1", "money"}, {"3", "zkMoney"}, {"4", "userExp"}, {"5", "reputation"}};
    for (const auto& [number, name] : names)
        if (found[name].has()) awards.set(number, found[name]);
    if (found["itembonus"].has()) awards.set("7", 1);
    return {{"awardMap", awards},
            {"level", player.level()},
            {"addPackageList", found["itembonus"].has() ? found["itembonus"] : Value(Value::List())}};
}

// Three gems make one of the next level. Those that are missing may be bought on the way.
Value packGemstoneSynthesis(Player& player, const Value& asked) {
    const Value& way = row("s_item_synthesis", {{"item_id", asked["itemID"]}});
    check(way.has(), CONDITION_NOT_MET);
    const int own = countIn(asked["useCount"]), bought = countIn(asked["pay_item_count"]),
              need = way["item_count"].asInt();
    check(own + bought > 0 && (own + bought) % need == 0, TOO_FEW_ITEMS);
    const Value reply = Value::Map();
    if (bought > 0) {
        const double cost = item(asked["itemID"])["z_price"].asNumber() * bought;
        check(cost > 0, TOO_FEW_ITEMS);
        player.buy(cost, asked, reply);
    }
    player.take(asked["itemID"], own);
    const int made = (own + bought) / need * way["target_item_count"].asInt();
    reply.set("addPackageList", Value::List{player.give(way["target_item_id"], made)});
    return reply;
}

Value extendGrid(Player& player, const Value& asked) {
    constexpr int OF_EVERYBODY = 20;
    const Value reply = Value::Map();
    const int has = player.info()["gridCount"].asInt(), more = std::max(1, countIn(asked["count"]));
    int price = 0;
    Value paidWith;
    for (int cell = has + 1; cell <= has + more; ++cell) {
        const Value& step = row("s_extend_grid", {{"extend_count", cell - OF_EVERYBODY}});
        check(step.has(), DAY_LIMIT);
        price += step["item_count"].asInt();
        paidWith = step["item_id"];
    }
    player.payFor(paidWith, price, asked, reply);
    player.info().set("gridCount", has + more);
    return reply;
}

const Commands commands{{"userPackage!saleItem", saleItem},
                        {"userPackage!useItem", useItem},
                        {"userPackage!extendGrid", extendGrid},
                        {"mania!packGemstoneSynthesis", packGemstoneSynthesis}};

}   // namespace

}   // namespace zenka::server
