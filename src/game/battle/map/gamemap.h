// Brings in the map of the battle, with its road points and build points.
#pragma once

#include "game/battle/core/field.h"
#include "game/battle/map/gamemapvo.h"

namespace zenka::battle {

class Chance;
class MapBuildPointModel;
class MapRoadPointModel;
class MapRoadPointVo;

class GameMapModel : public BaseModel, public IGameMap {
public:
    void enterToMap(int mapId) override;            // an error if its row or its file is missing
    GameMapVo* nowMap() const { return nowMap_; }   // none outside a battle

    MapRoadPointVo* getRandomBeginPointVo() const;   // none if the map names no road point of its own
    MapRoadPointVo* getEndPointVo() const;

private:
    void reset() override { nowMap_ = nullptr; }

    Ref<GameMapVo> nowMap_;

    Inject<MapRoadPointModel> md_mapRoadPoint;
    Inject<MapBuildPointModel> md_mapBuildPoint;
    Inject<Chance> chance;
};

}   // namespace zenka::battle
