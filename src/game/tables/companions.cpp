#include "game/tables/companions.h"

#include "game/tables/staticinfomanager.h"

namespace zenka {

int FairyInfo::exp() const { return StaticInfoManager::getInstance()->getFairyCurExpByQuality(fairy_quality); }

int FairyInfo::maxExp() const {
    return StaticInfoManager::getInstance()->getFairyMaxExpByLevelAndQuality(fairy_level, fairy_quality);
}

std::string FairyInfo::fairy_attribute_name() const {
    constexpr const char* NAMES[] = {"无属性加成", "攻击", "命中", "暴击", "暴伤", "破甲",     "攻速",
                                     "生命",       "闪避", "韧性", "守护", "防御", "移动速度", "攻击范围"};
    return 0 <= fairy_attribute_1 && fairy_attribute_1 < std::ssize(NAMES) ? NAMES[fairy_attribute_1] : "";
}

} // namespace zenka
