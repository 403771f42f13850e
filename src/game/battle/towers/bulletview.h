// A bullet on its way. It looks where it flies.
#pragma once

#include "game/battle/map/maptargetview.h"
#include "game/battle/towers/bullets.h"

namespace zenka::battle {

class MapBulletView : public MapTargetView {
public:
    MapBulletView() { setVisible(false); }   // until it has moved
    void setMapBulletVo(MapBulletVo* bullet) { setVo(bullet); }
    MapBulletVo* getMapBulletVo() const { return static_cast<MapBulletVo*>(vo()); }

    void updatePosition() override;

private:
    bool placed_ = false;
};

class MapBulletMediator : public MapTargetMediator<MapBulletView> {
    void onVoImport() override;
};

}   // namespace zenka::battle
