// Bullets of a replay. Each carries one group of a recorded attack to the first of its targets, and the whole group takes
// what is recorded when it lands.
#pragma once

#include "game/battle/towers/flying.h"
#include "game/replay/tower.h"

namespace zenka::replay {

class EffectActService;

class MapBulletVo : public battle::FlyingVo {
public:
    MapBulletVo(FightEffectDataVo* effect, TowerVo* target, AcceptVO group)
        : FlyingVo(effect->configData, *effect->towerDataVo->configData), fightEffectDataVo(effect), target(target),
          acceptVO(std::move(group)) {}

    const Ref<FightEffectDataVo> fightEffectDataVo;   // whose shot it is
    const Ref<TowerVo> target;
    const AcceptVO acceptVO;

    enum class Flight { GOES_ON, LANDS, FADES };   // one that fades makes no sound
    virtual Flight bulletUpdate() = 0;             // one frame: gives the next step

protected:
    Vector2D aim() const { return target->mapTowerVo->myPlace(); }   // also of one who has fallen
    double speed() const { return attack->activeParameter; }         // pixels a frame
};

class MapBulletModel : public battle::BaseModel {
public:
    // None if the attack has no such kind.
    MapBulletVo* creatBullet(const Vector2D& from, TowerVo& target, FightEffectDataVo& effect, const AcceptVO& group);

private:
    void init() override;
    void registerVo(battle::BaseVo& vo) override;
    void perFrameHandler();
    void reset() override { mapBulletVoVector_.clear(); }

    std::vector<Ref<MapBulletVo>> mapBulletVoVector_;

    Inject<EffectActService> effectActService;
};

}   // namespace zenka::replay
