#include "game/battle/map/gamemapview.h"

#include "game/resources/resourcefacade.h"
#include "runtime/display/image.h"

#include <stdexcept>

namespace zenka::battle {

void GameMapView::drawBackground() {
    picture_ = getMapVo()->backgroundPicName();
    const Ref<Texture> picture = ResourceFacade::getBitmapData(picture_);
    if (!picture) throw std::runtime_error("the map's picture " + picture_ + " is not loaded");
    layer_background->addChildAt(make<Image>(picture), 0);
    getMapVo()->backgroundPicSize = {picture->width, picture->height};
}

// The picture is the largest of a battle; it is loaded anew for the next one.
void GameMapView::onDispose() {
    if (ResourceVO* const record = ResourceMap::getInstance()->getResourceVO(picture_))
        ResourceFacade::pool()->unload({record});
    BaseStalingVoView::onDispose();
}

}   // namespace zenka::battle
