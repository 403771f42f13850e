#include "game/battle/map/gamemapmediator.h"

#include "game/battle/core/battlemainuievent.h"
#include "game/battle/core/userdatamodel.h"
#include "game/battle/frame/texturemanager.h"
#include "game/battle/frame/timermanager.h"
#include "game/battle/map/mapmonsterview.h"
#include "game/common/zenkastage.h"
#include "game/player/guidermodel.h"
#include "game/ui/alertmodule.h"
#include "game/ui/screendriver.h"

namespace zenka::battle {

namespace {

constexpr double TOWER_APPEARS = 0.5;   // seconds
constexpr int SKILL_ON_THE_GROUND = 13;
constexpr int GUIDE_OF_THE_FIELD = 15;   // row of the guide

}   // namespace

void GameMapMediator::onVoImport() {
    view->drawBackground();
    BaseStalingMediator::onVoImport();
    addMarkers();
    fit();
    TimerManager::getInstance()->addPerSecondTarget(bind(&GameMapMediator::perSecondHandler));
}

void GameMapMediator::mapVoListener() {
    BaseStalingMediator::mapVoListener();
    listen(view->getMapVo(), GameMapEvent::CHANGED_EXCURSIONPOINT, &GameMapMediator::onExcursion);
    listen(ScreenDriver::getInstance(), ScreenDriver::SCREEN_RESIZE, &GameMapMediator::fit, {.priority = 999});
    listen(view, Touch::EVENT, &GameMapMediator::onTouch);
    listen(view->layer_background, Touch::EVENT, &GameMapMediator::onGroundTouch);

    listen(everywhere, GameMapEvent::ADDMONSTER, &GameMapMediator::addMonster);
    listen(here, GameMapEvent::ADDTOWER, &GameMapMediator::addTower);
    listen(here, GameMapEvent::ADDBULLET, &GameMapMediator::addBullet);
    listen(here, GameMapEvent::ADD_COMMON_EFFECT, &GameMapMediator::addCommonEffect);
    listen(here, GameMapEvent::ADD_BIG_EFFECT, &GameMapMediator::addBigEffect);
    listen(everywhere, GameMapEvent::ADD_BIG_EFFECT_KENG, &GameMapMediator::addBigEffectKeng);
    listen(everywhere, GameMapEvent::ADD_GROUND_MC, &GameMapMediator::addGroundMc);

    listen(everywhere, BattleMainUIEvent::BEGINBATTLE, &GameMapMediator::onBegin);
    listen(everywhere, UserDataEvent::IMPORTUSERDATA, &GameMapMediator::onData);
    listen(everywhere, BattleMainUIEvent::SHOWTOWERSELECTBAR, &GameMapMediator::showOpenPoints);
    listen(everywhere, BattleMainUIEvent::HIDETOWERSELECTBAR, &GameMapMediator::hideOpenPoints);
    listen(everywhere, GameMapEvent::ADDSHOWTOWER, &GameMapMediator::addGhost);

    listen(everywhere, GameMapEvent::SHOWBIGEFFECTTARGET, &GameMapMediator::addTarget);
    listen(everywhere, BattleMainUIEvent::EFFECTTARGETHIDE, &GameMapMediator::onTargetHide);
    listen(everywhere, BattleMainUIEvent::EFFECTTARGETPOINTCLICK, &GameMapMediator::onTargetPoint);
    listen(everywhere, BattleMainUIEvent::GUIDADDTARGETPOINT33, &GameMapMediator::addPoint33);
    listen(everywhere, GameMapViewEvent::CANCEL_DAZHAO_33_POINT, &GameMapMediator::cancelPoint33);
    listen(here, GameMapEvent::BIG_EFFECT33Complete, &GameMapMediator::clearPoint33);
    listen(everywhere, GameMapViewEvent::START_DAZHAO_6, &GameMapMediator::startPainting);
    listen(everywhere, GameMapViewEvent::CANCEL_DAZHAO_6, &GameMapMediator::stopPainting);
    for (const auto* won : {&UserDataEvent::CROSSWAVE, &UserDataEvent::HEROCROSSWAVE, &UserDataEvent::ENDLESSCROSSWAVE})
        listen(everywhere, *won, &GameMapMediator::stopPainting);
    listen(everywhere, UserDataEvent::FAILINWAVE, &GameMapMediator::stopPainting);
}

void GameMapMediator::onData() {
    if (GuiderModel::flag() == GUIDE_OF_THE_FIELD) guiderModel->checkGuiderPoint();
}

// ---- views

void GameMapMediator::addMonster(MapMonsterVo& monster) {
    const auto unit = make<MapMonsterView>();
    unit->setMonsterVo(&monster);
    addCommandTarget(unit);
    const auto bar = make<BloodBarView>();
    bar->setMapMonsterVo(&monster);
    view->layer_bloodBar->addChild(bar);
}

// In a pillar of light
void GameMapMediator::addTower(MapTowerVo& tower) {
    Clock* const clock = view->stage()->clock;
    if (const auto pillar = ZenkaTextureManager::getInstance()->getMCByPrefix1("ui_fight_gpu", "guangzhu_1", false)) {
        pillar->setPivot(60, 378);
        pillar->moveTo(tower.myPointOnMap().x, tower.myPointOnMap().y);
        pillar->setTouchable(false);
        view->layer_common->addChild(pillar)->playOn(clock);
        listen(pillar, FrameClip::END, &GameMapMediator::onClipOver);
    }
    clock->after(TOWER_APPEARS, bind(&GameMapMediator::onTowerReady, &tower));
}

void GameMapMediator::onTowerReady(MapTowerVo* tower) {
    if (tower->disposed() || !views->tower) return;
    const Ref<MapTargetView> unit = views->tower(*tower);
    addCommandTarget(unit);
    listen(unit, Touch::EVENT, &GameMapMediator::onTowerTouch);   // before the map hears of it
}

void GameMapMediator::addBullet(MapBulletVo& bullet) {
    if (views->bullet) view->layer_common->addChild(views->bullet(bullet));
}

void GameMapMediator::addCommonEffect(CommonEffectDataVo& effect) {
    if (!views->commonEffect) return;
    Display* const layer = effect.showLayerIndex == CommonEffectDataVo::GROUND ? view->layer_background
                           : effect.showLayerIndex == CommonEffectDataVo::TOP  ? view->layer_fullScreenEffect
                                                                               : view->layer_common;
    layer->addChild(views->commonEffect(effect));
}

void GameMapMediator::addBigEffect(BigEffectVO& strike) {
    if (!views->bigEffect) return;
    const bool onTheGround = strike.configVO->skill_id == SKILL_ON_THE_GROUND;
    (onTheGround ? view->layer_background : view->layer_bloodBar)->addChild(views->bigEffect(strike));
}

void GameMapMediator::addBigEffectKeng(const Point& place) {
    if (views->bigEffectKeng) view->layer_background->addChild(views->bigEffectKeng(place));
}

void GameMapMediator::addGroundMc(Display* clip) { view->layer_background->addChild(clip); }

void GameMapMediator::addCommandTarget(const Ref<MapTargetView>& unit) {
    mapTargetVector_.push_back(unit);
    view->layer_common->addChild(unit);
}

// Who stands lower on the map is drawn over the others; whatever else is on the layer lies over all of them.
void GameMapMediator::perSecondHandler() {
    std::erase_if(mapTargetVector_, [](const auto& unit) { return !unit->parent(); });
    std::ranges::stable_sort(mapTargetVector_, {}, [](const auto& unit) { return unit->y(); });
    for (std::size_t i = 0; i < mapTargetVector_.size(); ++i)
        if (view->layer_common->children()[i].get() != mapTargetVector_[i].get())
            view->layer_common->addChildAt(mapTargetVector_[i], i);
}

// ---- the map

// It covers the whole screen and is centred on the axis where there is too much of it.
void GameMapMediator::fit() {
    GameMapVo& map = *view->getMapVo();
    const auto width = screenWidth(), height = screenHeight();
    const float scale = std::max(width / map.backgroundPicSize.x, height / map.backgroundPicSize.y);
    constexpr float ASIDE = 60, ABOVE = 60, BELOW = 125;   // room for the bars
    map.inSight = {ASIDE, ABOVE, width - 2 * ASIDE, height - ABOVE - BELOW};
    map.setMapScale(scale);
    view->setScale(scale);
    map.setExcursionPoint(
        {(width - map.backgroundPicSize.x * scale) / 2, (height - map.backgroundPicSize.y * scale) / 2});
}

void GameMapMediator::onExcursion() {
    const Point corner = view->getMapVo()->excursionPoint();
    view->moveTo(corner.x, corner.y);
}

void GameMapMediator::onTouch(const Touch& touch) {
    if (painting_) paint(touch);
    if (!isBigEffectLockMap()) drag(touch);
}

void GameMapMediator::drag(const Touch& touch) {
    const Point at = touch.in(view->parent());
    if (touch.phase == Touch::Phase::MOVED && isMouseDown_) {
        GameMapVo& map = *view->getMapVo();
        const auto width = screenWidth(), height = screenHeight();
        const float scale = view->scaleX();
        view->moveTo(
            std::max(std::min(view->x() + at.x - startPoint_.x, 0.f), width - map.backgroundPicSize.x * scale),
            std::max(std::min(view->y() + at.y - startPoint_.y, 0.f), height - map.backgroundPicSize.y * scale));
        map.follow({view->x(), view->y()});
    }
    isMouseDown_ = touch.phase == Touch::Phase::BEGAN || (touch.phase == Touch::Phase::MOVED && isMouseDown_);
    startPoint_ = at;
}

// Where monsters come from and where they want to, until the first wave.
void GameMapMediator::addMarkers() {
    const GameMapVo& map = *view->getMapVo();
    for (const int id : map.beginPointConfigIdVector())
        if (const auto* point = mapRoadPointModel->getMapRoadPointVoByConfigId(id))
            addMarker("Monster_start_point", *point, {60, 80}, 0);
    if (const auto* point = mapRoadPointModel->getMapRoadPointVoByConfigId(map.endPointConfigId()))
        addMarker("Monster_end_point", *point, {56, 100}, 63);
    else AlertModule::getInstance()->showAlert("怪物终点没找到！" + std::to_string(map.endPointConfigId()));
}

// It stays so far from the upper and lower edge; 0: half its height.
void GameMapMediator::addMarker(const char* name, const MapRoadPointVo& point, Point pivot, float toEdge) {
    const Ref<FrameClip> clip = TextureManager::getInstance()->getSigleMcByResourceLinkName("common1", name);
    if (!clip) return;
    const Point size = view->getMapVo()->backgroundPicSize, place = point.myPointOnMap();
    const float across = clip->width() / 2, down = toEdge > 0 ? toEdge : clip->height() / 2;
    clip->setPivot(pivot.x, pivot.y);
    clip->moveTo(std::min(std::max(place.x, across), size.x - across),
                 std::min(std::max(place.y, down), size.y - down));
    clip->setTouchable(false);
    clip->playOn(view->stage()->clock);
    markers_.push_back(clip);
    view->layer_common->addChild(clip);
}

void GameMapMediator::onBegin() {
    for (const auto& marker : std::exchange(markers_, {})) marker->dispose();
    select(nullptr);
}

}   // namespace zenka::battle
