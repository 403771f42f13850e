// Fights between two players' line-ups. The server fights them by itself, with the rules of the game's battles, and
// writes down every attack for the client to play back. The arena has such fights, and so has whoever robs an escort.
//
//     const Fight fight = fightOut(lineUpOf(player), lineUpOf(strangerOf(7, 30)), seed);
//     return fight.record;
#pragma once

#include "server/strength.h"

#include <cstdint>
#include <map>

namespace zenka::server {

struct Fighter {
    int heroId = 0;
    std::string name;
    int level = 1;
    Strength strength;
};

struct LineUp {
    std::string name;                // the player's
    std::map<int, Fighter> places;   // 1 to 8; who has the same place stands opposite
    int fightValue() const;
};
LineUp lineUpOf(const Player& player);   // as it stands now

struct Fight {
    bool won = false;   // by the side that has asked for it
    Value record;       // a new map with "win", "roundInfo" and "info": a reply may add its own
};
Fight fightOut(const LineUp& attacker, const LineUp& defender, std::uint32_t seed);   // the same seed, the same fight

// Those who play on this server, too, with the heroes and the equipment of their levels. Each number is always the same one,
// and the first is the strongest.
constexpr int STRANGERS = 80;
int levelOf(int stranger);
Player strangerOf(int number, int level);
inline Player strangerOf(int number) { return strangerOf(number, levelOf(number)); }
const char* pictureOf(const Player& player);   // as lists of players name it

}   // namespace zenka::server
