#include "game/player/bagitems.h"

#include "game/tables/staticinfomanager.h"

namespace zenka {

namespace {

// One attribute in each table that has it.
struct Column {
    std::string_view name;
    int EquipmentStaticInfo::*own;
    int EquipStarLevelInfo::*rate;
    int GemStaticInfo::*gem;
};
#define COLUMN(name)                                                                                                   \
    { #name, &EquipmentStaticInfo::name, &EquipStarLevelInfo::name##_rate, &GemStaticInfo::name }
const Column COLUMNS[] = {   // in the order of EquipmentVo::Attribute
    COLUMN(strength),     COLUMN(agile),        COLUMN(wisdom),  COLUMN(brave),     COLUMN(physique),
    COLUMN(attack),       COLUMN(hit),          COLUMN(crit),    COLUMN(slay),      COLUMN(armor),
    COLUMN(attack_speed), COLUMN(attack_range), COLUMN(defense), COLUMN(m_defense), COLUMN(dodge),
    COLUMN(toughness),    COLUMN(parry),        COLUMN(life),    COLUMN(move_speed)};
#undef COLUMN

}   // namespace

void BaseItemVo::setItemStaticId(const std::string& id) {
    itemStaticId_ = id;
    raise(BackpackDataEvent::ITEMIDCHANGE);
}

void BagItemVo::setItemCount(int count) {
    itemCount_ = count;
    raise(BackpackDataEvent::ITEMCOUNTCHANGE);
}

const BaseItemInfo* BagItemVo::baseItemInfo() const {
    const StaticInfoManager& tables = *StaticInfoManager::getInstance();
    if (type == ItemType::GEM) return tables.gemStaticInfoDic[itemStaticId()];
    if (type == ItemType::SEED) return tables.seedInfoDic[itemStaticId()];
    return tables.materialStaticInfoDic[itemStaticId()];
}

const EquipmentStaticInfo* EquipmentVo::itemInfo() const {
    return StaticInfoManager::getInstance()->equipStaticInfoDic[itemStaticId()];
}

std::string EquipmentVo::equipType() const {
    const EquipmentStaticInfo* const info = itemInfo();
    return info ? std::to_string(info->equipment_type) : "";
}

EquipmentVo::Attribute EquipmentVo::attributeOf(std::string_view name) {
    const auto column = std::ranges::find(COLUMNS, name, &Column::name);
    if (column == std::end(COLUMNS)) throw std::runtime_error("该属性不存在");
    return static_cast<Attribute>(column - COLUMNS);
}

int EquipmentVo::getAttributeBase(Attribute attribute, int gildLevel) const {
    const EquipmentStaticInfo* const info = itemInfo();
    const int level = gildLevel == -1 ? starlevel : gildLevel;
    const EquipStarLevelInfo* const gild = StaticInfoManager::getInstance()->equipStarLevelInfoDic[level];
    if (!info || !gild) return 0;

    const Column& column = COLUMNS[attribute];
    return toInt(info->*column.own * (1 + gild->*column.rate / 100.0));
}

int EquipmentVo::attribute(Attribute attribute) const {
    int sum = getAttributeBase(attribute);
    if (ignoreGemAddition) return sum;

    for (const auto& [hole, gemId] : equipHoleObj)
        if (const GemStaticInfo* gem = StaticInfoManager::getInstance()->gemStaticInfoDic[gemId])
            sum += gem->*COLUMNS[attribute].gem;
    return sum;
}

}   // namespace zenka
