// Room in the bag. Whatever a command gives lies in the bag at first. What has no cell there leaves it by letter when the
// command has gone well, so handlers needn't think of it, but for those that would rather refuse.
#pragma once

#include "server/player.h"

namespace zenka::server {

bool bagIsFull(const Player& player);
bool hasRoomForAll(const Player& player);                     // that this command has given so far
void sendWhatHasNoRoom(Player& player, const Value& reply);   // and the reply names it no longer
void takeOut(Player& player, const Value& row);               // a piece of equipment, or all of a stack

}   // namespace zenka::server
