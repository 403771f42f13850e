// The battles of the defence maps. The commands of battles hand those of that kind over to here.
#pragma once

#include "server/command.h"

namespace zenka::server {

inline bool isDefence(const Value& asked) { return asked["battleType"].asInt() == 1; }

Value enterDefence(Player& player, const Value& asked);   // an attack on somebody, or one's own towers
Value endDefence(Player& player, const Value& asked);

}   // namespace zenka::server
