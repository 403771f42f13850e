// What can be done with a tower between waves: the hero on it is taken off the road.
#pragma once

#include "game/battle/frame/basestaling.h"
#include "game/battle/towers/tower.h"
#include "game/ui/gpureelbutton.h"

namespace zenka::battle {

struct TowerFunctionEvent : BaseEvent {
    static constexpr EventName<TowerVo&> TOWERSELL{"towerSell"};   // here
};

class TowerFunctionUI : public Display {
public:
    TowerFunctionUI();
    GpuReelButton* btn_sell = nullptr;
};

class TowerFunctionView : public BaseStalingVoView {
public:
    void setTowerVo(TowerVo* tower) { setVo(tower); }
    TowerVo* getTowerVo() const { return static_cast<TowerVo*>(vo()); }

    TowerFunctionUI* const ui = addChild(make<TowerFunctionUI>());
};

class TowerFunctionMediator : public BaseStalingMediator<TowerFunctionView> {
    void onVoImport() override;
    void onSell();
};

}   // namespace zenka::battle
