// The money house, for the command that uses things on buildings.
#pragma once

#include "server/player.h"

namespace zenka::server {

constexpr int NEW_BEADS = 1120012;   // for its abacus: it counts better with them
Value useBeads(Player& player, const Value& asked);

}   // namespace zenka::server
