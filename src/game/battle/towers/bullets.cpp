#include "game/battle/towers/bullets.h"

#include "game/battle/core/consts.h"
#include "game/battle/frame/timermanager.h"
#include "game/battle/map/effects.h"
#include "game/battle/map/gamemapevent.h"
#include "game/battle/map/monsterconfig.h"
#include "game/battle/map/monstermodel.h"
#include "game/battle/towers/damage.h"
#include "game/battle/towers/tower.h"
#include "game/resources/soundmanager.h"
#include "game/resources/stringutil.h"

namespace zenka::battle {

namespace {

// The middle of its body; of one that is gone, the place where it stood.
Vector2D aimAt(const MapMonsterVo& monster) {
    return monster.monsterVo ? monster.myPlace().add({0, -monster.monsterVo->config()->height / 2}) : monster.myPlace();
}

}   // namespace

// ---- how they fly

MapBulletVo::Flight MapBulletSimpleVo::bulletUpdate() {
    const double speed = fightEffectDataVo->configData->activeParameter;
    const Vector2D aim = aimAt(*attackMonster);
    if (speed <= 0 || myPlace().dist(aim) <= std::max(speed, Consts::BULLETARRIVETDISTANCE)) {
        coordinateXY(aim.x, aim.y);
        return Flight::LANDS;
    }
    moveV = aim.subtract(myPlace());
    moveV->setLength(speed);
    return Flight::GOES_ON;
}

MapBulletParabolaVo::MapBulletParabolaVo(FightEffectDataVo* effect, MapMonsterVo* target, const Vector2D& from)
    : MapBulletVo(effect, target), baseV_(target->myPlace().subtract(from)), monsterLastHitPos_(target->myPlace()) {
    constexpr double BEGINSPEED = -10;
    const double speed = effect->configData->activeParameter;
    if (speed <= 0) return;
    const double steps = baseV_.length() / speed;
    flyTime_ = toInt(steps);
    baseV_.setLength(speed);
    dSpeed_ = BEGINSPEED;
    aSpeed_ = -2 * BEGINSPEED / steps;
}

MapBulletVo::Flight MapBulletParabolaVo::bulletUpdate() {
    if (flyTime_-- < 0) return Flight::LANDS;
    const Vector2D target = attackMonster->myPlace().add({0, MonsterConfig::Y_OFFSET});
    moveV = baseV_.add({0, dSpeed_}).add(target.subtract(monsterLastHitPos_));
    monsterLastHitPos_ = target;
    dSpeed_ += aSpeed_;
    return Flight::GOES_ON;
}

MapBulletVo::Flight MapBulletSuperStarVo::bulletUpdate() {
    if (flyTime_-- < 0) return Flight::FADES;
    if (myPlace().dist(attackMonster->myPlace()) <= attackMonster->clickRange) return Flight::LANDS;
    flyRadius_ += 1;
    flyAngle_ += 0.3;
    moveV = Vector2D(std::cos(flyAngle_), std::sin(flyAngle_)).multiply(flyRadius_);
    return Flight::GOES_ON;
}

// ---- an attack

void EffectActService::effectAct(FightEffectDataVo& effect, MapMonsterVo& target, const Vector2D& offset) {
    TowerDataVo& tower = *effect.towerDataVo;
    if (tower.disposed()) return;
    tower.spaceCount = 0;
    if (effect.configData->bulletType == Consts::NO_BULLET) {
        SoundManager::getInstance()->playSound(effect.configData->effectSound);
        bulletHitService->hit(effect, target.myPlace(), target);
    } else {
        mapBulletModel->creatBullet(tower.towerVo->mapTowerVo->myPlace().add(offset), target, effect);
    }
}

MapBulletVo* MapBulletModel::creatBullet(const Vector2D& from, MapMonsterVo& target, FightEffectDataVo& effect) {
    Ref<MapBulletVo> bullet;
    switch (effect.configData->bulletType) {
    case Consts::SIMPLE_BULLET: bullet = make<MapBulletSimpleVo>(&effect, &target); break;
    case Consts::PARABOLA_BULLET: bullet = make<MapBulletParabolaVo>(&effect, &target, from); break;
    case Consts::LIGHTNDOWN_BULLET: bullet = make<MapBulletLightnDownVo>(&effect, &target); break;
    case Consts::SUPERSTAR_BULLET: bullet = make<MapBulletSuperStarVo>(&effect, &target); break;
    }
    SoundManager::getInstance()->playSound(effect.configData->bulletSound);
    if (!bullet) return nullptr;
    const Vector2D start = effect.configData->bulletType == Consts::LIGHTNDOWN_BULLET ? target.myPlace() : from;
    bullet->coordinateXY(start.x, start.y);
    here->raise(GameMapEvent::ADDBULLET, *bullet);
    return bullet;
}

void MapBulletModel::init() { TimerManager::getInstance()->addPerFrameTarget(bind(&MapBulletModel::perFrameHandler)); }

void MapBulletModel::registerVo(BaseVo& vo) {
    if (auto* const bullet = dynamic_cast<MapBulletVo*>(&vo)) bullets_.emplace_back(bullet);
}

void MapBulletModel::perFrameHandler() {
    std::erase_if(bullets_, [](const auto& bullet) { return bullet->disposed(); });
    for (const auto& bullet : std::vector(bullets_)) {
        const auto flight = bullet->bulletUpdate();
        if (flight == MapBulletVo::Flight::GOES_ON) continue;
        bulletHitService->bulletHit(*bullet);
        if (flight == MapBulletVo::Flight::LANDS)
            SoundManager::getInstance()->playSound(bullet->fightEffectDataVo->configData->effectSound);
        bullet->dispose();
    }
}

// ---- hits

// The shot of a tower that is gone harms nobody.
void BulletHitService::bulletHit(MapBulletVo& bullet) {
    if (!bullet.fightEffectDataVo->towerDataVo->disposed())
        hit(*bullet.fightEffectDataVo, bullet.myPlace(), *bullet.attackMonster);
}

void BulletHitService::hit(FightEffectDataVo& effect, const Vector2D& place, const MapMonsterVo& target) {
    const int kind = effect.configData->bulletType;
    if (effect.effectRange > 0 && kind != Consts::LIGHTNDOWN_BULLET) {
        for (const auto& monster :
             mapMonsterModel->getMonsterVectorByPointAndRange(place.toPoint(), effect.effectRange))
            if (monster->monsterVo) effectOnMonsterService->effectOnMonster(effect, *monster->monsterVo->monsterDataVo);
    } else if (target.monsterVo && kind != Consts::PARABOLA_BULLET) {
        effectOnMonsterService->effectOnMonster(effect, *target.monsterVo->monsterDataVo);
    }
    showHit(effect, place);
}

void BulletHitService::showHit(const FightEffectDataVo& effect, const Vector2D& place) {
    const TowerEffectConfigData& row = *effect.configData;
    if (StringUtil::checkNullStringData(row.effectCartoon)) return;
    const Point offset = row.endOffsetPoint();
    const auto clip = make<CommonEffectDataVo>(row.effectCartoon, place.subtract({offset.x, offset.y}));
    clip->realPosition = place.toPoint();
    clip->resourceLinkName = "heroCartoon_EffectCartoon_Attack_" + effect.towerDataVo->configData->linkName;
    here->raise(GameMapEvent::ADD_COMMON_EFFECT, *clip);
}

}   // namespace zenka::battle
