// What the session orders of the field, whoever stands on it. The model named behind each answers:
//     battle.answers<IGameMap, GameMapModel>();
// Build points go by their ids on the map.
#pragma once

#include <vector>

namespace zenka::battle {

class BattleHeroDataVo;

class IGameMap {   // GameMapModel
public:
    virtual void enterToMap(int mapId) = 0;   // with its roads and build points

protected:
    ~IGameMap() = default;
};

class IWaves {   // BattleMonsterUnitDataModel
public:
    virtual void creatWaveByLevelIdAndWaveIdCopy(int mapId, int waveId) = 0;   // draws who will come
    virtual void creatWaveByLevelIdAndWaveId(int mapId, int waveId) = 0;   // takes these, also once more after a defeat
    virtual void startWave() = 0;
    virtual void stopWave() = 0;   // nobody else comes, and who is on the road goes

protected:
    ~IWaves() = default;
};

class ITowers {   // TowerModel
public:
    virtual std::vector<int> buildPoints() const = 0;   // from where most of the road is seen first
    virtual bool hasBuildPoint(int point) const = 0;
    virtual void openBuildPoint(int point) = 0;              // nothing if the map has none of that id
    virtual BattleHeroDataVo* heroOn(int point) const = 0;   // none if no tower stands there

    // On a free point. From level 2 on the tower is rebuilt in the form that belongs to its level.
    virtual void creatTower(int point, int towerConfigId, BattleHeroDataVo* hero, int level = 1) = 0;
    virtual void sellTower(int point) = 0;                   // the hero is free again
    virtual void setLeftTime(int point, int leftTime) = 0;   // until the tower is upgraded
    virtual void removeAllState() = 0;                       // no tower keeps a buff

protected:
    ~ITowers() = default;
};

}   // namespace zenka::battle
