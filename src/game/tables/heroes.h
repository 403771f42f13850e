// Heroes and what makes them stronger: levels, stars, remakes, fight souls, medals, training.
#pragma once

#include "game/tables/attributes.h"

namespace zenka {

class RecruitSoulVo;
class HeroStarInfo;

class HeroInfo : public Record {
public:
    std::string hero_id;
    std::string linkName;   // of the hero's art
    std::string hero_name;
    std::string remark;
    Ref<const RecruitSoulVo> recruitSoulVo;   // of the hero's first form; set when the tables are loaded
    int strength = 0, agile = 0, wisdom = 0, brave = 0, physique = 0;
    double strength_grow = NO_NUMBER, agile_grow = NO_NUMBER, wisdom_grow = NO_NUMBER, brave_grow = NO_NUMBER;
    double physique_grow = NO_NUMBER;
    int attack_speed = 0, attack_range = 0;
    int damage_type = 0;
    int attack_type = 0, damage_range = 0, attack_direction = 0, sky_attack_ratio = 0;
    int skill_id = 0, skill_effect_id = 0, big_skill_energe = 0, big_skill_id = 0;
    int type = 0;              // quality, 1 to 6
    std::string rightfruits;   // the kinds of tower that the hero can be built as, the first one offered first
    int ignore_skill_id = 0;
    std::string icon_id;
    int cartoon_id = 0, pet_id = 0;
    std::string item_id;
    int item_count = 0;
    bool ifHas = false;
    int star_number = 1;   // the star altar that helps the hero, unless it is a lead hero
    int lead_role = 0;     // 1: the player's own character
    std::string pic_min_id, pic_mid_id;
    double maxEnergy = NO_NUMBER;   // the tower strikes charged when it has it
    double addEnergy = NO_NUMBER;   // for each normal attack
    std::string s_attack, s_attack_info;
    std::string stage_pic;
    double phase = NO_NUMBER;   // 1: the form that is recruited
    double needsoul = NO_NUMBER;
    std::string soul_item_id;
    int bigeffectId = 0;   // the big skill
    std::string voice;
    double attack_g_t = NO_NUMBER, defense_g_t = NO_NUMBER, control_g_t = NO_NUMBER;   // ratings, 0 to 10
    double scope_g_t = NO_NUMBER, speed_g_t = NO_NUMBER;
    FIELDS(HeroInfo, Record, hero_id, linkName, hero_name, remark, strength, agile, wisdom, brave, physique,
           strength_grow, agile_grow, wisdom_grow, brave_grow, physique_grow, attack_speed, attack_range, damage_type,
           attack_type, damage_range, attack_direction, sky_attack_ratio, skill_id, skill_effect_id, big_skill_energe,
           big_skill_id, type, rightfruits, ignore_skill_id, icon_id, cartoon_id, pet_id, item_id, item_count, ifHas,
           star_number, lead_role, pic_min_id, pic_mid_id, maxEnergy, addEnergy, s_attack, s_attack_info, stage_pic,
           phase, needsoul, soul_item_id, bigeffectId, voice, attack_g_t, defense_g_t, control_g_t, scope_g_t,
           speed_g_t)

    double soulCount() const;                   // how many of the hero's soul items are in the bag
    const HeroStarInfo* heroStarInfo() const;   // before the first star
};

class HeroStarInfo : public WithAttributes<Record, double> {
public:
    double star_level = NO_NUMBER;   // 0 to 5
    std::string hero_id;
    double upstar = NO_NUMBER;
    double up_soul_count = NO_NUMBER;   // soul items for the next star; at 0 stars, for the hero itself
    FIELDS(HeroStarInfo, WithAttributes, star_level, hero_id, upstar, up_soul_count)
};

class HeroRemanieInfo : public Record {   // a remake: the hero becomes its next form
public:
    int hero_id = 0;
    int next_id = 0;
    std::string item_id;
    std::string items, items_count;
    int blue_soul = 0, purple_soul = 0, gold_soul = 0;
    int fight_soul_level = 0;
    FIELDS(HeroRemanieInfo, Record, hero_id, next_id, item_id, items, items_count, blue_soul, purple_soul, gold_soul,
           fight_soul_level)
};

class ExpInfo : public Record {   // what it takes to leave a level
public:
    unsigned level = 0;
    unsigned hero_exp = 0, user_exp = 0, pet_exp = 0;
    FIELDS(ExpInfo, Record, level, hero_exp, user_exp, pet_exp)
};

class FormationConditionVO : public Record {   // the n-th row opens the n-th place of the line-up
public:
    int user_level = 0;
    int max_field_count = 0;
    FIELDS(FormationConditionVO, Record, user_level, max_field_count)
};

class FightSoulVo : public Record {
public:
    int soul_level = 0;   // counted through all stages
    std::string name;
    int soul_count = 0;
    int waveId = 0;   // of the endless mode, to be cleared first
    std::string desc;
    int icon_stage = 0;   // its picture, and its place among the six stages that are shown together
    int stage_level = 0;
    int star_level = 0;   // within the stage, 1 to 9
    int team_level = 0;
    int strength = 0, agile = 0, wisdom = 0, brave = 0, physique = 0, attack_speed = 0, attack_range = 0;
    FIELDS(FightSoulVo, Record, soul_level, name, soul_count, waveId, desc, icon_stage, stage_level, star_level,
           team_level, strength, agile, wisdom, brave, physique, attack_speed, attack_range)

    std::string attributeText() const;   // "力量+5"
};

class MedalStaticVo : public Record {
public:
    int type = 0;    // 1 to 5, one for each base attribute
    int stage = 0;   // 1 to 6
    int level = 0;
    std::string item_id, item_count;
    int init_value = 0, decrease_value = 0;   // of the first medal, and how much less each further one is worth
    int max_count = 0;
    std::string icon;
    FIELDS(MedalStaticVo, Record, type, stage, level, item_id, item_count, init_value, decrease_value, max_count, icon)
};

class HeroMaxPropertyVo : public Record {   // how far each attribute can be trained
public:
    int user_lv = 0;
    int max_value = 0;
    int max_train_num = 0;
    FIELDS(HeroMaxPropertyVo, Record, user_lv, max_value, max_train_num)
};

class TrainPropertyNeedVo : public Record {   // what one training costs from this trained total on
public:
    int added_total_value = 0;
    int consume_gold_count = 0, consume_prop_count = 0;
    FIELDS(TrainPropertyNeedVo, Record, added_total_value, consume_gold_count, consume_prop_count)
};

class PropertyQualityVo : public Record {   // what the least of the trained values adds to all
public:
    int id = 0;
    double min_value = NO_NUMBER, max_value = NO_NUMBER;
    int strength = 0, agile = 0, wisdom = 0, brave = 0, physique = 0;
    FIELDS(PropertyQualityVo, Record, id, min_value, max_value, strength, agile, wisdom, brave, physique)
};

class TrainHeroInfo : public Record {   // one more place to train heroes
public:
    int cell_id = 0;
    int gold = 0;
    FIELDS(TrainHeroInfo, Record, cell_id, gold)
};

}   // namespace zenka
