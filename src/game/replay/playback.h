// How a recorded attack is shown: the hero turns to his target and strikes; each strike sends one group of targets a bullet
// or hits it at once; and what the record says of each target becomes a number, a miss and its health. Nothing is computed.
#pragma once

#include "game/battle/frame/basecartoon.h"
#include "game/replay/tower.h"

namespace zenka::replay {

class EffectActService;
class MapBulletModel;
class UserDataModel;

class TowerCartoonView : public battle::BaseCartoonTargetView {
public:
    TowerCartoonView() { setTouchable(false); }
    void setTowerCartoonVo(TowerCartoonVo* tower) { setVo(tower); }
    TowerCartoonVo* getTowerCartoonVo() const { return static_cast<TowerCartoonVo*>(vo()); }
};

class TowerCartoonMediator : public battle::BaseCartoonTargetMediator<TowerCartoonView> {
    Ref<battle::CartoonTarget> creatCartoonTarget() override;
    void onCartoonTargetImport() override;
    void onCartoonChanged() override;
    void onAction(const battle::ActionPoint& mark) override;
    void onPlayLastFrame(const std::string& clip) override;

    void onFrame(int frame);
    void checkHeroToAttack(const RoundInfoItem& attack);
    void strike(const AcceptVO& group);
    void onDie();
    void onFaded();

    Ref<TowerCartoonVo> cartoon_;
    Ref<TowerVo> tower_;
    Ref<FightEffectDataVo> effect_;        // of the attack that he makes
    RoundInfoItem currentRoundInfoItem_;   // a copy: bullets and later attacks don't need it
    std::size_t sent_ = 0;                 // of its groups

    Inject<TowerModel> towerModel;
    Inject<UserDataModel> userDataModel;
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
