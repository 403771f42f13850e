// The login lottery: some draws a day for nothing, then for a slip; luck adds up, and the luckiest of the day before get
// something more.
#include "server/chance.h"
#include "server/command.h"
#include "server/room.h"

#include <algorithm>

namespace zenka::server {

namespace {

constexpr int FREE_A_DAY = 2, CELLS = 8, PLACES = 5;
constexpr int SMALL_PURSE = 1120042, LARGE_PURSE = 1120044;
constexpr int LISTS = 39;   // of prizes for the luckiest, one a day

struct Neighbour {
    const char* name;
    int luck;
};
constexpr Neighbour NEIGHBOURS[] = {{"赵阿满", 21}, {"钱小秋", 14}, {"孙石头", 9}, {"李半夏", 6}, {"周二斗", 3}};

struct Place {
    std::string name;
    int luck;
    bool isPlayer;
};
std::vector<Place> ranking(const Player& player, int luck) {
    std::vector<Place> all;
    for (const Neighbour& each : NEIGHBOURS) all.push_back({each.name, each.luck, false});
    if (luck > 0) all.push_back({player.info()["userNickName"].asText(), luck, true});
    std::ranges::stable_sort(all, std::ranges::greater(), &Place::luck);
    return all;
}

Value shown(const std::vector<Place>& places) {
    Value::List rows;
    for (const Place& each : places) rows.push_back({{"userName", each.name}, {"luckValue", each.luck}});
    return rows;
}

int luckToday(const Player& player) { return player.today("lottery")["luck"].asInt(); }
int freeDraws(const Player& player) { return std::max(0, FREE_A_DAY - player.today("lottery")["draws"].asInt()); }
int listOf(const Player& player) { return player.day() % LISTS + 1; }

// The ring holds eight of the prizes; after each draw it is laid anew.
Value newRing(Player& player) {
    std::vector<Value> ids;
    for (const Value& prize : rows("s_login_lottery_item").list()) ids.push_back(prize["id"].asInt());
    std::ranges::shuffle(ids, dice());
    ids.resize(std::min<std::size_t>(ids.size(), CELLS));
    const Value ring = Value::List(ids.begin(), ids.end());
    player.part("lottery").set("ring", ring);
    return ring;
}
Value ringOf(Player& player) {
    const Value ring = player.part("lottery")["ring"];
    return ring.has() ? ring : newRing(player);
}

// A day is over: the place that the player held waits for him with its prize.
Value settled(Player& player) {
    const Value lottery = player.part("lottery"), last = lottery["last"];
    if (!last.has() || last["day"] == player.day()) return lottery;
    const auto places = ranking(player, last["luck"].asInt());
    const auto own = std::ranges::find(places, true, &Place::isPlayer);
    const int place = static_cast<int>(own - places.begin()) + 1;
    if (own != places.end() && place <= PLACES)
        lottery.set("won", {{"place", place}, {"list", last["day"].asInt() % LISTS + 1}});
    lottery.remove("last");
    return lottery;
}

Value open(Player& player, const Value&) {
    return {{"prizeId", listOf(player)},
            {"loginCount", player.day()},
            {"freeLotteryCount", freeDraws(player)},
            {"userLuckValue", luckToday(player)},
            {"rankId", settled(player)["won"]["place"].asInt()},
            {"rankList", shown(ranking(player, luckToday(player)))},
            {"itemList", ringOf(player)}};
}

Value draw(Player& player, const Value& asked) {
    const Value today = player.today("lottery"), reply = Value::Map(), ring = ringOf(player);
    const bool isFree = freeDraws(player) > 0;
    if (!isFree) player.payFor(ItemId::LOTTERY_SLIP, 1, asked, reply);
    today.set("draws", today["draws"].asInt() + 1);

    std::vector<int> rates;
    for (const Value& id : ring.list()) rates.push_back(row("s_login_lottery_item", {{"id", id}})["rate"].asInt());
    const Value& prize = row("s_login_lottery_item", {{"id", ring.list()[drawn(rates)]}});
    const Value& thing = item(prize["item_id"]);
    const Value reward{{"userPackageId", 0}, {"itemType", thing["item_type"]}, {"money", 0}};
    if (const int id = prize["item_id"].asInt(); id >= SMALL_PURSE && id <= LARGE_PURSE) {   // they are opened at once
        player.earn(money::GOLD, thing["item_effect_value"].asNumber());
        reward.set("money", thing["item_effect_value"]);
    } else {
        reward.set("userPackageId", player.give(prize["item_id"])["userPackageId"]);
        check(hasRoomForAll(player), BAG_FULL);
    }

    const int luck = luckToday(player) + prize["luck_value"].asInt();
    today.set("luck", luck);
    settled(player).set("last", {{"day", player.day()}, {"luck", luck}});
    reply.set("luckValue", luck);
    reply.set("itemId", prize["item_id"]);
    reply.set("itemReward", reward);
    reply.set("freeLotteryCount", freeDraws(player));
    reply.set("itemList", newRing(player));
    reply.set("rankList", shown(ranking(player, luck)));
    return reply;
}

Value refreshRank(const Player& player, const Value&) {
    return {{"rankList", shown(ranking(player, luckToday(player)))}};
}

Value claim(Player& player, const Value&) {
    const Value lottery = settled(player), won = lottery["won"];
    check(won.has(), CONDITION_NOT_MET);
    lottery.remove("won");
    const Value& list = row("s_luck_rank_reward", {{"id", won["list"]}});
    const std::string number = won["place"].asText();
    const int count = list["reward_count" + number].asInt();
    const Value given = player.give(list["item_id" + number], count);
    check(hasRoomForAll(player), BAG_FULL);
    return {{"userPackageId", given["userPackageId"]},
            {"itemId", given["itemId"]},
            {"itemType", given["itemType"]},
            {"count", count}};
}

const Commands commands{{"lottery!openLottery", open},
                        {"lottery!clickLottery", draw},
                        {"lottery!refreshRank", refreshRank},
                        {"lottery!getReward", claim}};

}   // namespace

}   // namespace zenka::server
