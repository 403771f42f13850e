// The scene, second part: what the player does with towers. A tap shows how far one reaches, and between waves its menu;
// a drag takes its hero to another build point.
#include "game/battle/core/selecttowerdata.h"
#include "game/battle/core/userdatamodel.h"
#include "game/battle/map/gamemapmediator.h"
#include "game/resources/zenkatexturemanager.h"

namespace zenka::battle {

void GameMapMediator::onGroundTouch(const Touch& touch) {
    if (touch.phase == Touch::Phase::ENDED) select(nullptr);
}

void GameMapMediator::onTowerTouch(const Touch& touch, const Event& event) {
    if (touch.phase == Touch::Phase::ENDED) touchedTower_ = nullptr;
    auto* const tower = static_cast<MapTowerVo*>(static_cast<MapTargetView&>(event.source).getMapTargetVo());
    if (!tower) return;         // it was sold under the finger
    constexpr float TAP = 10;   // units that a finger may slip
    const Point from = touch.stage->pointIn(view->parent(), touch.start), to = touch.in(view->parent());
    const float way = std::hypot(to.x - from.x, to.y - from.y);
    switch (touch.phase) {
    case Touch::Phase::BEGAN:
        touchedTower_ = &event.source;
        ifTowerTouchMoved_ = false;
        return;
    case Touch::Phase::MOVED:
        if (userDataModel->phase() == Phase::BUILDING && !ifTowerTouchMoved_ && way > TAP) startMove(*tower);
        return;
    case Touch::Phase::ENDED:
        if (!touch.lost && !ifTowerTouchMoved_ && way < TAP) select(tower);
        return;
    default: return;
    }
}

void GameMapMediator::startMove(const MapTowerVo& tower) {
    ifTowerTouchMoved_ = true;
    MapBuildPointVo* const from = tower.buildPointVo;
    if (!from || !views->ghostTower) return;
    const BattleHeroDataVo* const hero = towerModel->heroOn(from->configId);
    const auto& entries = userDataModel->userDataVo()->selectTowerVector;
    const auto entry = std::ranges::find_if(
        entries, [=](const auto& one) { return hero && one->battleHeroDataVo->configId == hero->configId; });
    view->layer_fullScreenEffect->addChild(views->ghostTower(entry == entries.end() ? nullptr : entry->get(), from));
}

void GameMapMediator::select(MapTowerVo* tower) {
    const bool menu = userDataModel->phase() == Phase::BUILDING;
    if (tower && menu && selected_.get() == tower && towerFunctionBar_ && towerFunctionBar_->parent()) return;

    if (selected_) selected_->setShowRange(false);
    if (towerFunctionBar_) std::exchange(towerFunctionBar_, nullptr)->dispose();
    selected_ = tower;
    if (!tower) return;
    tower->setShowRange(true);
    if (menu && views->towerMenu && tower->towerVo)
        towerFunctionBar_ = view->layer_common->addChild(views->towerMenu(*tower->towerVo));
}

void GameMapMediator::showOpenPoints() {
    if (mapPointSprite_) return;
    mapPointSprite_ = make<Display>();
    mapPointSprite_->setTouchable(false);
    for (const auto& [id, point] : mapBuildPointModel->mapBuildPointVoMap()) {
        const auto mark = ZenkaTextureManager::getInstance()->getImageByName("ui_fight_gpu", "towerPointImage");
        if (point->mapTowerVo || !mark) continue;
        mark->name = "towerPointImage";
        mark->setPivot(mark->width() / 2, mark->height() / 2);
        mark->moveTo(point->myPointOnMap().x, point->myPointOnMap().y);
        mapPointSprite_->addChild(mark);
    }
    view->layer_background->addChild(mapPointSprite_);
}

void GameMapMediator::hideOpenPoints() {
    if (mapPointSprite_) std::exchange(mapPointSprite_, nullptr)->dispose();
}

void GameMapMediator::addGhost(SelectTowerDataVo& hero) {
    if (views->ghostTower) view->layer_fullScreenEffect->addChild(views->ghostTower(&hero, nullptr));
}

}   // namespace zenka::battle
