// The defence maps, which battles of that kind are fought on.
#pragma once

#include "server/command.h"

namespace zenka::server {

Value enterDefence(const Player& player, const Value& asked);   // an attack, or one's own towers
Value endDefence(const Player& player, const Value& asked);
void manTower(const Player& player, const Value& map, const Value& order);   // one's own

}   // namespace zenka::server
