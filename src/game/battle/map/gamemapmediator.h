// Runs the battlefield's scene: makes the views that the scene's events ask for, fits and scrolls the map, and keeps the
// units sorted by depth (gamemapmediator.cpp); opens what a touched tower offers (towertouches.cpp); and lets the player
// aim the two big skills that are drawn on the map itself (aiming.cpp).
#pragma once

#include "game/battle/core/field.h"
#include "game/battle/map/effects.h"
#include "game/battle/map/fieldviews.h"
#include "game/battle/map/gamemapview.h"
#include "game/battle/map/maptower.h"
#include "runtime/display/touch.h"

namespace zenka {
class GuiderModel;
}

namespace zenka::battle {

class MapMonsterModel;
class UserDataModel;
class UserDataVo;

class GameMapMediator : public BaseStalingMediator<GameMapView> {
    void onVoImport() override;
    void mapVoListener() override;

    // Views
    void addMonster(MapMonsterVo& monster);
    void addTower(MapTowerVo& tower);
    void onTowerReady(MapTowerVo* tower);
    void addBullet(MapBulletVo& bullet);
    void addCommonEffect(CommonEffectDataVo& effect);
    void addBigEffect(BigEffectVO& strike);
    void addBigEffectKeng(const Point& place);
    void addGroundMc(Display* clip);
    void addCommandTarget(const Ref<MapTargetView>& unit);
    void perSecondHandler();

    // The map
    void fit();
    void onExcursion();
    void onTouch(const Touch& touch);
    void drag(const Touch& touch);
    void addMarkers();
    void addMarker(const char* clip, const MapRoadPointVo& point, Point pivot, float toEdge);
    void onBegin();
    void onClipOver(const Event& event) { event.source.dispose(); }
    void onData();

    // Towers
    void onTowerTouch(const Touch& touch, const Event& event);
    void onGroundTouch(const Touch& touch);
    void startMove(const MapTowerVo& tower);
    void select(MapTowerVo* tower);   // none: no tower is selected any more
    void showOpenPoints();
    void hideOpenPoints();
    void addGhost(SelectTowerDataVo& hero);

    // Aiming
    void addTarget(BigEffectTargetVO& target);
    void onTargetHide(BigEffectTargetVO& target);
    void onTargetPoint(BigEffectTargetVO& target);
    void addPoint33(const Point& place);
    void cancelPoint33();
    void clearPoint33();
    void startPainting(UserSkillVO& skill);
    void stopPainting();
    void paint(const Touch& touch);
    void onPainted();

    // The map does not move with a finger that aims or holds a tower.
    bool isBigEffectLockMap() const { return target_ || painting_ || touchedTower_.get(); }

    bool isMouseDown_ = false;
    Point startPoint_;                                  // of the last step of the drag
    std::vector<Ref<MapTargetView>> mapTargetVector_;   // units, by depth
    std::vector<Ref<Display>> markers_;                 // where monsters come from and go to

    Ref<MapTowerVo> selected_;
    Weak<Object> touchedTower_;   // its view
    bool ifTowerTouchMoved_ = false;
    Ref<Display> towerFunctionBar_;   // the selected tower's menu
    Ref<Display> mapPointSprite_;     // the free build points

    Ref<BigEffectTargetVO> target_;   // the aim that is shown
    std::vector<Ref<Display>> point33List_;
    Ref<UserSkillVO> painting_;   // the skill that the finger paints with
    bool isStartFirst_ = false;   // its time runs
    double preTime_ = -1;         // of its last strike
    Ref<Display> paintTip_;

    Inject<FieldViews> views;
    Inject<MapRoadPointModel> mapRoadPointModel;
    Inject<MapBuildPointModel> mapBuildPointModel;
    Inject<MapMonsterModel> mapMonsterModel;
    Inject<ITowers> towerModel;
    Inject<UserDataModel> userDataModel;
    Inject<GuiderModel> guiderModel;
};

}   // namespace zenka::battle
