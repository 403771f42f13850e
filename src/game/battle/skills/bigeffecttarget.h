// The marker with which the player aims a big skill. It follows his finger over the field and casts where he lifts it.
#pragma once

#include "game/battle/frame/basestaling.h"
#include "game/battle/map/effects.h"
#include "runtime/display/input.h"

namespace zenka::battle {

class MapBuildPointModel;

class BigEffectTargetView : public BaseStalingVoView {
public:
    void setBigEffectTargetVo(BigEffectTargetVO* target) { setVo(target); }
    BigEffectTargetVO* getBigEffectTargetVo() const { return static_cast<BigEffectTargetVO*>(vo()); }
};

class BigEffectTargetMediator : public BaseStalingMediator<BigEffectTargetView> {
    void onVoImport() override;
    void beginToAim();
    void onTouch(const Touch& touch);
    void onKey(KeyPress& key);
    void cast();
    void hide();

    Ref<Display> marker_;

    Inject<MapBuildPointModel> mapBuildPointModel;
};

}   // namespace zenka::battle
