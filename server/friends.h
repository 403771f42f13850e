// Who is whose friend, for other features.
#pragma once

#include "server/player.h"

namespace zenka::server {

bool canFeedCatOf(const Player& player, int friendId);
Value feedCatOf(Player& player, int friendId);             // the answer to whoever has fed it
const Player friendOf(const Player& player, int userId);   // as he stands; refuses whoever is none
std::vector<int> friendsOf(const Player& player);
const Player look(const Player& player, int userId);   // at one of this server, a friend or not

}   // namespace zenka::server
