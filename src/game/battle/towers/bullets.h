// What towers strike with: effects that take hold at once, and bullets of four kinds, which fly on the battle's clock and
// take hold where they land.
#pragma once

#include "game/battle/map/monster.h"
#include "game/battle/towers/flying.h"
#include "game/battle/towers/towerdata.h"

namespace zenka::battle {

class BulletHitService;
class EffectOnMonsterService;
class MapMonsterModel;

class MapBulletVo : public FlyingVo {
public:
    MapBulletVo(FightEffectDataVo* effect, MapMonsterVo* target)
        : FlyingVo(effect->configData, *effect->towerDataVo->configData), fightEffectDataVo(effect),
          attackMonster(target) {}

    const Ref<FightEffectDataVo> fightEffectDataVo;   // whose shot it is
    const Ref<MapMonsterVo> attackMonster;            // it may have ended meanwhile

    enum class Flight { GOES_ON, LANDS, FADES };   // a bullet that fades makes no sound
    virtual Flight bulletUpdate() = 0;             // one frame: gives the next step
};

// Follows its target.
class MapBulletSimpleVo : public MapBulletVo {
public:
    MapBulletSimpleVo(FightEffectDataVo* effect, MapMonsterVo* target) : MapBulletVo(effect, target) {}
    Flight bulletUpdate() override;
};

// Flies in a high arc to where its target is then, and hits whoever is around.
class MapBulletParabolaVo : public MapBulletVo {
public:
    MapBulletParabolaVo(FightEffectDataVo* effect, MapMonsterVo* target, const Vector2D& from);
    Flight bulletUpdate() override;

private:
    Vector2D baseV_;      // a step along the ground
    double dSpeed_ = 0;   // the next step's height, in pixels down,
    double aSpeed_ = 0;   // and how it grows
    int flyTime_ = -1;    // steps left
    Vector2D monsterLastHitPos_;
};

// Strikes its target from above in the next frame.
class MapBulletLightnDownVo : public MapBulletVo {
public:
    MapBulletLightnDownVo(FightEffectDataVo* effect, MapMonsterVo* target) : MapBulletVo(effect, target) {}
    Flight bulletUpdate() override { return Flight::LANDS; }
};

// Circles around its tower, farther and farther out, until it meets its target.
class MapBulletSuperStarVo : public MapBulletVo {
public:
    MapBulletSuperStarVo(FightEffectDataVo* effect, MapMonsterVo* target) : MapBulletVo(effect, target) {}
    Flight bulletUpdate() override;

private:
    int flyTime_ = 100;
    double flyAngle_ = 0, flyRadius_ = 0;
};

class MapBulletModel : public BaseModel {
public:
    MapBulletVo* creatBullet(const Vector2D& from, MapMonsterVo& target,
                             FightEffectDataVo& effect);   // none for other kinds
    const std::vector<Ref<MapBulletVo>>& mapBulletVoVector() const { return bullets_; }

private:
    void init() override;
    void registerVo(BaseVo& vo) override;
    void perFrameHandler();
    void reset() override { bullets_.clear(); }

    std::vector<Ref<MapBulletVo>> bullets_;

    Inject<BulletHitService> bulletHitService;
};

// One strike of a tower at one target. Its bullet starts so far from the tower's foot.
class EffectActService : public Model {
public:
    void effectAct(FightEffectDataVo& effect, MapMonsterVo& target, const Vector2D& offset);

private:
    Inject<MapBulletModel> mapBulletModel;
    Inject<BulletHitService> bulletHitService;
};

class BulletHitService : public Model {
public:
    void bulletHit(MapBulletVo& bullet);                                                      // it has landed
    void hit(FightEffectDataVo& effect, const Vector2D& place, const MapMonsterVo& target);   // him, or all around

private:
    void showHit(const FightEffectDataVo& effect, const Vector2D& place);

    Inject<MapMonsterModel> mapMonsterModel;
    Inject<EffectOnMonsterService> effectOnMonsterService;
};

}   // namespace zenka::battle
