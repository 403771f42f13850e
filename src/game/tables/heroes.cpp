#include "game/tables/heroes.h"

#include "game/tables/shops.h"
#include "game/tables/skills.h"
#include "game/tables/staticinfomanager.h"

namespace zenka {

double HeroInfo::soulCount() const {
    const auto& bagItemCount = StaticInfoManager::getInstance()->bagItemCount;
    return recruitSoulVo && bagItemCount ? bagItemCount(recruitSoulVo->soul_id) : 0;
}

const HeroStarInfo* HeroInfo::heroStarInfo() const {
    return StaticInfoManager::getInstance()->getHeroStarInfoByHeroId(hero_id, 0);
}

std::string FightSoulVo::attributeText() const {
    constexpr std::pair<int FightSoulVo::*, const char*> LABELS[] = {
        {&FightSoulVo::strength, "力量+"},
        {&FightSoulVo::agile, "机敏+"},
        {&FightSoulVo::wisdom, "幸运+"},
        {&FightSoulVo::brave, "神勇+"},
        {&FightSoulVo::physique, "体质+"},
        {&FightSoulVo::attack_speed, "攻速+"},
        {&FightSoulVo::attack_range, "攻击范围 +"},
    };
    for (const auto& [attribute, label] : LABELS)
        if (this->*attribute > 0) return label + std::to_string(this->*attribute);
    return "";
}

const HeroSkillLevelInfo* HeroSkillInfo::getheroSkillLevelInfoByLevel(int level) const {
    for (const auto& row : heroSkillLevelInfoList)
        if (row->skill_level == level) return row;
    return nullptr;
}

const HeroSkillLevelInfo* UserSkillVO::getCurrentSkillLevelInfo() const {
    return heroSkillInfo ? heroSkillInfo->getheroSkillLevelInfoByLevel(skill_level) : nullptr;
}

}   // namespace zenka
