// Big skills with their levels and places, and the buffs that towers, skills and monsters put on somebody.
#pragma once

#include "game/tables/attributes.h"

namespace zenka {

class HeroSkillLevelInfo : public Record {
public:
    int id = 0;
    int skill_id = 0;
    int skill_level = 0;
    std::string level_desc, attack_heroids, attack_coefs;
    double cd_time = NO_NUMBER;      // seconds
    double attack_num = NO_NUMBER;   // strikes or missiles
    std::string buff_ids;
    double show_circle_range = 200;     // pixels of the map, as the next two
    double range = NO_NUMBER;           // around the target point: who is hit
    double release_range = NO_NUMBER;   // of the square in which scattered strikes land
    double gapTime = 10;                // seconds between two hits of an effect that lasts
    double moveSpeedTime = 1;           // seconds that it lasts
    // Shares of the damage, in tenths. In the endless mode the number of towers on the map chooses one.
    double attackParm1 = NO_NUMBER, attackParm2 = NO_NUMBER, attackParm3 = NO_NUMBER, attackParm4 = NO_NUMBER;
    double attackParm5 = NO_NUMBER, attackParm6 = NO_NUMBER, attackParm7 = NO_NUMBER, attackParm8 = NO_NUMBER;
    double beishu = 1;   // what is left after the shield is multiplied by it
    FIELDS(HeroSkillLevelInfo, Record, id, skill_id, skill_level, level_desc, attack_heroids, attack_coefs, cd_time,
           attack_num, buff_ids, show_circle_range, range, release_range, gapTime, moveSpeedTime, attackParm1,
           attackParm2, attackParm3, attackParm4, attackParm5, attackParm6, attackParm7, attackParm8, beishu)
};

class HeroSkillInfo : public Record {
public:
    int skill_id = 0;
    int skill_quality = 0;
    std::string skill_name, skill_desc, skill_icon;
    double hero_ids = NO_NUMBER;   // the one hero whose skill it is
    std::vector<Ref<const HeroSkillLevelInfo>> heroSkillLevelInfoList;
    FIELDS(HeroSkillInfo, Record, skill_id, skill_quality, skill_name, skill_desc, skill_icon, hero_ids)

    const HeroSkillLevelInfo* getheroSkillLevelInfoByLevel(int level) const;   // none if there is no such level
};

class HeroSkillSlotInfo : public Record {
public:
    int slot_id = 0;
    int user_level = 0;
    FIELDS(HeroSkillSlotInfo, Record, slot_id, user_level)
};

// A big skill as the player has it.
class UserSkillVO : public Record {
public:
    int userSkillID = 0;
    int enabled = 1;   // 0: its button in the battle is locked and offers to open it
    bool isOpen = false;
    int skill_fieldNum = 0;   // its place in the battle, from 1; 0: none
    int skill_id = 0;
    int skill_level = 0;
    Ref<const HeroSkillInfo> heroSkillInfo;
    FIELDS(UserSkillVO, Record, userSkillID, enabled, isOpen, skill_fieldNum, skill_id, skill_level)

    const HeroSkillLevelInfo* getCurrentSkillLevelInfo() const;
};

// Amounts are texts: "-" for less, then a number, or a number and "%" of what it works on. Empty changes nothing.
class BuffVO : public Record {
public:
    double buff_id = NO_NUMBER;
    std::string buff_name;
    double buff_type = NO_NUMBER;   // 2: for the hero's own tower
    std::string attack;             // amount
    std::string buff_info;
    std::string linkName;   // of its pictures
    std::string start_cartoon, hold_cartoon, end_cartoon;
    std::string tip_cartoon;
    bool nomove = false;
    bool isgod = false;            // takes no damage
    bool ishide = false;           // cannot be aimed at
    double dur_time = NO_NUMBER;   // seconds
    std::string addspeed;          // amount
    bool debuf = false;
    std::string adddef, addhp;       // amounts; the second at every tick
    double gaptime = NO_NUMBER;      // seconds between ticks; 0: none
    bool jingxia = false;            // frightened: walks back
    std::string shield_value;        // amount of each hit
    double shield_max = NO_NUMBER;   // 0: without end
    std::string gapcartoon;
    double addattack = NO_NUMBER;   // more monsters at once
    double clickcount = 5;          // taps that take it off; 0: none do
    double layer = 2;               // 1 to 3
    FIELDS(BuffVO, Record, buff_id, buff_name, buff_type, attack, buff_info, linkName, start_cartoon, hold_cartoon,
           end_cartoon, tip_cartoon, nomove, isgod, ishide, dur_time, addspeed, debuf, adddef, addhp, gaptime, jingxia,
           shield_value, shield_max, gapcartoon, addattack, clickcount, layer)
};

}   // namespace zenka
