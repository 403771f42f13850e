// The ladder of the arena, for those who tell of it elsewhere.
#pragma once

#include "server/player.h"

namespace zenka::server {

Value arenaReward(Player& player);                         // waits in the gift centre; nothing if none does
int arenaRank(int userId);                                 // whoever has not been there stands below all others
Value arenaTop(const Player& player, std::size_t count);   // the first ranks, as the ranking's rows

}   // namespace zenka::server
