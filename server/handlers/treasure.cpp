// Digging for lost treasure: the first times of a day are free, the others take a map.
#include "server/command.h"

#include <algorithm>

namespace zenka::server {

namespace {

constexpr int BATCH = 10;
constexpr int TIMES_A_DAY = 1, BATCH_ALLOWED = 26;   // VIP benefits

int dug(const Player& player) { return player.today("treasure")["dug"].asInt(); }
int left(const Player& player) { return std::max(0, vipBenefit(TIMES_A_DAY, player.vip()) - dug(player)); }
int leftFree(const Player& player) {
    const int free = constant("EXCHANGE_DAY_FREE_TIMES") - player.today("treasure")["free"].asInt();
    return std::clamp(free, 0, left(player));
}
// Ten at once leave the free ones for later, as long as there are others.
int mapsForBatch(const Player& player) { return std::min(BATCH, left(player) - leftFree(player)); }

Value state(const Player& player) {
    const double gold = constant("EXCHANGE_MONEY") + constant("EXCHANGE_MONEY_PER_LEVEL") * player.level();
    const int batch = std::min(BATCH, left(player));
    return {{"leftTimes", left(player)}, {"leftFreeTimes", leftFree(player)},      {"exchangeNeedProps", 1},
            {"exchangeGainMoney", gold}, {"batchNeedProps", mapsForBatch(player)}, {"batchGainMoney", gold * batch}};
}

Value dig(Player& player, const Value& asked, int times, int maps) {
    check(left(player) > 0, DAY_LIMIT);
    const double gold = state(player)["exchangeGainMoney"].asNumber() * times;
    const Value paid = Value::Map(), today = player.today("treasure");
    if (maps > 0) player.payFor(ItemId::TREASURE_MAP, maps, asked, paid);
    today.set("dug", dug(player) + times);
    today.set("free", today["free"].asInt() + times - maps);
    player.earn(money::GOLD, gold);

    const Value reply = state(player);
    reply.set("money", gold);
    for (const auto& [name, value] : paid.map())
        if (name == "payItems") reply.set("costProps", value.list().front()["itemCount"]);   // as this window reads it
        else reply.set(name, value);
    return reply;
}

Value luckyExchange(Player& player, const Value& asked) { return dig(player, asked, 1, leftFree(player) > 0 ? 0 : 1); }

Value batchExchange(Player& player, const Value& asked) {
    check(vipBenefit(BATCH_ALLOWED, player.vip()) > 0, VIP_TOO_LOW);
    return dig(player, asked, std::min(BATCH, left(player)), mapsForBatch(player));
}

const AtLogin treasure{[](const Player& player, const Value& reply) { reply.set("exchangeTimes", state(player)); }};

const Commands commands{{"exchange!luckyExchange", luckyExchange}, {"exchange!batchExchange", batchExchange}};

}   // namespace

}   // namespace zenka::server
