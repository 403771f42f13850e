// The money house, for the command that uses things on buildings.
#pragma once

#include "server/player.h"

namespace zenka::server {

Value useBeads(Player& player, const Value& asked);   // for its abacus: it counts better with them

}   // namespace zenka::server
