// What flies across the field and is seen on its way: bullets of towers, also those of a replay.
#pragma once

#include "game/battle/core/towertables.h"
#include "game/battle/map/maptarget.h"

namespace zenka::battle {

class FlyingVo : public MapMoveTargetVo {
public:
    FlyingVo(TowerEffectConfigData* attack, const TowerConfigData& tower) : attack(attack), art(tower.linkName) {}

    const Ref<TowerEffectConfigData> attack;
    const std::string art;   // of the hero who has shot it
};

}   // namespace zenka::battle
