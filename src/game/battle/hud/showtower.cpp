#include "game/battle/hud/showtower.h"

#include "game/battle/core/userdatamodel.h"
#include "game/battle/map/gamemap.h"
#include "game/battle/map/rangering.h"
#include "game/player/heromodel.h"
#include "game/resources/zenkatexturemanager.h"

#include <numbers>

namespace zenka::battle {

ShowTowerView::ShowTowerView() {
    layer_tower->setPivot(45, 95);
    setTouchable(false);
}

void ShowTowerView::updateView() {
    addChildAt(rangeRing(static_cast<float>(getSelectTowerVo()->battleHeroDataVo->attRange)), 0);
    const auto picture = [this](const std::string& name) {
        const auto clip = ZenkaTextureManager::getInstance()->getMCByPrefix1("towerIcon_gpu", name);
        if (clip) layer_tower->addChild(clip);
        return clip;
    };
    enabled_ = picture(getSelectTowerVo()->enabledPic);
    forbidden_ = picture(getSelectTowerVo()->forbidPic);
    if (enabled_) enabled_->setVisible(false);
}

void ShowTowerView::setMapBuildPoint(MapBuildPointVo* point) {
    mapBuildPoint_ = point;
    if (enabled_) enabled_->setVisible(point);
    if (forbidden_) forbidden_->setVisible(!point);
}

// The touch began on the hero bar or on his tower, and it goes on there. So the whole stage is listened to.
ShowTowerMediator::ShowTowerMediator() { listen(view->stage(), Touch::EVENT, &ShowTowerMediator::onTouch); }

void ShowTowerMediator::onTouch(const Touch& touch) {
    if (touch.phase == Touch::Phase::MOVED) return follow(touch.in(view->parent()));
    if (touch.phase != Touch::Phase::ENDED) return;
    if (!touch.lost) build();
    escSelect();
}

// The last move decides where he is let go.
void ShowTowerMediator::follow(Point finger) {
    MapBuildPointVo* point = mapBuildPointModel->getNowBuildPoint(finger);
    if (point == view->lastBuildPointVo.get()) point = nullptr;
    view->setMapBuildPoint(point);
    const Point place = point ? point->myPointOnMap() : finger;
    view->moveTo(place.x, place.y);
    if (view->lastBuildPointVo) drawTrail();
}

void ShowTowerMediator::drawTrail() {
    constexpr float STEP = 35;
    if (!trail_) {
        trail_ = make<Display>();
        trail_->setTouchable(false);
        view->parent()->addChild(trail_);
    }
    trail_->removeChildren();
    const Point home = view->lastBuildPointVo->myPointOnMap();
    const Point way{view->x() - home.x, view->y() - home.y};
    const float length = std::hypot(way.x, way.y);
    if (length == 0) return;
    for (float at = 0; at <= length; at += STEP) {
        const Ref<Image> arrow = ZenkaTextureManager::getInstance()->getImageByName("base_ui2_gpu", "UpgradeIcon");
        if (!arrow) return;
        arrow->setPivot(arrow->width() / 2, arrow->height());
        arrow->setScale(0.6f);
        arrow->setRotation(std::atan2(way.y, way.x) + std::numbers::pi_v<float> / 2);
        arrow->moveTo(home.x + way.x / length * at, home.y + way.y / length * at);
        trail_->addChild(arrow);
    }
}

void ShowTowerMediator::build() {
    const MapBuildPointVo* const point = view->mapBuildPoint();
    const SelectTowerDataVo* const hero = view->getSelectTowerVo();
    if (!point || !hero) return;
    const HeroVo* const own = HeroModel::getUserHeroVOByHeroId(hero->battleHeroDataVo->userHeroId);
    userDataModel->needCreatTower(point->configId, toInt(hero->towerConfigId), hero->battleHeroDataVo,
                                  own && own->heroInfo() ? own->heroInfo()->voice : "",
                                  view->lastBuildPointVo ? view->lastBuildPointVo->configId : 0);
}

void ShowTowerMediator::escSelect() {
    const Ref<ShowTowerMediator> self = this;   // the view takes it away
    view->dispose();
    everywhere->raise(ShowTowerEvent::ESCSHOWTOWER);
}

void ShowTowerMediator::onDispose() {
    if (trail_) trail_->dispose();
}

}   // namespace zenka::battle
