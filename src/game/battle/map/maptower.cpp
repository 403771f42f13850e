/*
 * Ties towers to build points and finds those within a range. Tower and point refer to each other
 * by plain pointers, set together in setOnBuildPoint and cleared together when the tower is
 * released.
 */
#include "game/battle/map/maptower.h"

#include "game/battle/map/range.h"

namespace zenka::battle {

void MapTowerVo::setShowRange(bool shown) {
    if (std::exchange(showRange_, shown) != shown) raise(MapTargetEvent::CHANGED_SHOWRANGE);
}

void MapTowerModel::registerVo(BaseVo& vo) {
    auto* const tower = dynamic_cast<MapTowerVo*>(&vo);
    if (!tower) return;
    // Released towers stay in the list until another registers, so searches have to skip disposed
    // ones.
    std::erase_if(towers_, [](const auto& old) { return old->disposed(); });
    towers_.emplace_back(tower);
    listen(tower, BaseEvent::VOISRELEASE, &MapTowerModel::onRelease);
}

void MapTowerModel::setOnBuildPoint(MapTowerVo& tower, MapBuildPointVo& point) {
    tower.buildPointVo = &point;
    tower.setCoordinateX(point.coordinateX());
    tower.setCoordinateY(point.coordinateY());
    point.mapTowerVo = &tower;
}

void MapTowerModel::onRelease(const Event& event) {
    auto& tower = static_cast<MapTowerVo&>(event.source);
    tower.towerVo = nullptr;
    // Emptying the point's side makes it free for another tower.
    if (MapBuildPointVo* const point = std::exchange(tower.buildPointVo, nullptr)) point->mapTowerVo = nullptr;
}

MapTowerModel::Towers MapTowerModel::getMapTowerVectorByPointAndRange(Point centre, double range) const {
    Towers near;
    for (const auto& tower : towers_)
        if (!tower->disposed() && isInRange(*tower, centre, range)) near.push_back(tower);
    return near;
}

}   // namespace zenka::battle
