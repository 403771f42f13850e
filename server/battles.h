// What the handlers of battles share: the battle that a player is in, what a won one brings, and what the dungeons keep.
#pragma once

#include "server/command.h"

namespace zenka::server {

enum BattleKind { CAMPAIGN = 1, ELITE = 2, RENOWN = 3, HERO_STAGE = 4 };   // the client's "pveType"
int staminaOf(int kind);                                                   // of one wave

// The battle that goes on now. Its towers stay for a player who leaves it and comes back.
Value beginBattle(Player& player, int kind, int map, int wave);   // the first part of the reply
Value runningBattle(const Player& player, const Value& asked);    // refuses if he is in another one
Value buildTower(Player& player, const Value& asked);
Value buildTowers(Player& player, const Value& asked);
Value saleTower(Player& player, const Value& asked);

struct Spoils {
    double gold = 0, heroExp = 0, userExp = 0;
    std::vector<std::pair<Value, int>> items;   // ids and counts; drawn anew each time
};
Spoils campaignSpoils(int stage);   // of each of its waves
Spoils eliteSpoils(int stage);
Spoils heroSpoils(int stage);

Value give(Player& player, const Spoils& spoils);   // the items' rows, as replies name them
Value train(Player& player, double experience);     // the line-up; each hero's state after that
void learn(Player& player, double experience, const Value& reply);

// The elite stages, each once a day, and the hero stages, each three times (dungeons.cpp)
bool mayFightElite(const Player& player, int stage);
bool maySweepElite(const Player& player, int stage);
void winElite(Player& player, int stage);
bool mayFightHeroStage(const Player& player, int stage);
void winHeroStage(Player& player, int stage, const Value& reply);   // and says how all of them stand
Value sweepHeroStage(Player& player, const Value& asked);

// The gates of the prestige dungeon (renown.cpp)
bool mayFightRenown(const Player& player, int gate);
Spoils renownSpoils(int gate);
void winRenown(Player& player, int gate, const Value& reply);   // and says how it stands
Value sweepRenown(Player& player, const Value& asked);

}   // namespace zenka::server
