// What a map's file lists: road points, from which the ways of the monsters are made, and build points, on which towers
// stand.
#pragma once

#include "game/battle/map/maptarget.h"

#include <map>

namespace pugi {
class xml_node;
}

namespace zenka::battle {

class ITowers;
class MapMonsterVo;
class MapTowerVo;

class MapRoadPointVo : public MapTargetVo {
public:
    int configId = 0;
    double excursionAngle = 0;               // monsters spread along this direction, in radians,
    double excursionDistance = 0;            // by as much to either side
    double randNum = 1;                      // the file's weight; a fork leads either way alike
    std::vector<int> nextRoadPointsVector;   // none: the road ends here
};

class MapRoadPointModel : public BaseModel {
public:
    void importMapRoadData(const pugi::xml_node& map);
    MapRoadPointVo* getMapRoadPointVoByConfigId(int id) const;   // none if there is none
    Vector2D
    getTargetPoint(const MapMonsterVo& monster) const;   // beside its road point, by its own share of the spread
    std::size_t size() const { return points_.size(); }
    // How many pixels a monster walks within this range, on average over all ways.
    double seenFrom(Point place, double range) const;

private:
    void reset() override { points_.clear(); }
    double seenAfter(const MapRoadPointVo& point, Point place, double range, std::map<int, double>& known) const;

    std::map<int, Ref<MapRoadPointVo>> points_;
};

class MapBuildPointVo : public MapTargetVo {
public:
    int configId = 0;
    MapTowerVo* mapTowerVo = nullptr;   // none: it is free
    bool isOpen = false;                // the server has opened it
};

class MapBuildPointModel : public BaseModel {
public:
    using Points = std::map<int, Ref<MapBuildPointVo>>;

    void importMapRoadData(const pugi::xml_node& map);
    const Points& mapBuildPointVoMap() const { return points_; }   // by id

    // None if there is none
    MapBuildPointVo* getMapBuildPointVoByConfigId(int id) const;
    MapBuildPointVo* getMapBuildByHeroId(int heroId) const;   // where this hero stands, in whatever form
    MapBuildPointVo* getNowBuildPoint(Point onMap) const;     // the nearest one that is near at all

    int getOpenedTowerPointNum() const;

private:
    void reset() override { points_.clear(); }

    Points points_;

    Inject<ITowers> towerModel;
};

}   // namespace zenka::battle
