// Letters to a player, from whichever feature.
#pragma once

#include "server/player.h"

namespace zenka::server {

struct Letter {
    std::string sender, title, text;
    int gold = 0, ingots = 0, stamina = 0;   // enclosed
    Value items = Value::Map();              // enclosed, too: how many of each, by item id
};
void enclose(Letter& letter, const Value& reward);   // a row of the launch weeks' rewards
void send(Player& to, const Letter& letter);

}   // namespace zenka::server
