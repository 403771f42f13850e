// Gift codes. Letters and signs of the town tell them; each brings its gift once to every player.
#include "server/command.h"

#include <algorithm>

namespace zenka::server {

namespace {

struct Gift {
    const char* code;
    int gold, ingots;
    std::initializer_list<std::pair<int, int>> items;
};
const Gift CODES[] = {{"热汤面管够", 2000, 0, {{1120032, 3}}},   // from 急急's letter
                      {"灯会2026", 8888, 88, {{1120149, 1}, {1900001, 5}}}};
const Gift NEW_PLAYER{"星垣新人", 0, 0, {{1120032, 2}, {1900000, 10}}};

Value reward(Player& player, const Gift& gift) {
    const Value reply = Value::Map();
    if (gift.gold > 0) player.reward(reply, 1, 0, gift.gold);
    if (gift.ingots > 0) player.reward(reply, 11, 0, gift.ingots);
    for (const auto& [item, count] : gift.items) player.reward(reply, 0, item, count);
    return reply;
}

Value exchange(Player& player, const Value& asked) {
    const std::string code = asked["code"].asText();
    const auto gift = std::ranges::find_if(CODES, [&](const Gift& each) { return each.code == code; });
    check(gift != std::end(CODES), UNKNOWN_GIFT_CODE);
    const Value used = player.part("codes");
    check(!used[code].has(), USED_GIFT_CODE);
    used.set(code, 1);
    return reward(player, *gift);
}

Value exchangeNewCard(Player& player, const Value& asked) {
    check(asked["code"] == NEW_PLAYER.code, UNKNOWN_GIFT_CODE);
    check(player.info()["newCardStatus"].asInt() == 0, USED_GIFT_CODE);
    player.info().set("newCardStatus", 1);
    return reward(player, NEW_PLAYER);
}

const Commands commands{{"flatExchange!mediaCardExchange", exchange},
                        {"flatExchange!newCardExchange", exchangeNewCard}};

}   // namespace

}   // namespace zenka::server
