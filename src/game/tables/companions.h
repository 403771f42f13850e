// Who and what stands by the heroes: fairies, pets, the player's beast, the star altar.
// An attribute is named by a number here, and there are two numberings.
//   For fairies and the beast: 1 attack, 2 hit, 3 crit, 4 slay, 5 armor, 6 attack_speed, 7 life, 8 dodge, 9 toughness,
//   10 parry, 11 defense (of both kinds), 12 move_speed, 13 attack_range.
//   For pets: 0 every attribute, 1 strength, 2 agile, 3 wisdom, 4 brave, 5 physique, 6 attack, 7 hit, 8 crit, 9 slay,
//   10 armor, 11 defense, 12 toughness, 13 parry, 14 dodge, 15 life.
#pragma once

#include "game/tables/attributes.h"

namespace zenka {

// A fairy at one level; the next level is another row.
class FairyInfo : public Record {
public:
    std::string fairy_id;
    std::string fairy_name, fairy_des, fairy_pic;
    int colour_type = 0;
    int fairy_slot_id = 0;   // the kind of slot that takes it
    int fairy_type = 0;
    int fairy_quality = 0;       // 1 to 6
    int fairy_level = 0;         // 1 to 12
    std::string fairy_next_id;   // "0" at the top
    int fairy_attribute_1 = 0, add_value_1 = 0;
    int need_fairy_id1 = 0;
    int fairy_attribute_2 = 0, add_value_2 = 0, need_fairy_id2 = 0;
    int fairy_attribute_3 = 0, add_value_3 = 0, need_fairy_id3 = 0;
    FIELDS(FairyInfo, Record, fairy_id, fairy_name, fairy_des, fairy_pic, colour_type, fairy_slot_id, fairy_type,
           fairy_quality, fairy_level, fairy_next_id, fairy_attribute_1, add_value_1, need_fairy_id1, fairy_attribute_2,
           add_value_2, need_fairy_id2, fairy_attribute_3, add_value_3, need_fairy_id3)

    int exp() const;                            // that a new one has
    int maxExp() const;                         // at which it is full
    std::string fairy_attribute_name() const;   // "防御"
    std::string fairy_attribute_text() const;
};

class FairyExpInfo : public Record {
public:
    static constexpr int TOP_LEVEL = 12;

