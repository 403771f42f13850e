// Monsters: one record for the table row, the monster of a wave, of the handbook, of a team and of the secret realm.
// MonsterConfigData is how a kind of monster looks and what it casts in a battle.
#pragma once

#include "game/tables/attributes.h"
#include "game/tables/keyed.h"

namespace zenka {

class Table;

class MonsterConfigData : public Record {
public:
    static Keyed<Ref<const MonsterConfigData>>& monsterConfigDataMap();               // by base_id
    static const MonsterConfigData* getMonsterConfigDataByConfigId(double base_id);   // an error if there is none
    static void importCSVString(const Table& rows);                                   // instead of all that were there
    static const MonsterConfigData* addMonsterConfigData(const Value& row);

    double base_id = NO_NUMBER;
    double serverId = -1, serverHp = -1;
    std::string linkName;
    int monster_type = 0;
    std::string diedSound;
    double height = 50;   // pixels above its foot
    double monsterWidth = 24;
    std::string castactionFrameDown;   // empty: it casts nothing
    double castmintime = 1;
    double casttype = 1;   // 1 itself, 2 monsters near it, 3 others near it, 4 towers near it
    double castdistance = 100;
    double castnum = 1;   // most targets; 0: all monsters, or one tower
    std::string castparam;
    double buff_id = 0;
    std::string buffoffset;
    void monsterHeight(double pixels);   // 50 for none
    FIELDS(MonsterConfigData, Record, base_id, serverId, serverHp, linkName, monster_type, diedSound, monsterHeight,
           monsterWidth, castactionFrameDown, castmintime, casttype, castdistance, castnum, castparam, buff_id,
           buffoffset)
};

class MonsterInfoVo : public Record {
public:
    std::string monsterName;
    int lifeValue = 0;
    int showblood = 0;   // not 0: a boss
    int monster_id = 0;
    int base_id = 0;   // its kind
    std::string monster_name;
    int monster_level = 0, monster_quality_type = 0;
    std::string monster_pic, monster_mid_pic, monster_max_pic;
    int life = 0;
    int dodge = 0, dodge_grow = 0, toughness = 0, toughness_grow = 0, parry = 0, parry_grow = 0;
    int defense = 0, m_defense = 0, defense_grow = 0;
    int move_speed = 0;
    int monster_type = 0;   // 1: flies
    int monster_flee_attack = 0, kill_monster_energy = 0, upgrade_need_exp = 0;
    std::string monster_desc, monster_skill_id, monsterskilldescription;
    double streath = 1;   // the strength of the wave that it comes with
    int exerciseExp = 0, exerciseMoney = 0;
    FIELDS(MonsterInfoVo, Record, monsterName, lifeValue, showblood, monster_id, base_id, monster_name, monster_level,
           monster_quality_type, monster_pic, monster_mid_pic, monster_max_pic, life, dodge, dodge_grow, toughness,
           toughness_grow, parry, parry_grow, defense, m_defense, defense_grow, move_speed, monster_type,
           monster_flee_attack, kill_monster_energy, upgrade_need_exp, monster_desc, monster_skill_id,
           monsterskilldescription, streath, exerciseExp, exerciseMoney)

    const MonsterConfigData* getMonsterConfigData() const;   // the same one from the first call on; an error if none
    const MonsterInfoVo* getMonsterVo() const;               // the row of its kind; an error if there is none
    Ref<MonsterInfoVo> clone() const;

private:
    mutable Ref<const MonsterConfigData> config_;
};

}   // namespace zenka
