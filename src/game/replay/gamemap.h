// The stage on which recorded fights are shown: one picture with sixteen places, 1 to 8 for those who are challenged and
// 9 to 16 for those who challenge.
#pragma once

#include "game/battle/map/gamemapview.h"
#include "game/battle/map/maptarget.h"
#include "game/battle/map/maptargetview.h"

#include <map>

namespace zenka::battle {
class CommonEffectDataVo;
class MapTowerVo;
}   // namespace zenka::battle

namespace zenka::replay {

class MapBulletVo;

class GameMapModel : public battle::BaseModel {
public:
    static constexpr const char *PICTURE = "pvpmap", *PLACES = "pvpmapXML";   // its resources

    void enterToMap();
    battle::MapTargetVo* getMapBuildPoint(int id) const;   // none if there is none

private:
    void reset() override;

    Ref<battle::GameMapVo> nowMap_;
    std::map<int, Ref<battle::MapTargetVo>> buildPoints_;
};

// Makes the views of what appears on the stage, and fits it to the screen: both line-ups are seen on any.
class GameMapMediator : public battle::BaseStalingMediator<battle::GameMapView> {
    void onVoImport() override;
    void mapVoListener() override;
    void fit();
    void onExcursion();

    void addTower(battle::MapTowerVo& tower);
    void addBullet(MapBulletVo& bullet);
    void addACommonEffect(battle::CommonEffectDataVo& effect);
    void sort();

    std::vector<Ref<Display>> towers_;   // those behind first
};

}   // namespace zenka::replay