    int fairy_level = 0;
    int fairy_quality1 = 0, fairy_quality2 = 0, fairy_quality3 = 0;
    int fairy_quality4 = 0, fairy_quality5 = 0, fairy_quality6 = 0;
    FIELDS(FairyExpInfo, Record, fairy_level, fairy_quality1, fairy_quality2, fairy_quality3, fairy_quality4,
           fairy_quality5, fairy_quality6)
};

class FairyCallInfo : public Record {
public:
    int call_level = 0;
    std::string call_name;
    int call_gold = 0;
    int open_rate = 0;
    FIELDS(FairyCallInfo, Record, call_level, call_name, call_gold, open_rate)
};

class FairyHeroSlotInfo : public Record {
public:
    int slot_id = 0;
    int slot_type = 0;
    int open_level = 0;   // of the hero
    FIELDS(FairyHeroSlotInfo, Record, slot_id, slot_type, open_level)
};

class FairyChipExchangeInfo : public Record {
public:
    std::string fairy_id;
    int need_chip = 0;
    int need_level = 0;
    FIELDS(FairyChipExchangeInfo, Record, fairy_id, need_chip, need_level)
};

// One offer of the chip shop, for a player.
class FairyShopVo : public Record {
public:
    Ref<const FairyInfo> fairyInfo;
    int price = 0;
    int needLv = 0;
    bool isLock = false;
    FIELDS(FairyShopVo, Record, price, needLv, isLock)
};

class PetStaticVO : public Record {
public:
    int pet_id = 0;
    std::string pet_name;
    int strength = 0, agile = 0, wisdom = 0, brave = 0, physique = 0;   // besides growth times level
    int type = 0;
    int hero_level = 0;
    int exp = 0;   // for the pet that eats it
    int second_skill_count = 0;
    int extend_skill = 0;
    std::string extend_skill_desc;
    int race_skill = 0;        // thousandths more
    int race_skill_type = 0;   // attribute
    std::string race_skill_desc;
    std::string remark;
    std::string pet_icon, extend_skill_icon, race_skill_icon;
    FIELDS(PetStaticVO, Record, pet_id, pet_name, strength, agile, wisdom, brave, physique, type, hero_level, exp,
           second_skill_count, extend_skill, extend_skill_desc, race_skill, race_skill_type, race_skill_desc, remark,
           pet_icon, extend_skill_icon, race_skill_icon)
};

class PetGrowStaticVO : public Record {   // how fast pets of one type may grow
public:
    int type = 0;
    int min = 0, max = 0;
    FIELDS(PetGrowStaticVO, Record, type, min, max)
};

class PetSecondSkillStaticVo : public Record {
public:
    int skill_id = 0;
    std::string name, desc;
    int attr_type = 0, attr_value = 0;
    int type = 0;   // the skill's level
    FIELDS(PetSecondSkillStaticVo, Record, skill_id, name, desc, attr_type, attr_value, type)
};

class PetSkillGainVo : public Record {
public:
    int skill_id = 0;
    int pet_type = 0;
    int rate = 0;
    FIELDS(PetSkillGainVo, Record, skill_id, pet_type, rate)
};

// One state of the player's beast: stages, and stars within a stage. Ids grow along the way.
class BeastInfo : public Record {
public:
    int beast_id = 0;
    int stage_level = 0, star_level = 0;
    int satr_need_exp = 0;      // to move on
    int stage_need_money = 0;   // what that costs
    int open_id = 0;
    int strength = 0, agile = 0, wisdom = 0, brave = 0, physique = 0;
    int addStrength = 0, addAgile = 0, addWisdom = 0, addBrave = 0, addPhysique = 0;   // more than the row before
    int two_property_type = 0;   // a second attribute gained here; 0: none
    int property_value = 0;
    std::string property_des;
    int property_step = 0;
    FIELDS(BeastInfo, Record, beast_id, stage_level, star_level, satr_need_exp, stage_need_money, open_id, strength,
           agile, wisdom, brave, physique, addStrength, addAgile, addWisdom, addBrave, addPhysique, two_property_type,
           property_value, property_des, property_step)
};

class BeastPropInfo : public Record {   // a second attribute, and the state that brought it
public:
    int beastId = 0;
    int type = 0;
    int value = 0;
    std::string desc;
    int step = 0;
    FIELDS(BeastPropInfo, Record, beastId, type, value, desc, step)
};

class BeastSkinInfo : public Record {
public:
    int id = 0;
    std::string beast_name, beast_des, skin_pic, swf_name, unlock_des;
    FIELDS(BeastSkinInfo, Record, id, beast_name, beast_des, skin_pic, swf_name, unlock_des)
};

// One step of the star altar. The state of an altar is the step that it has reached.
class TotemInfo : public WithAttributes<Record, int> {
public:
    int starupgrade_id = 0;
    int upgrade_value = 0;   // the point within the grade, 0 at the start
    int star_number = 0;     // the altar
    int star_level = 0;      // the grade
    int star_stone = 0;      // to get here
    int need_user_level = 0;
    std::string effect_desc;
    int building_level = 0;
    int uniqueskill_id = 0;
    int is_level = 0;   // 1: the next step raises the grade
    // What another altar must have reached first; grade 0: nothing
    int relate_star_number = 0, relate_star_level = 0, relate_upgrade_value = 0;
    FIELDS(TotemInfo, WithAttributes, starupgrade_id, upgrade_value, star_number, star_level, star_stone,
           need_user_level, effect_desc, building_level, uniqueskill_id, is_level, relate_star_number,
           relate_star_level, relate_upgrade_value)
};

class TotemSkillInfo : public WithAttributes<Record, int> {
public:
    int uniqueskill_id = 0, uniqueskill_number = 0, uniqueskill_level = 0;
    std::string skill_name, skill_desc;
    int se1Par1 = 0, se1Par2 = 0, specialEffect2 = 0;
    FIELDS(TotemSkillInfo, WithAttributes, uniqueskill_id, uniqueskill_number, uniqueskill_level, skill_name,
           skill_desc, se1Par1, se1Par2, specialEffect2)
};

}   // namespace zenka
