#include "game/tables/companions.h"

#include "game/resources/languagemanager.h"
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

std::string FairyInfo::fairy_attribute_text() const {
    constexpr int WORDS[] = {21, 22, 23, 24, 25, 26, 32, 29, 30, 31, 28, 33, 27};   // BAG_LAN_..., of 1 to 13
    if (fairy_attribute_1 == 0) return _lang("fairy_tip_3");
    if (fairy_attribute_1 < 0 || fairy_attribute_1 > std::ssize(WORDS)) return "";
    const std::string name = _lang("BAG_LAN_" + std::to_string(WORDS[fairy_attribute_1 - 1]));
    return _lang("fairy_tip_2", {{"name", name}, {"num", add_value_1}});
}

}   // namespace zenka
