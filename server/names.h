// What players and guilds may be called.
#pragma once

#include "server/player.h"

namespace zenka::server {

bool isName(const std::string& name);                              // as the client's fields take it
bool isNameTaken(const Player& player, const std::string& name);   // by a hero, or by somebody else who plays here

}   // namespace zenka::server
