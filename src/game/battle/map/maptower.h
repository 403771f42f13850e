// Towers as the map knows them: where each stands. What a tower is and does stands in battle/towers.
#pragma once

#include "game/battle/map/mappoints.h"
#include "game/tables/skills.h"

namespace zenka::battle {

class TowerVo;

class MapTowerVo : public MapTargetVo {
public:
    // On the record: a monster casts this on the tower.
    static constexpr EventName<const BuffVO&> GET_STATE{"getState"};

    MapTowerVo() {
        clickRange = 40;
        clickExcursionPoint = {0, -30};
    }

    TowerVo* towerVo = nullptr;                // none once the tower is gone
    MapBuildPointVo* buildPointVo = nullptr;   // nor has it a place then

    bool showRange() const { return showRange_; }
    void setShowRange(bool shown);   // how far it reaches

private:
    bool showRange_ = false;
};

class MapTowerModel : public BaseModel {
public:
    using Towers = std::vector<Ref<MapTowerVo>>;
    const Towers& mapTowerVoArr() const { return towers_; }   // the oldest first; those that are gone are disposed

    void setOnBuildPoint(MapTowerVo& tower, MapBuildPointVo& point);   // a free one
    Towers getMapTowerVectorByPointAndRange(Point centre, double range) const;

private:
    void registerVo(BaseVo& vo) override;
    void onRelease(const Event& event);
    void reset() override { towers_.clear(); }

    Towers towers_;
};

}   // namespace zenka::battle
