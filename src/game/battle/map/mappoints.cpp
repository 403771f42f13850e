/*
 * Turns the road points and build points of a map's XML into two tables keyed by id and answers
 * questions about them. An import has to run before the lookups find anything, and a reset empties
 * the table again. Roads are stored as ids, so walking along them means one lookup for each step;
 * seenFrom and seenAfter do this to measure how much of the ways lies within a range. The build
 * point queries go through the whole table, asking the towers who stands where or measuring the
 * distance to a place.
 */
#include "game/battle/map/mappoints.h"

#include "game/battle/core/battleherodata.h"
#include "game/battle/core/field.h"
#include "game/battle/core/towertables.h"
#include "game/battle/map/monster.h"
#include "game/battle/map/range.h"
#include "game/ui/alertmodule.h"
#include "runtime/files/xml.h"

#include <set>

namespace zenka::battle {

namespace {

constexpr double DEGREE = 3.14159265358979323846 / 180;

double numberOf(const pugi::xml_node& parent, const char* element) { return readNumber(textOf(parent.child(element))); }
int idOf(const pugi::xml_node& point) { return toInt(numberOf(point, "id")); }

void place(MapTargetVo& point, const pugi::xml_node& element) {
    point.setCoordinateX(numberOf(element, "coordinateX"));
    point.setCoordinateY(numberOf(element, "coordinateY"));
}

// The pointer is borrowed: the table keeps its reference, and an unknown id gives null.
template <class Points> auto* find(const Points& points, int id) {
    const auto found = points.find(id);
    return found == points.end() ? nullptr : found->second.get();
}

}   // namespace

void MapRoadPointModel::importMapRoadData(const pugi::xml_node& map) {
    for (const auto& list : map.children("roadPoints"))
        for (const auto& element : list.children("roadPoint")) {
            const auto point = make<MapRoadPointVo>();
            point->configId = idOf(element);
            place(*point, element);
            // The file has degrees, cos and sin in getTargetPoint want radians: 90 becomes about
            // 1.571.
            point->excursionAngle = numberOf(element, "rotation") * DEGREE;
            point->excursionDistance = numberOf(element, "distance");
            point->randNum = numberOf(element, "randNum");
            // Ids are kept instead of pointers, so a point may name one that the file lists later.
            for (const auto& next : element.child("nextRoadPoints").children("nextRoadPointId"))
                point->nextRoadPointsVector.push_back(toInt(readNumber(textOf(next))));
            points_[point->configId] = point;
        }
}

MapRoadPointVo* MapRoadPointModel::getMapRoadPointVoByConfigId(int id) const { return find(points_, id); }

double MapRoadPointModel::seenFrom(Point place, double range) const {
    // A point that no other leads to is where a way begins. The sum is taken over these alone, as
    // the rest is walked from them.
    std::set<int> reached;
    for (const auto& [id, point] : points_)
        reached.insert(point->nextRoadPointsVector.begin(), point->nextRoadPointsVector.end());
    // Shared by all beginnings, so a stretch where two ways have joined is measured once and then
    // looked up.
    std::map<int, double> known;
    double seen = 0;
    for (const auto& [id, point] : points_)
        if (!reached.contains(id)) seen += seenAfter(*point, place, range, known);
    return seen / static_cast<double>(std::max<std::size_t>(1, points_.size() - reached.size()));
}

// At a fork each way is as likely. What is known is not walked again, nor is a road in a circle.
double MapRoadPointModel::seenAfter(const MapRoadPointVo& point, Point place, double range,
                                    std::map<int, double>& known) const {
    constexpr double STEP = 8;   // pixels
    if (const auto before = known.find(point.configId); before != known.end()) return before->second;
    // Entered before the recursion: a road that leads back here finds this 0 and stops, where it
    // would otherwise recurse without end.
    known[point.configId] = 0;
    double seen = 0;
    for (const int id : point.nextRoadPointsVector) {
        const MapRoadPointVo* const next = getMapRoadPointVoByConfigId(id);
        if (!next) continue;
        const Vector2D way = next->myPlace().subtract(point.myPlace());
        // Samples the stretch at its start and then at steps of 8, each hit counting in full: a
        // length of 20 is tested at 0, 8 and 16 and yields up to 24. Two points in the same place
        // give length 0, so the loop is not entered and nothing is divided by it.
        for (double gone = 0, length = way.length(); gone < length; gone += STEP)
            if (isInRange(point.myPlace().add(way.multiply(gone / length)), place, range)) seen += STEP;
        seen += seenAfter(*next, place, range, known);
    }
    const auto ways = static_cast<double>(std::max<std::size_t>(1, point.nextRoadPointsVector.size()));
    // A fork whose ways yield 80 and 40 is worth 60. The end of a road has no ways and is worth 0.
    return known[point.configId] = seen / ways;
}

Vector2D MapRoadPointModel::getTargetPoint(const MapMonsterVo& monster) const {
    const MapRoadPointVo* const target = monster.nowTargetRoadPointVo;
    if (!target) {
        AlertModule::getInstance()->showAlert("nowTargetRoadPointVo + 塔点配置有误");
        return {};
    }
    // With a distance of 40, an excursionPro of 50 gives 20 along the angle, and -50 gives 20 the
    // opposite way.
    const double length = monster.excursionPro * target->excursionDistance / 100;   // below 0: to the other side
    return target->myPlace().add(
        {length * std::cos(target->excursionAngle), length * std::sin(target->excursionAngle)});
}

void MapBuildPointModel::importMapRoadData(const pugi::xml_node& map) {
    for (const auto& list : map.children("buildPoints"))
        for (const auto& element : list.children("buildPoint")) {
            const auto point = make<MapBuildPointVo>();
            point->configId = idOf(element);
            place(*point, element);
            points_[point->configId] = point;
        }
}

MapBuildPointVo* MapBuildPointModel::getMapBuildPointVoByConfigId(int id) const { return find(points_, id); }

MapBuildPointVo* MapBuildPointModel::getMapBuildByHeroId(int heroId) const {
    // The hero on the point is traced back to his first form before comparing, so heroId has to be
    // the id of a first form.
    for (const auto& [id, point] : points_)
        if (const BattleHeroDataVo* const hero = towerModel->heroOn(id);
            hero && TowerConfigData::firstFormOf(hero->configId) == heroId)
            return point;
    return nullptr;
}

MapBuildPointVo* MapBuildPointModel::getNowBuildPoint(Point onMap) const {
    // Serves as the limit and then shrinks to the best distance so far. The comparison is strict:
    // a point exactly 60 away is not taken, and of two equally near ones the lower id wins.
    double nearest = 60;   // pixels; farther ones are not meant
    MapBuildPointVo* best = nullptr;
    for (const auto& [id, point] : points_)
        if (const double distance = point->myPlace().dist({onMap.x, onMap.y}); distance < nearest)
            nearest = distance, best = point;
    return best;
}

int MapBuildPointModel::getOpenedTowerPointNum() const {
    return static_cast<int>(std::ranges::count_if(points_, [](const auto& entry) { return entry.second->isOpen; }));
}

}   // namespace zenka::battle
