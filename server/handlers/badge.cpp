// Presents for holders of the social platform's badge.
#include "server/command.h"

#include <algorithm>

namespace zenka::server {

namespace {

// Pays gold to holders of the badge: a present each day, another each day for those of the year,
// and one that comes once. The daily two are noted under separate keys in the day's record, so
// neither uses up the other; the last is noted in the player's lasting part.
constexpr int FOR_EACH_LEVEL = 2000, FOR_A_YEAR = 5000, FOR_NEW_PLAYERS = 20000;   // gold

void checkHolder(const Player& player) { check(player.info()["isGlint"].asInt() > 0, CONDITION_NOT_MET); }

Value pay(Player& player, int gold) {
    player.earn(money::GOLD, gold);
    return {{"money", gold}};
}

Value everyday(Player& player, const Value& asked) {
    checkHolder(player);
    const bool ofYear = asked["isYear"] == 1;
    check(!ofYear || player.info()["isYearGlint"].asInt() > 0, CONDITION_NOT_MET);
    const Value today = player.today("badge");
    const char* const present = ofYear ? "yearly" : "daily";
    check(!today[present].has(), CLAIMED);
    today.set(present, 1);
    // Level 3 brings 3 * 2000 = 6000; a holder with level 0 still gets 2000.
    return pay(player, ofYear ? FOR_A_YEAR : FOR_EACH_LEVEL * std::max(1, player.info()["glintLevel"].asInt()));
}

Value onceForNewPlayers(Player& player, const Value&) {
    checkHolder(player);
    const Value badge = player.part("badge");
    check(!badge["new"].has(), CLAIMED);
    badge.set("new", 1);
    return pay(player, FOR_NEW_PLAYERS);
}

const Commands commands{{"glint!getEverydayPresent", everyday}, {"glint!getNewPresent", onceForNewPlayers}};

}   // namespace

}   // namespace zenka::server
