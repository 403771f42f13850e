// The map that the battle is fought on: its row, its size, and where it lies on the stage.
#pragma once

#include "game/battle/frame/logicmanager.h"
#include "game/battle/frame/vector2d.h"
#include "game/tables/battlemaps.h"

namespace zenka::battle {

class GameMapVo : public BaseVo {
public:
    void setConfigData(const BattleMapConfigData* row);
    const BattleMapConfigData* configData() const { return row_; }
    const std::vector<int>& beginPointConfigIdVector() const {
        return beginPoints_;
    }   // road points where waves may begin
    const std::string& backgroundPicName() const { return row_->backgroundPicName; }
    int endPointConfigId() const { return toInt(row_->endPointConfigId); }   // the road point of the base

    // What the scene shows: a point of the map lies at mapScale times itself plus excursionPoint.
    double mapScale() const { return scale_; }
    void setMapScale(double scale);
    Point excursionPoint() const { return excursion_; }
    void setExcursionPoint(Point corner);                // the scene follows
    void follow(Point corner) { excursion_ = corner; }   // the scene lies there already
    Point onStage(const Vector2D& onMap) const;
    Point backgroundPicSize;   // the size of the map
    Rect inSight;              // of the stage: where no bars lie over the field

private:
    Ref<const BattleMapConfigData> row_;
    std::vector<int> beginPoints_;
    double scale_ = 1;
    Point excursion_;
};

}   // namespace zenka::battle
