#include "game/player/imageguidermodel.h"

#include "game/common/imageguiderevent.h"
#include "game/common/zenkaconfig.h"
#include "game/tables/lists.h"
#include "game/tables/staticinfomanager.h"

namespace zenka {

bool ImageGuiderModel::checkOpen(int id) const {
    constexpr int LAST = 60;
    if (id < 0 || id > LAST || !StaticInfoManager::getInstance()->imageGuiderInfo.has(id)) return true;
    return seen_ & bitOf(id);
}

void ImageGuiderModel::startGuider(int id) {
    if (!checkOpen(id)) here->raise(ImageGuiderEvent::START_IMAGE_GUIDER, id);
}

void ImageGuiderModel::reauestMark(int id) {
    netCall(RemoteList::CHANGE_IMAGE_GUIDE_FLAG, bind(&ImageGuiderModel::onMarked, id), {{"flag", seen_ | bitOf(id)}});
}

std::vector<std::string> ImageGuiderModel::pictures(int id) const {
    auto pictures = splitList(StaticInfoManager::getInstance()->imageGuiderInfo[id]["image"].asText());
    for (std::string& picture : pictures)
        picture = imageUrl("imageGuider/" + std::to_string(id) + "/" + picture + ".png");
    return pictures;
}

}   // namespace zenka
