#include "game/replay/gamemap.h"

#include "game/battle/map/effects.h"
#include "game/battle/map/gamemapevent.h"
#include "game/battle/towers/bulletview.h"
#include "game/battle/towers/floatingtext.h"
#include "game/common/zenkastage.h"
#include "game/replay/bullets.h"
#include "game/replay/events.h"
#include "game/replay/towerviews.h"
#include "game/resources/resourcefacade.h"
#include "game/ui/screendriver.h"
#include "runtime/files/xml.h"

namespace zenka::replay {

using battle::CommonEffectDataVo;

void GameMapModel::enterToMap() {
    const auto row = make<BattleMapConfigData>();
    row->backgroundPicName = PICTURE;
    nowMap_ = make<battle::GameMapVo>();
    nowMap_->setConfigData(row);

    const pugi::xml_document file = readXml(ResourceFacade::getData(PLACES).text());
    for (const auto& place : file.document_element().child("buildPoints").children("buildPoint")) {
        const auto numberOf = [&](const char* element) { return readNumber(textOf(place.child(element))); };
        const auto point = make<battle::MapTargetVo>();
        point->coordinateXY(numberOf("coordinateX"), numberOf("coordinateY"));
        buildPoints_[toInt(numberOf("id"))] = point;
    }
    here->raise(GameMapEvent::ENTERTOMAP, *nowMap_);
}

battle::MapTargetVo* GameMapModel::getMapBuildPoint(int id) const {
    const auto found = buildPoints_.find(id);
    return found == buildPoints_.end() ? nullptr : found->second.get();
}

void GameMapModel::reset() {
    nowMap_ = nullptr;
    buildPoints_.clear();
}

// ---- how it is seen

void GameMapMediator::onVoImport() {
    view->drawBackground();
    BaseStalingMediator::onVoImport();
    fit();
}

void GameMapMediator::mapVoListener() {
    BaseStalingMediator::mapVoListener();
    listen(view->getMapVo(), battle::GameMapEvent::CHANGED_EXCURSIONPOINT, &GameMapMediator::onExcursion);
    listen(ScreenDriver::getInstance(), ScreenDriver::SCREEN_RESIZE, &GameMapMediator::fit, {.priority = 999});
    listen(here, GameMapEvent::ADDTOWER, &GameMapMediator::addTower);
    listen(here, GameMapEvent::ADDBULLET, &GameMapMediator::addBullet);
    listen(here, GameMapEvent::ADD_COMMON_EFFECT, &GameMapMediator::addACommonEffect);
}

void GameMapMediator::fit() {
    battle::GameMapVo& map = *view->getMapVo();
    const auto width = screenWidth(), height = screenHeight();
    const Point size = map.backgroundPicSize;
    const float scale = std::max(width / size.x, height / size.y);
    constexpr float FRONT = 525;   // where the names of those in front end; what is too high is cut below them first
    map.setMapScale(scale);
    view->setScale(scale);
    map.setExcursionPoint({(width - size.x * scale) / 2, std::min(0.f, height - FRONT * scale)});
}

void GameMapMediator::onExcursion() {
    const Point corner = view->getMapVo()->excursionPoint();
    view->moveTo(corner.x, corner.y);
}

void GameMapMediator::addTower(battle::MapTowerVo& tower) {
    constexpr Point COVERED{22, 80};   // units, by the frame and the upper bar
    const Point shift = view->getMapVo()->excursionPoint();
    const auto scale = static_cast<float>(view->getMapVo()->mapScale());
    const auto figure = make<MapTowerView>();
    figure->setMapTowerVo(&tower, {(COVERED.x - shift.x) / scale, (COVERED.y - shift.y) / scale});
    towers_.push_back(figure);
    view->layer_common->addChild(figure);
    sort();
}

void GameMapMediator::addBullet(MapBulletVo& bullet) {
    const auto flying = make<battle::MapBulletView>();
    flying->setMapBulletVo(&bullet);
    view->layer_common->addChild(flying);
}

void GameMapMediator::addACommonEffect(CommonEffectDataVo& effect) {
    Display* const layer = effect.showLayerIndex == CommonEffectDataVo::GROUND ? view->layer_background
                           : effect.showLayerIndex == CommonEffectDataVo::TOP  ? view->layer_fullScreenEffect
                                                                               : view->layer_common;
    const auto floating = make<battle::CommonEffectCarttonView>();
    floating->setCommonEffectCarttonDataVo(&effect);
    layer->addChild(floating);
}

// Who stands lower on the picture is drawn over the others; bullets and effects lie over all of them.
void GameMapMediator::sort() {
    std::ranges::stable_sort(towers_, {}, &Display::y);
    for (std::size_t i = 0; i < towers_.size(); ++i) view->layer_common->addChildAt(towers_[i], i);
}

}   // namespace zenka::replay
