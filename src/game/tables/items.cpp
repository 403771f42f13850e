#include "game/tables/items.h"

#include "game/tables/staticinfomanager.h"

namespace zenka {

int EquipmentStaticInfo::gem_hole_num() const {
    int open = 0;
    for (const auto& [number, hole] : StaticInfoManager::getInstance()->gemHoleOpenInfoDc)
        if (stage_count > hole->need_stage || (stage_count == hole->need_stage && equipment_level >= hole->need_level))
            ++open;
    return open;
}

}   // namespace zenka
