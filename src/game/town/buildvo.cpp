#include "game/town/buildvo.h"

#include "game/tables/staticinfomanager.h"

namespace zenka {

const BuildingInfo* BuildVo::buildInfoVo() const {
    return StaticInfoManager::getInstance()->getBuildingStaticData(buildType, buildLevel);
}

}   // namespace zenka
