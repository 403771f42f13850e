// A region of the campaign: the way through it with its stage points. It lies over the world map, which opens the window
// of a point's stages.
#pragma once

#include "game/campaign/huntingpointmodel.h"
#include "game/ui/guirdstarbutton.h"
#include "game/ui/layout.h"

namespace zenka {

class GuiderModel;
class HuntingGroundModel;

class xingxingIcon : public Display {   // a star
public:
    xingxingIcon();
    void setLit(bool lit) { lit_->setVisible(lit); }

private:
    Image* lit_;
};

// One point, which stands for a group of stages: its picture, and below it name and stars.
class SmallMapPoint : public Display {
public:
    static constexpr EventName<SmallMapPoint> SMALLMAPPOINTCLICK{"SMALLMAPPOINTCLICK"};   // goes up

    SmallMapPoint(int mapID, int pointID, float markerAbove);

    const int mapID, pointID;   // the region, and its place there; both from 1 on
    const HuntingPointModel::Points& huntingPointList() const { return stages_; }   // empty: there is nothing yet

    void setData(const HuntingPointModel::Points& stages);
    void setXingXing(int stars, int lit);
    void showBiaoZhi();       // the next stage is here
    void showTargetArrow();   // a link has led here
    void hideBiaoZhi();

private:
    static const Layout BANNER;
    void onClick();
    void mark(const char* atlas, const char* clip);

    HuntingPointModel::Points stages_;
    GpuReelButton* button_ = nullptr;
    Display *stars_ = nullptr, *marker_ = nullptr;
    Label* mapPointNameText = nullptr;
    const float markerAbove_;
};

class BaseSmallMap : public Display {   // all points of one region; regions that are not painted yet have none
public:
    struct Plan {
        const char* background;
        std::vector<Point> points;
        int highPoint = 0;   // whose marker has to stand higher; 0: none
    };

    explicit BaseSmallMap(int region);
    void setData(const std::vector<HuntingPointModel::Points>& groups, int nextStage);
    SmallMapPoint* point(int number) const;   // none if there is none

private:
    Display* pointContainer = nullptr;
};

class SmallMapView : public BaseGuiderSprite {
public:
    static constexpr EventName<SmallMapPoint> SELECTMAPPOINT{"SELECTMAPPOINT"};
    static constexpr EventName<> IMPORTVO{"importVo"};   // another region is shown, and wants its stages
    static constexpr EventName<> CHECK_GUIDER{"checkGuiderModelPoint"};

    SmallMapView();
    void changeMap(int region);
    void resetmap();
    void setData(const std::vector<HuntingPointModel::Points>& groups, int nextStage) {
        map->setData(groups, nextStage);
    }

    BaseSmallMap* map = nullptr;   // none while the world map is seen
    int mapID = 0;

private:
    void onPoint(const SmallMapPoint& point);
};

class SmallMapViewMediator : public Mediator<SmallMapView> {
public:
    SmallMapViewMediator();

private:
    void importData();
    void guide();
    void checkGuider();

    Inject<HuntingGroundModel> huntingGroundModel;
    Inject<HuntingPointModel> huntingPointModel;
    Inject<GuiderModel> guiderModel;
};

}   // namespace zenka
