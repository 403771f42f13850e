// The roads: how far the player has come, and what has gathered there since he was last paid.
#include "server/command.h"

#include <algorithm>

namespace zenka::server {

namespace {

const AtLogin progress{[](Player& player, const Value& reply) {
    const Value elite = player.part("elite");
    reply.set("userWave", {{"curWaveId", 1}});
    reply.set("elitepoint", {{"beginpointid", 10001}, {"pointid", elite["pointid"].asInt()},
                             {"pointlist", elite["pointlist"].has() ? elite["pointlist"] : Value(Value::Map())},
                             {"charterlist", player.today("eliteResets")["chapters"].has()
                                  ? player.today("eliteResets")["chapters"] : Value(Value::Map())}});
    reply.set("endlessPs", {{"95", player.part("endless")["best"].asInt()}});
}};

Value enterHuntPlace(Player& player, const Value&) {
    const Value campaign = player.part("campaign"), today = player.today("collections");
    if (!campaign["collected"].has()) campaign.set("collected", player.now());
    return {{"huntInfo", player.info()["huntInfo"]},
            {"imposeSec", std::floor(player.now() - campaign["collected"].asNumber())},
            {"forceImposeCount", std::max(0, vipBenefit(4, player.vip()) - today["paid"].asInt())}};
}

const Commands commands{{"battle!enterHuntPlace", enterHuntPlace}};

} // namespace

} // namespace zenka::server
