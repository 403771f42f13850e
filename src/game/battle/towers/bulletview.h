// A bullet on its way. It looks where it flies.
#pragma once

#include "game/battle/map/maptargetview.h"
#include "game/battle/towers/flying.h"

namespace zenka::battle {

class MapBulletView : public MapTargetView {
public:
    MapBulletView() { setVisible(false); }   // until it has moved
    void setMapBulletVo(FlyingVo* bullet) { setVo(bullet); }
    FlyingVo* getMapBulletVo() const { return static_cast<FlyingVo*>(vo()); }

    void updatePosition() override;

private:
    bool placed_ = false;
};

class MapBulletMediator : public MapTargetMediator<MapBulletView> {
    void onVoImport() override;
};

}   // namespace zenka::battle
