// A pet of the player's. A hero that wears it is stronger in what its numbers, its second skills and its race skill name.
// Attributes are numbered from 1: strength, agile, wisdom, brave, physique, attack, hit, crit, slay, armour break, defence,
// toughness, parry, dodge, life. A skill for attribute 0 is good for all of them.
#pragma once

#include "game/tables/companions.h"

namespace zenka {

class HeroPetVO : public Object {
public:
    enum { NOBODY = -1, ATTRIBUTES = 15 };

    explicit HeroPetVO(const PetStaticVO* row);   // an error without one
    void updateData(const Value& row);            // the server's

    std::string pet_name;
    int petId = 0;
    int userPetId = 0;
    int userHeroId = NOBODY;   // who wears it
    int pet_current_Exp = 0;   // within the level
    int pet_max_Exp = 0;
    int currentGrowValue = 0;                 // points for each base attribute, a level
    int minGrowValue = 0, maxGrowValue = 0;   // of its type; 0 if that has no bounds
    int raceSkillOpen = 0;
    int openSecondSkillCount = 0;
    int strength = 0, agile = 0, wisdom = 0, brave = 0, physique = 0;
    std::vector<Ref<const PetSecondSkillStaticVo>> petSecondSkills;
    bool petHadLevelUp = false;

    bool isWorn() const { return userHeroId > 0; }
    const PetStaticVO* petStaticVo() const { return petStaticVo_; }
    int pet_current_Lv() const { return level_; }
    void setLevel(int level);
    void updateGrowValue(int growValue);
    void setPetSecondSkill(const Value& ids);

    int attribute(int index) const;   // its own points; 0 from the sixth on
    int getSecondSkillAddition(int index) const;
    int getRaceSkillValueByType(int index) const;   // thousandths more of all that the hero has
    int eatingExp() const;                          // for the pet that eats it
    static int getCurrentExpByLevel(int level);

    int type() const { return petStaticVo_->type; }
    int limitHeroLv() const { return petStaticVo_->hero_level; }
    int extend_skill() const { return petStaticVo_->extend_skill; }
    const std::string& extend_skill_desc() const { return petStaticVo_->extend_skill_desc; }
    int race_skill() const { return petStaticVo_->race_skill; }
    const std::string& race_skill_desc() const { return petStaticVo_->race_skill_desc; }
    const std::string& extend_name() const { return petStaticVo_->remark; }   // both talents have one name
    const std::string& race_name() const { return petStaticVo_->remark; }
    std::string pet_icon_url() const;
    std::string extend_icon_url() const;
    std::string race_icon_url() const;

private:
    void countAttributes();

    const Ref<const PetStaticVO> petStaticVo_;
    int level_ = 0;
};

}   // namespace zenka
