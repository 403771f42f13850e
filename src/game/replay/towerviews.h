// A hero as he is seen in a replay: his figure, with name, energy and health.
#pragma once

#include "game/battle/map/maptargetview.h"
#include "game/battle/towers/towerviews.h"
#include "game/replay/tower.h"

namespace zenka {
class BaseProcessBarComponent;
}

namespace zenka::replay {

class HeroBloodBar : public Display {
public:
    explicit HeroBloodBar(double maximum);
    void setHP(double hp);

private:
    const double maximum_;
    BaseProcessBarComponent* bar_ = nullptr;   // none if its pictures are missing
};

class MapTowerView : public battle::MapTargetView {
public:
    void setMapTowerVo(MapTowerVo* tower, Point corner);   // of the map that is seen: name and bars stay within
    MapTowerVo* getMapTowerVo() const { return static_cast<MapTowerVo*>(vo()); }

    battle::HeroEnergyBar* energyBar = nullptr;   // none if the hero has no row
    HeroBloodBar* bloodBar = nullptr;
};

class MapTowerMediator : public battle::MapTargetMediator<MapTowerView> {
    void onVoImport() override;
    void onEnergy();
    void onHP();
    void onState(battle::HeroStateDataVo& buff);

    Ref<TowerDataVo> tower_;
};

}   // namespace zenka::replay
