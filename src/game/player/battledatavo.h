// What a battle starts from. The feature that wants one fills it and raises HuntingGroundEvent::ENTER_TO_BATTLE.
#pragma once

#include "game/player/herovo.h"

namespace zenka {

class BattleDataVo : public Object {
public:
    enum { BATTLETYPE_COMMON = 0, BATTLETYPE_PVPSET = 1, BATTLETYPE_PVP = 1 };   // the last two on a defence map
    enum {
        PVETYPE_COMMON = 1,
        PVETYPE_JINYING = 2,
        PVETYPE_SHENGWANG = 3,
        PVETYPE_HERO = 4
    };                                   // campaign, elite,
                                         // prestige and hero dungeon
    static int staminaOf(int pveType);   // what a won wave costs

    int battleType = BATTLETYPE_COMMON;
    int pveType = PVETYPE_COMMON;
    int mapId = 0;
    bool isFirst = false;   // the scripted first battle
    bool isEndless = false;
    int hpMax = 0;                      // of the base; 0: as the map says
    std::vector<Ref<HeroVo>> heroAry;   // each is one tower to choose

    // On a defence map
    Value monsterAry;   // as many hit points has the base
    int lastWaveId = 0, waveId = 0;
    int spaceFrame = 0;   // frames between two waves
    int beginPointConfigId = 0;
    int playSystemId = 0;
    int targetUserId = 0;   // the defender
    std::string userPetIds;
    std::string pvpUserName;   // the opponent
};

inline int BattleDataVo::staminaOf(int pveType) {
    switch (pveType) {
    case PVETYPE_COMMON:
    case PVETYPE_JINYING: return 5;
    case PVETYPE_SHENGWANG:
    case PVETYPE_HERO: return 10;
    default: return 0;
    }
}

}   // namespace zenka
