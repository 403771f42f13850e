/*
 * Stores places, tells others when they change, finds what a tap meets and carries out steps given
 * for the next frame. Both models pick their own kind out of the records registered with them and
 * drop disposed ones when they next go through their lists.
 */
#include "game/battle/map/maptarget.h"

#include "game/battle/frame/timermanager.h"
#include "game/battle/map/gamemap.h"

namespace zenka::battle {

void MapTargetVo::setCoordinateX(double x) {
    // The first place gets through as well, since not-a-number equals nothing.
    if (x_ == x) return;
    x_ = x;
    raise(MapTargetEvent::CHANGED_COORDINATEX);
}

void MapTargetVo::setCoordinateY(double y) {
    if (y_ == y) return;
    y_ = y;
    raise(MapTargetEvent::CHANGED_COORDINATEY);
}

void MapTargetVo::coordinateXY(double x, double y) {
    // Both are set before the event, so a listener sees the finished place, and a slanting step is
    // announced once.
    x_ = x, y_ = y;
    raise(MapTargetEvent::CHANGED_COORDINATEX);
}

Point MapTargetVo::myPointOnStage() const { return mapVo->onStage(myPlace()); }

void MapTargetModel::registerVo(BaseVo& vo) {
    auto* const target = dynamic_cast<MapTargetVo*>(&vo);
    if (!target) return;
    targets_.emplace_back(target);
    target->mapVo = gameMapModel->nowMap();
    listen(target, MapTargetEvent::CHANGED_COORDINATEX, &MapTargetModel::onMoved);
    listen(target, MapTargetEvent::CHANGED_COORDINATEY, &MapTargetModel::onMoved);
}

MapTargetVo* MapTargetModel::getClickTarget(Point onStage) {
    std::erase_if(targets_, [](const auto& target) { return target->disposed(); });
    MapTargetVo* best = nullptr;
    for (const auto& target : targets_) {
        if (target->clickRange == 0) continue;
        // The middle is moved to the stage first, because clickRange is measured there.
        const Point middle = target->mapVo->onStage(target->myPlace().add(target->clickExcursionPoint));
        if (std::hypot(middle.x - onStage.x, middle.y - onStage.y) >= target->clickRange) continue;
        // With y down, the greater y stands in front; at equal y the older one stays.
        if (!best || target->coordinateY() > best->coordinateY()) best = target;
    }
    return best;
}

void MapMoveTargetModel::init() {
    TimerManager::getInstance()->addPerFrameTarget(bind(&MapMoveTargetModel::perFrameHandler));
}

void MapMoveTargetModel::registerVo(BaseVo& vo) {
    if (auto* const mover = dynamic_cast<MapMoveTargetVo*>(&vo)) movers_.emplace_back(mover);
}

void MapMoveTargetModel::perFrameHandler() {
    std::erase_if(movers_, [](const auto& mover) { return mover->disposed(); });
    // Goes over a copy, as listeners to a move may register new movers.
    for (const auto& mover : std::vector(movers_)) {
        if (!mover->moveEnabled || !mover->moveV) continue;
        // The step is taken out before the events, so one that a listener gives meanwhile is kept
        // for the next frame.
        const Vector2D to = mover->myPlace().add(*std::exchange(mover->moveV, {}));
        mover->setCoordinateX(to.x);
        mover->setCoordinateY(to.y);
    }
}

}   // namespace zenka::battle
