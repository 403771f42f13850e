#include "game/farm/fieldvo.h"

#include "game/tables/items.h"
#include "game/tables/staticinfomanager.h"
#include "game/tables/town.h"

namespace zenka {

void FieldVo::setStyle(int style) {
    if (std::exchange(style_, style) != style) raise(FieldEvent::ONEFIELDUPDATE);
}

void FieldVo::setTimeMature(double seconds) {
    if (std::exchange(timeMature_, seconds) != seconds) raise(FieldEvent::TIMEMATURECHANGE);
}

void FieldVo::setFertilizeId(int itemId) {
    fertilizeId_ = itemId;
    raise(FieldEvent::FERTILIZESUCCED);
}

int FieldVo::add() const {
    const FieldInfo* const row = fieldInfo();
    const MaterialStaticInfo* const fertiliser =
        isUsedWater() ? StaticInfoManager::getInstance()->materialStaticInfoDic[fertilizeId_].get() : nullptr;
    return (row ? row->add_profit : 0) + (fertiliser ? toInt(readNumber(fertiliser->item_effect_value)) : 0);
}

const FieldInfo* FieldVo::fieldInfo() const { return StaticInfoManager::getInstance()->fieldInfoDic[index]; }

}   // namespace zenka
