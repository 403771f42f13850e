#include "game/battle/towers/bulletview.h"

#include "game/battle/frame/texturemanager.h"

namespace zenka::battle {

void MapBulletView::updatePosition() {
    const float fromX = x(), fromY = y();
    MapTargetView::updatePosition();
    if (!std::exchange(placed_, true)) return;
    setVisible(true);
    if (getMapBulletVo()->attack->turns()) setRotation(std::atan2(y() - fromY, x() - fromX));
}

void MapBulletMediator::onVoImport() {
    MapTargetMediator::onVoImport();
    const FlyingVo& bullet = *view->getMapBulletVo();
    const TowerEffectConfigData& row = *bullet.attack;
    const auto clip =
        TextureManager::getInstance()->getBulletCartoonMcByResourceLinkName(bullet.art, row.bulletCartoon);
    if (!clip) return TextureManager::tellMissing(row.bulletCartoon);
    const Point offset = row.bulletOffsetPoint();
    clip->moveTo(-offset.x, -offset.y);
    clip->playOn(view->stage()->clock);
    view->layer_cartoon->addChild(clip);
}

}   // namespace zenka::battle
