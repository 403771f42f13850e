// How strong a player's hero is: the sum that his client shows, from the same rows.
#pragma once

#include "server/player.h"

namespace zenka::server {

struct Strength {
    int attack = 0, hit = 0, critical = 0, slay = 0, breakArmour = 0, speed = 0;
    int life = 0, dodge = 0, toughness = 0, parry = 0, defence = 0, magicDefence = 0;
};

Strength strengthOf(const Player& player, const Value& hero);

int fightValueOf(const std::vector<Strength>& lineUp);   // one number for all of them, as players compare it

}   // namespace zenka::server
