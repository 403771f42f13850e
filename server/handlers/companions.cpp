// What goes along with the heroes: altar, beast and pets.
#include "server/command.h"

namespace zenka::server {

namespace {

constexpr int SHIELD = 1;   // the only altar that has steps

const AtLogin companions{[](Player& player, const Value& reply) {
    const Value pets = player.part("pets")["list"];
    reply.set("petList", pets.has() ? pets : Value(Value::List()));
    if (const Value beast = player.part("beast")["id"]; beast.has()) reply.set("beastId", beast);
}};

Value viewStarskill(Player& player, const Value&) {
    const Value altar = player.part("altar");
    if (!altar["reached"].has()) altar.set("reached", 12);
    return {{"star_lists", {{std::to_string(SHIELD), altar["reached"]}}}};
}

const Commands commands{{"starskill!viewStarskill", viewStarskill}};

} // namespace

} // namespace zenka::server
