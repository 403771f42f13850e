// What a player has on the defence maps: his own towers, and the monster teams that he has stationed with others.
#pragma once

#include "runtime/base/object.h"
#include "runtime/base/value.h"

namespace zenka {

class MonsterInfoVo;
class OpenMapTowerInfo;
class PlaySystemInfo;

// The kinds of such battles. Battles compare them as text or as a number.
struct PvpType {
    static constexpr const char *ARENA = "1", *EMBER_LANE = "2";
};

class TowerPointVo : public Object {
public:
    enum Status { STATUS_LOCK, STATUS_UNLOCK, BUILT };

    int playSystemId = 0;
    int towerId = 0;
    int status = STATUS_LOCK;
    int fruitType = 0;   // what is planted with the hero
    int userHeroId = 0;
};

// The player's own map of one play system.
class DefencePointVo : public Object {
public:
    static constexpr const char* mapImg = "item_seed_daizi_icon.png";
    static constexpr int powerPoint = 5;

    int playId = 0, playPointId = 0, mapId = 0, towerCount = 0, playAttribute = 0;
    std::string playName, playPointName, mapName;

    int playSystemId() const { return playSystemId_; }
    void setPlaySystemId(int id);
    void importTowerData(const Value& towers);   // by their places, from "1": "no" or "fruit,hero"; locked without one

    const std::vector<Ref<TowerPointVo>>& towerPoints() const { return points_; }
    std::vector<TowerPointVo*> towerUnlockPoints() const;
    int towerUnlockCount() const { return static_cast<int>(towerUnlockPoints().size()); }
    int towerBuiltCount() const;
    TowerPointVo* getTowerVoById(int towerId) const;   // none if there is none

    double getNextTowerPointPrice() const;
    bool isBuildable(int level) const;

private:
    const OpenMapTowerInfo* nextPoint() const;

    int playSystemId_ = 0;
    std::vector<int> towerIds_;
    std::vector<Ref<TowerPointVo>> points_;   // in the order of their places
};

class MonsterTeamVo : public Object {
public:
    enum { READY = 1, AWAY = 2 };

    std::vector<Ref<MonsterInfoVo>> monsterList;
    std::string teamName;
    int teamStatus = READY;
    int playSystemId = 0;
    std::string playSystemName;
    int stationUserId = 0;   // on whose map it stands
    std::string stationUserNick;
    int waveSpace = 24, startPosition = 10;
    int mapId = 0;
    static constexpr int power = 5;

    MonsterTeamVo();
    void joinOtherTeam(MonsterTeamVo& other);   // from the last one on
};

class PvpVo : public Object {
public:
    PvpVo() { importDefaultData(); }

    std::vector<Ref<MonsterTeamVo>> teamList;
    const std::vector<Ref<DefencePointVo>>& defencePointList() const { return points_; }

    void importDefaultData();   // a map for each play system, without towers
    void importData(const Value& reply);
    Ref<DefencePointVo> getDefenceVoByPlaySystemId(int id) const;   // one of its own if there is none

private:
    std::vector<Ref<DefencePointVo>> points_;
};

}   // namespace zenka
