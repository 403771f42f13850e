// What a player can hold in the bag: materials, gems, seeds and equipment, and what they are made, set and kept with.
#pragma once

#include "game/tables/attributes.h"

namespace zenka {

class BaseItemInfo : public Record {
public:
    std::string item_id;
    std::string item_name;
    std::string item_des;
    std::string item_tip;
    std::string item_pic;
    int item_price = 0;       // the mall's list price
    int z_price = 0;          // of one, in premium currency
    int c_price = 0;          // only whether there is one counts
    int sell_price = 0;       // -1: cannot be sold
    int quality_colour = 0;   // from 0: the colour of quality 1
    int item_type = 0;
    int mall_type = 3;        // how a paid action takes it: 1 and 2 premium currency, 3 from the bag
    std::string jump_guide;   // where to get it
    FIELDS(BaseItemInfo, Record, item_id, item_name, item_des, item_tip, item_pic, item_price, z_price, c_price,
           sell_price, quality_colour, item_type, mall_type, jump_guide)
};

class MaterialStaticInfo : public BaseItemInfo {
public:
    int need_level = 0;
    int item_effect_type = 0;
    std::string item_effect_desc;
    std::string item_effect_value;   // of a chest: its row in chestKeyDicInfo
    FIELDS(MaterialStaticInfo, BaseItemInfo, need_level, item_effect_type, item_effect_desc, item_effect_value)
};

class GemStaticInfo : public WithAttributes<BaseItemInfo, int> {
public:
    int need_level = 0;
    std::string item_effect_desc;
    int item_level = 0;
    int item_size = 0;        // 2: what is missing to compose it cannot be paid for
    int attribute_type = 0;   // the gem cells that take it
    FIELDS(GemStaticInfo, WithAttributes, need_level, item_effect_desc, item_level, item_size, attribute_type)

    int attackAll() const { return attack; }
    int defenseAll() const { return defense; }
    int m_defenseAll() const { return m_defense; }
    int hitAll() const { return hit; }
    int dodgeAll() const { return dodge; }
    int critAll() const { return crit; }
    int toughnessAll() const { return toughness; }
    int slayAll() const { return slay; }
    int parryAll() const { return parry; }
    int armorAll() const { return armor; }
    int lifeAll() const { return life; }
};

class SeedInfo : public BaseItemInfo {
public:
    int need_level = 0;
    int seed_type = 0;
    std::string plant_pic1, plant_pic2;
    int life_time = 0;
    int speed_time = 0;
    std::string reward_item_id;
    int reward_count = 0;
    std::string is_deal, is_delete, props_type;
    std::string seed_level;
    FIELDS(SeedInfo, BaseItemInfo, need_level, seed_type, plant_pic1, plant_pic2, life_time, speed_time, reward_item_id,
           reward_count, is_deal, is_delete, props_type, seed_level)
};

// One piece at one rank and one strengthen level. Strengthening and rank-up lead to the next row.
class EquipmentStaticInfo : public WithAttributes<BaseItemInfo, int> {
public:
    int need_level = 0;
    int stage_count = 0;   // its rank
    int equipment_level = 0;
    int equipment_type = 0;   // 1 to 5 the ordinary slots, 6 wings
    std::string uplevel_id;   // "0" at the top
    int uplevel_money = 0;
    std::string uplevel_item, uplevel_item_count;
    std::string upstage_id;   // "0" or empty at the top
    int upstage_money = 0;
    std::string upstage_item, upstage_item_count;
    int need_user_level = 0, upstage_user_level = 0, wear_hero_level = 0, level_type = 0;
    FIELDS(EquipmentStaticInfo, WithAttributes, need_level, stage_count, equipment_level, equipment_type, uplevel_id,
           uplevel_money, uplevel_item, uplevel_item_count, upstage_id, upstage_money, upstage_item, upstage_item_count,
           need_user_level, upstage_user_level, wear_hero_level, level_type)

    int gem_hole_num() const;   // open ones
};

// One gilding level: what it adds, and what the next one costs.
class EquipStarLevelInfo : public Record {
public:
    int star_level = 0;
    int upstar = 0;   // 0 at the top
    int up_need_stage = 0;
    int up_need_gmoney = 0;
    std::string up_items, up_item_counts;
    // percent of the equipment's own attribute
    int strength_rate = 0, agile_rate = 0, wisdom_rate = 0, brave_rate = 0, physique_rate = 0;
    int attack_rate = 0, attack_speed_rate = 0, attack_range_rate = 0;
    int crit_rate = 0, slay_rate = 0, hit_rate = 0, armor_rate = 0;
    int defense_rate = 0, m_defense_rate = 0, toughness_rate = 0, parry_rate = 0, dodge_rate = 0;
    int move_speed_rate = 0, life_rate = 0;
    FIELDS(EquipStarLevelInfo, Record, star_level, upstar, up_need_stage, up_need_gmoney, up_items, up_item_counts,
           strength_rate, agile_rate, wisdom_rate, brave_rate, physique_rate, attack_rate, attack_speed_rate,
           attack_range_rate, crit_rate, slay_rate, hit_rate, armor_rate, defense_rate, m_defense_rate, toughness_rate,
           parry_rate, dodge_rate, move_speed_rate, life_rate)
};

class GemHoleOpenInfo : public Record {
public:
    int hole_num = 0;
    int hole_type = 0;
    int need_stage = 0;   // open above this rank, and at it from need_level on
    int need_level = 0;
    FIELDS(GemHoleOpenInfo, Record, hole_num, hole_type, need_stage, need_level)
};

class HechengInfo : public Record {   // composing: item_count of one thing become another
public:
    std::string item_id;
    int item_count = 0;
    std::string target_item_id;
    int target_item_count = 0;
    FIELDS(HechengInfo, Record, item_id, item_count, target_item_id, target_item_count)
};

class BagExtendInfo : public Record {
public:
    int extend_count = 0;   // the first cell beyond the 20 that everybody has is 1
    std::string item_id;
    int item_count = 0;
    int add_grid = 0;
    FIELDS(BagExtendInfo, Record, extend_count, item_id, item_count, add_grid)
};

class ChestKeyInfo : public Record {
public:
    int chests_id = 0;
    std::string key_type;   // "0" nothing, "1" gold, "2" coupons, "3" premium currency, "6" star souls, "7" items
    std::string need_count;
    std::string need_item_id;
    FIELDS(ChestKeyInfo, Record, chests_id, key_type, need_count, need_item_id)
};

}   // namespace zenka
