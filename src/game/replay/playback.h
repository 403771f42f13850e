// How a recorded attack is shown: the hero turns to his target and strikes; each strike sends one group of targets a bullet
// or hits it at once; and what the record says of each target becomes a number, a miss and its health. Nothing is computed.
#pragma once

#include "game/battle/towers/towerviews.h"
#include "game/replay/tower.h"

namespace zenka::replay {

class EffectActService;
class MapBulletModel;

class TowerCartoonMediator : public battle::BaseCartoonTargetMediator<battle::TowerCartoonView> {
    Ref<battle::CartoonTarget> creatCartoonTarget() override;
    void onCartoonTargetImport() override;
    void onCartoonChanged() override;
    void onAction(const battle::ActionPoint& mark) override;
    void onPlayLastFrame(const std::string& clip) override;

    void changeHeroSpeed();

    void onFrame(int frame);
    void checkHeroToAttack(const RoundInfoItem& attack);
    void strike(const AcceptVO& group);
    void onDie();
    void onFaded();

    Ref<battle::TowerCartoonVo> cartoon_;
    Ref<TowerVo> tower_;
    Ref<FightEffectDataVo> effect_;        // of the attack that he makes
    RoundInfoItem currentRoundInfoItem_;   // a copy: bullets and later attacks don't need it
    std::size_t sent_ = 0;                 // of its groups

    Inject<TowerModel> towerModel;
    Inject<battle::TowerCartoonModel> towerCartoonModel;
    Inject<EffectActService> effectActService;
};

class EffectOnMonsterService : public Model {
public:
    void effectOnMonster(const TargetVO& target);   // applies what is recorded

private:
    void show(const char* flag, const MapTowerVo& target, double damage = 0);

    Inject<TowerModel> towerModel;
};

class EffectActService : public Model {
public:
    void effectAct(FightEffectDataVo& effect, const AcceptVO& group, const Vector2D& offset);   // from the hero's foot
    void hit(FightEffectDataVo& effect, const AcceptVO& group, const Vector2D& place);          // all of the group

private:
    Inject<TowerModel> towerModel;
    Inject<MapBulletModel> mapBulletModel;
    Inject<EffectOnMonsterService> effectOnMonsterService;
};

}   // namespace zenka::replay
