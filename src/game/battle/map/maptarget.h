// Whatever has a place on the map: road points, build points, monsters, towers, bullets. Places are in pixels of the
// map's picture, with y down.
#pragma once

#include "game/battle/map/gamemapvo.h"

#include <optional>

namespace zenka::battle {

class GameMapModel;

struct MapTargetEvent : BaseEvent {
    // On the record
    static constexpr EventName<> CHANGED_COORDINATEX{"changed_coordinateX"};
    static constexpr EventName<> CHANGED_COORDINATEY{"changed_coordinateY"};
    static constexpr EventName<> CHANGED_SHOWRANGE{"changed_ShowRange"};   // a tower's
    // Within the battle, for each change of a place
    static constexpr EventName<> COORDINATECHANGED{"coordinateChanged"};
};

class MapTargetVo : public BaseVo {
public:
    double coordinateX() const { return x_; }   // not a number until it has a place
    double coordinateY() const { return y_; }
    void setCoordinateX(double x);
    void setCoordinateY(double y);
    void coordinateXY(double x, double y);   // raises CHANGED_COORDINATEX alone, whatever has changed

    Vector2D myPlace() const { return {x_, y_}; }
    Point myPointOnMap() const { return myPlace().toPoint(); }
    Point myPointOnStage() const;   // where the player sees it now

    double clickRange = 0;          // of a tap near it, in pixels of the stage; 0: it takes none
    Vector2D clickExcursionPoint;   // from its place to the middle of its taps, in pixels of the map

    Ref<GameMapVo> mapVo;   // the map it was made on

private:
    double x_ = std::numeric_limits<double>::quiet_NaN(), y_ = x_;
};

// What moves by the step that somebody gives it, as bullets do. Monsters walk by themselves.
class MapMoveTargetVo : public MapTargetVo {
public:
    bool moveEnabled = true;
    std::optional<Vector2D> moveV;   // the next step; it waits while moving is not enabled
};

class MapTargetModel : public BaseModel {
public:
    MapTargetVo* getClickTarget(Point onStage);   // the one in front whose taps this is one of; none if there is none
    const std::vector<Ref<MapTargetVo>>& mapTargetVoVector() const { return targets_; }

private:
    void registerVo(BaseVo& vo) override;
    void reset() override { targets_.clear(); }
    void onMoved() { here->raise(MapTargetEvent::COORDINATECHANGED); }

    std::vector<Ref<MapTargetVo>> targets_;   // the oldest first

    Inject<GameMapModel> gameMapModel;
};

// A step that is given in one frame is made at the beginning of the next one.
class MapMoveTargetModel : public BaseModel {
private:
    void init() override;
    void registerVo(BaseVo& vo) override;
    void perFrameHandler();
    void reset() override { movers_.clear(); }

    std::vector<Ref<MapMoveTargetVo>> movers_;
};

}   // namespace zenka::battle
