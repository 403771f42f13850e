// The hero under the player's finger. He is let go on a build point, or nowhere.
#pragma once

#include "game/battle/core/selecttowerdata.h"
#include "game/battle/frame/basestaling.h"
#include "game/battle/map/mappoints.h"
#include "runtime/display/image.h"
#include "runtime/display/touch.h"

namespace zenka::battle {

class UserDataModel;

struct ShowTowerEvent : BaseEvent {
    static constexpr EventName<> ESCSHOWTOWER{"escShowTower"};   // everywhere: nothing is dragged any more
};

class ShowTowerView : public BaseStalingVoView {
public:
    ShowTowerView();

    void setSeletTowerVo(SelectTowerDataVo* hero) { setVo(hero); }
    SelectTowerDataVo* getSelectTowerVo() const { return static_cast<SelectTowerDataVo*>(vo()); }
    void updateView() override;

    MapBuildPointVo* mapBuildPoint() const { return mapBuildPoint_; }   // where he would stand; none: nowhere
    void setMapBuildPoint(MapBuildPointVo* point);
    Ref<MapBuildPointVo> lastBuildPointVo;   // where he stands now; none if he comes from the hero bar

private:
    Display* const layer_tower = addChild(make<Display>());   // its pivot is his foot
    Ref<FrameClip> enabled_, forbidden_;
    Ref<MapBuildPointVo> mapBuildPoint_;
};

class ShowTowerMediator : public BaseStalingMediator<ShowTowerView> {
public:
    ShowTowerMediator();

private:
    void onTouch(const Touch& touch);
    void follow(Point finger);
    void drawTrail();
    void build();
    void escSelect();
    void onDispose() override;

    Ref<Display> trail_;   // arrows from his place

    Inject<MapBuildPointModel> mapBuildPointModel;
    Inject<UserDataModel> userDataModel;
};

}   // namespace zenka::battle
