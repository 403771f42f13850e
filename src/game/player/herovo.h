// A hero: one of the player's own, or another player's as the server describes it. What a hero can do is never stored
// for one's own: each read adds up the hero's row and everything that makes the hero stronger.
#pragma once

#include "game/common/encoded.h"
#include "game/player/bagitems.h"
#include "game/tables/companions.h"
#include "game/tables/heroes.h"
#include "game/tables/skills.h"

#include <array>

namespace zenka {

// A fairy that a hero wears or that lies in a depot.
class FairyInfoVo : public Object {
public:
    Ref<const FairyInfo> fairyInfo;

    int curExp() const { return curExp_ ? curExp_ : fairyInfo->exp(); }
    void setCurExp(int exp) { curExp_ = exp; }
    int maxExp() const { return fairyInfo->maxExp(); }

private:
    int curExp_ = 0;
};

class HeroVo : public Object {
public:
    enum Attribute {
        STRENGTH,
        AGILE,
        WISDOM,
        BRAVE,
        PHYSIQUE,   // the primary ones
        GONGJI,
        MINGZHONG,
        BAOJI,
        BISHA,
        POJIA,
        GONGJISUDU,
        SHENGMING,
        SHANBI,
        RENXING,
        GEDANG,
        WUFANG,
        FAFANG,
        GONGJIFANGWEI,
        ATTRIBUTES
    };
    enum { EQUIP_SLOTS = 6, MEDAL_TYPES = 5, MEDAL_STAGES = 6, FAIRY_SLOTS = 8 };
    using Medals = std::array<std::array<int, MEDAL_STAGES>, MEDAL_TYPES>;

    HeroVo();

    int userHeroId = 0;        // the server's id of this very hero
    int userPetId = -1;        // the pet at the hero's side; -1: none
    int fieldNum = 0;          // the place in the line-up, 1 to 8; 0: none
    bool targetMode = false;   // another player's: everything is as delivered
    bool isFirst = false;      // of the scripted first battle: the attack is as delivered
    Encoded<unsigned> level;
    Encoded<unsigned> exp;   // within the level

    std::array<int, 5> addPoint{};   // trained, by primary attribute
    // What is worn, by its itemSoleId: wuqi (weapon), maozi (hat), yifu (clothes), xiezi (shoes), xianglian (necklace),
    // chibang (wings)
    std::array<std::string, EQUIP_SLOTS> heroEquip;
    Medals heroMedalStaticArr{};   // opened ones, by type and stage
    std::array<Ref<FairyInfoVo>, FAIRY_SLOTS> heroFairyInfo;
    Ref<const FightSoulVo> heroFightSoulInfo;
    Ref<UserSkillVO> heroSkill;                // the big skill
    std::array<int, ATTRIBUTES> delivered{};   // what the server says of another player's hero

    int hero_id() const { return hero_id_; }
    double star_level() const { return star_level_; }
    const HeroStarInfo* heroStarInfo() const { return heroStarInfo_; }   // none if the tables lack it
    void setHeroId(int id);
    void setStarLevel(double level);
    void setHeroName(const std::string& name) { hero_name_ = name; }

    const HeroInfo* heroInfo() const;   // none if the tables lack it
    std::string hero_name() const;
    bool lead_role() const;   // the player's own character
    unsigned exp_total() const;
    unsigned exp_next_level() const;
    int totalPoint() const;
    int getAllMedalNum() const;
    const PropertyQualityVo* propertyQualityVo() const;   // what even training adds

    void changeHeroEquipment(int slot, const std::string& soleId);     // 1 to 6; "" takes it off
    int getEquipVoAttribute(EquipmentVo::Attribute attribute) const;   // of all that is worn
    int getFairyAttribute(int type) const;

    int attribute(Attribute attribute) const;
    int strength() const { return attribute(STRENGTH); }             // 力量
    int agile() const { return attribute(AGILE); }                   // 机敏
    int wisdom() const { return attribute(WISDOM); }                 // 幸运
    int brave() const { return attribute(BRAVE); }                   // 神勇
    int physique() const { return attribute(PHYSIQUE); }             // 体质
    int gongji() const { return attribute(GONGJI); }                 // attack
    int mingzhong() const { return attribute(MINGZHONG); }           // hit
    int baoji() const { return attribute(BAOJI); }                   // crit
    int bisha() const { return attribute(BISHA); }                   // crit damage
    int pojia() const { return attribute(POJIA); }                   // armour break
    int gongjisudu() const { return attribute(GONGJISUDU); }         // attack speed
    int shengming() const { return attribute(SHENGMING); }           // life
    int shanbi() const { return attribute(SHANBI); }                 // dodge
    int renxing() const { return attribute(RENXING); }               // toughness
    int gedang() const { return attribute(GEDANG); }                 // parry
    int wufang() const { return attribute(WUFANG); }                 // defence
    int fafang() const { return attribute(FAFANG); }                 // magic defence
    int gongjifangwei() const { return attribute(GONGJIFANGWEI); }   // attack range

private:
    int primary(Attribute attribute) const;
    int derived(Attribute attribute) const;

    int hero_id_ = 0;
    double star_level_ = 0;
    std::string hero_name_;
    Ref<const HeroStarInfo> heroStarInfo_;
};

}   // namespace zenka
