// Makes a tower fight: it waits, looks for the monster that has come farthest, turns to it and strikes. Charged by enough
// strikes, it has a stronger one.
#pragma once

#include "game/battle/towers/towerviews.h"

namespace zenka::battle {

class EffectActService;
class MapMonsterModel;
class MapMonsterVo;

class TowerCartoonMediator : public BaseCartoonTargetMediator<TowerCartoonView> {
    Ref<CartoonTarget> creatCartoonTarget() override;
    void onCartoonTargetImport() override;
    void onCartoonChanged() override;
    void onAction(const ActionPoint&) override { findMonsterToAttack(); }
    void onPlayLastFrame(const std::string& clip) override;

    void updateFightEffectData();
    void checkToAttack(const MapMonsterVo& target);
    void findMonsterToAttack();
    std::vector<Ref<MapMonsterVo>> targets(std::size_t most) const;
    void changeHeroSpeed();

    Ref<TowerCartoonVo> cartoon_;
    Ref<TowerDataVo> tower_;
    Ref<MapTowerVo> place_;
    Ref<FightEffectDataVo> effect_;                                                // of the attack that is under way
    double maxEnergy_ = std::numeric_limits<double>::infinity(), addEnergy_ = 0;   // as the hero's row says

    Inject<TowerCartoonModel> towerCartoonModel;
    Inject<MapMonsterModel> mapMonsterModel;
    Inject<EffectActService> effectActService;
};

}   // namespace zenka::battle
