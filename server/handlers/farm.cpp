// The old keeper's field.
#include "server/command.h"

#include <algorithm>

namespace zenka::server {

namespace {

constexpr int FIELDS = 15, FREE_FIELDS = 7;   // those that a new player has opened

Value fields(const Player& player) {
    const Value farm = player.part("farm");
    if (!farm["fields"].has()) {
        Value::List open;
        for (int earth = 1; earth <= FREE_FIELDS; ++earth) open.push_back({{"earthId", earth}, {"plantId", earth}});
        farm.set("fields", open);
    }
    return farm["fields"];
}

Value record(const Player& player) {
    const Value all = fields(player);
    Value::List plants;
    for (const Value& field : all.list()) {
        const bool planted = field["seedId"].has();
        plants.push_back({{"earthId", field["earthId"]}, {"plantId", field["plantId"]}, {"starlightId", field["fertiliser"].asInt()},
                          {"plantStatus", planted ? 1 : 0}, {"seedId", field["seedId"].asInt()},
                          {"plantEndTime", planted ? std::max(0.0, std::ceil(field["ripe"].asNumber() - player.now())) : 0}});
    }
    const int driven = player.today("pest")["driven"].asInt();
    return {{"plant", plants}, {"leftTimes", std::max(0, 10 - driven)}, {"leftFreeTimes", std::max(0, 3 - driven)},
            {"devilLevel", 1}, {"devilExp", 0}, {"upNeedExp", 20}, {"costExp", 0}};
}

const AtLogin farm{[](Player& player, const Value& reply) { reply.set("plantInfo", record(player)); }};

Value viewPlantAreas(Player& player, const Value&) { return record(player); }

const Commands commands{{"plant!viewPlantAreas", viewPlantAreas}};

} // namespace

} // namespace zenka::server
