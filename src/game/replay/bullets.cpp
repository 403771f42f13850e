#include "game/replay/bullets.h"

#include "game/battle/core/consts.h"
#include "game/battle/frame/timermanager.h"
#include "game/replay/events.h"
#include "game/replay/playback.h"
#include "game/resources/soundmanager.h"

namespace zenka::replay {

using battle::Consts;

// ---- how they fly

namespace {

class MapBulletSimpleVo : public MapBulletVo {   // straight to the middle of its target
public:
    using MapBulletVo::MapBulletVo;

    // Its last step is shorter, or a fast one would fly to and fro for ever.
    Flight bulletUpdate() override {
        const Vector2D way = aim().add({0, -target->towerDataVo->configData->height / 2}).subtract(myPlace());
        if (speed() <= 0 || way.length() <= Consts::BULLETARRIVETDISTANCE) return Flight::LANDS;
        moveV = way;
        moveV->setLength(std::min(speed(), way.length()));
        return Flight::GOES_ON;
    }
};

class MapBulletParabolaVo : public MapBulletVo {   // in a high arc
public:
    MapBulletParabolaVo(FightEffectDataVo* effect, TowerVo* target, AcceptVO group, const Vector2D& from)
        : MapBulletVo(effect, target, std::move(group)), baseV_(aim().subtract(from)) {
        constexpr double BEGINSPEED = -10;
        if (speed() <= 0) return;
        const double steps = baseV_.length() / speed();
        flyTime_ = toInt(steps);
        baseV_.setLength(speed());
        dSpeed_ = BEGINSPEED;
        aSpeed_ = steps > 0 ? -2 * BEGINSPEED / steps : 0;
    }
    Flight bulletUpdate() override {
        if (flyTime_-- < 0) return Flight::LANDS;
        moveV = baseV_.add({0, dSpeed_});
        dSpeed_ += aSpeed_;
        return Flight::GOES_ON;
    }

private:
    Vector2D baseV_;      // a step along the ground
    double dSpeed_ = 0;   // the next step's height, in pixels down,
    double aSpeed_ = 0;   // and how it grows
    int flyTime_ = -1;    // steps left
};

class MapBulletLightnDownVo : public MapBulletVo {   // strikes from above at once
public:
    using MapBulletVo::MapBulletVo;
    Flight bulletUpdate() override { return Flight::LANDS; }
};

class MapBulletSuperStarVo : public MapBulletVo {   // in growing circles, until it meets its target
public:
    using MapBulletVo::MapBulletVo;
    Flight bulletUpdate() override {
        if (flyTime_-- < 0) return Flight::FADES;
        if (myPlace().dist(aim()) <= target->mapTowerVo->clickRange) return Flight::LANDS;
        flyRadius_ += 1;
        flyAngle_ += 0.3;
        moveV = Vector2D(std::cos(flyAngle_), std::sin(flyAngle_)).multiply(flyRadius_);
        return Flight::GOES_ON;
    }

private:
    int flyTime_ = 100;
    double flyAngle_ = 0, flyRadius_ = 0;
};

}   // namespace

// ---- all of them

MapBulletVo* MapBulletModel::creatBullet(const Vector2D& from, TowerVo& target, FightEffectDataVo& effect,
                                         const AcceptVO& group) {
    Ref<MapBulletVo> bullet;
    Vector2D start = from;
    switch (effect.configData->bulletType) {
    case Consts::SIMPLE_BULLET: bullet = make<MapBulletSimpleVo>(&effect, &target, group); break;
    case Consts::PARABOLA_BULLET: bullet = make<MapBulletParabolaVo>(&effect, &target, group, from); break;
    case Consts::LIGHTNDOWN_BULLET:
        bullet = make<MapBulletLightnDownVo>(&effect, &target, group);
        start = target.mapTowerVo->myPlace();
        break;
    case Consts::SUPERSTAR_BULLET: bullet = make<MapBulletSuperStarVo>(&effect, &target, group); break;
    }
    SoundManager::getInstance()->playSound(effect.configData->bulletSound);
    if (!bullet) return nullptr;
    bullet->coordinateXY(start.x, start.y);
    here->raise(GameMapEvent::ADDBULLET, *bullet);
    return bullet;
}

void MapBulletModel::init() {
    battle::TimerManager::getInstance()->addPerFrameTarget(bind(&MapBulletModel::perFrameHandler));
}

void MapBulletModel::registerVo(battle::BaseVo& vo) {
    if (auto* const bullet = dynamic_cast<MapBulletVo*>(&vo)) mapBulletVoVector_.emplace_back(bullet);
}

void MapBulletModel::perFrameHandler() {
    std::erase_if(mapBulletVoVector_, [](const auto& bullet) { return bullet->disposed(); });
    for (const auto& bullet : std::vector(mapBulletVoVector_)) {
        const auto flight = bullet->bulletUpdate();
        if (flight == MapBulletVo::Flight::GOES_ON) continue;
        FightEffectDataVo& effect = *bullet->fightEffectDataVo;
        effectActService->hit(effect, bullet->acceptVO, bullet->myPlace());
        if (flight == MapBulletVo::Flight::LANDS)
            SoundManager::getInstance()->playSound(effect.configData->effectSound);
        bullet->dispose();
    }
}

}   // namespace zenka::replay
