// The town and what its buildings are about: farm, farm pet, fishing, guild, announcements.
#pragma once

#include "game/tables/attributes.h"

namespace zenka {

class BuildingInfo : public Record {
public:
    // 1 life tree, 2 fairy hall, 3 tax station, 4 hero altar, 5 star academy, 6 secret space, 7 beast hall, 8 fan tower,
    // 9 starlight pool, 10 dwarf mine, 11 star altar
    unsigned building_type = 0;
    unsigned building_level = 0;
    std::string building_name;
    double upgrade_need_time = NO_NUMBER;   // seconds to the next level
    unsigned upgrade_need_money = 0;
    std::string building_des;
    std::string ps;   // what the building does at this level: JSON, numbers by number
    std::string build_ps;
    FIELDS(BuildingInfo, Record, building_type, building_level, building_name, upgrade_need_time, upgrade_need_money,
           building_des, ps, build_ps)
};

class BuildQueueOpenInfo : public Record {
public:
    int queue_item_id = 0;
    std::string item_id;
    int queue_count = 0;
    int item_count = 0;
    FIELDS(BuildQueueOpenInfo, Record, queue_item_id, item_id, queue_count, item_count)
};

class FieldInfo : public Record {
public:
    int earth_id = 0;   // 1 to 15
    int earth_type = 0;
    int need_props_count = 0;
    int need_level = 0;
    int add_profit = 0;
    int props_id = 0;
    std::string earth_space_pic, earth_lock_pic;
    FIELDS(FieldInfo, Record, earth_id, earth_type, need_props_count, need_level, add_profit, props_id, earth_space_pic,
           earth_lock_pic)
};

class FuzzletInfo : public Record {   // the farm pet at one level
public:
    std::string beast_name, beast_des;
    int beast_level = 0;
    int need_exp = 0;
    int gains_type = 0, gains_count = 0;   // what it brings at harvest
    int add_plant = 0;                     // percent more gold of planting
    FIELDS(FuzzletInfo, Record, beast_name, beast_des, beast_level, need_exp, gains_type, gains_count, add_plant)

    static const FuzzletInfo* getPetTrainVoByCount(int level);   // an error if there is no such level
};

class FishInfo : public Record {
public:
    int fish_id = 0;
    std::string fish_name, fish_des, fish_pic;
    int grade = 0, probability = 0, count = 0;
    int rewardtype = 0, rewardcount = 0;
    FIELDS(FishInfo, Record, fish_id, fish_name, fish_des, fish_pic, grade, probability, count, rewardtype, rewardcount)
};

class MineProduct : public Record {
public:
    int id = 0;
    std::string item_id;
    int item_count = 0;
    FIELDS(MineProduct, Record, id, item_id, item_count)
};

class KillMouseVo : public Record {
public:
    std::string time1, time2, time3, time4, time5, time6, time7, time8, time9, time10;
    int alltime = 0, times = 0;
    FIELDS(KillMouseVo, Record, time1, time2, time3, time4, time5, time6, time7, time8, time9, time10, alltime, times)
};

class GuildBuildingStaticVO : public Record {
public:
    int type = 0;   // 0 the guild itself, 1 the platform that seals demons, 2 the statue
    std::string name;
    int level = 0;
    int exp = 0;          // to the next level
    int open_level = 0;   // of the guild
    int cost_gold = 0;
    int get_exp = 0, get_reputation = 0;
    Value parameters;
    void ps(const std::string& json);   // empty leaves them as they are
    FIELDS(GuildBuildingStaticVO, Record, type, name, level, exp, open_level, cost_gold, get_exp, get_reputation, ps)
};

class GuildIncenseStatcVO : public Record {
public:
    int id = 0, type = 0, level = 0;
    std::string name;
    int money_type = 0, price = 0, item_id = 0, item_count = 0, reputation = 0;
    FIELDS(GuildIncenseStatcVO, Record, id, type, level, name, money_type, price, item_id, item_count, reputation)
};

class ChatTemplateVO : public Record {
public:
    int act_type = 0;
    std::string act_name, logImg;
    std::string loginfo;   // {1}, {2}, {3} stand for who did it and with what
    int channel = 0;
    FIELDS(ChatTemplateVO, Record, act_type, act_name, logImg, loginfo, channel)
};

class MasterRelationVo : public Record {
public:
    int intimate_lv = 0;
    double need_intimacy = NO_NUMBER;   // for the next level
    std::string reward_type, reward_item, reward_num;
    FIELDS(MasterRelationVo, Record, intimate_lv, need_intimacy, reward_type, reward_item, reward_num)
};

class ContantVo : public Record {
public:
    std::string id, name;
    int value = 0;
    std::string remark;
    FIELDS(ContantVo, Record, id, name, value, remark)
};

}   // namespace zenka
