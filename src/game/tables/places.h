// Where battles are fought: the campaign with its elite and prestige stages, the endless mode, the arena, PvP defence.
#pragma once

#include "game/tables/attributes.h"

namespace zenka {

class BaseItemInfo;

// One region of the campaign. Stages are numbered from 1 across all regions.
class HuntingMapDataInfo : public Record {
public:
    int map_id = 0;
    int smap_num = 0;
    std::string map_name;
    int start_num = 1;   // its first stage; set when the tables are loaded
    FIELDS(HuntingMapDataInfo, Record, map_id, smap_num, map_name, start_num)

    bool isInThisMap(int stage) const { return start_num <= stage && stage < start_num + smap_num; }
    bool isInThisMap2(int stage) const { return isInThisMap(stage); }
};

class HuntingPointNameVO : public Record {
public:
    std::string huntingPoint;   // region and place in it: "2-7"
    std::string huntingPointName;
    FIELDS(HuntingPointNameVO, Record, huntingPoint, huntingPointName)
};

class FroceGainInfo : public Record {   // one campaign stage
public:
    int id = 0;
    int need_level = 0;
    std::string item_id;
    int item_count = 0;
    double money_count = NO_NUMBER, exp_count = NO_NUMBER;
    int map_id = 0;
    int point_type = 0;   // 1: a boss; nobody may enter with a full bag
    FIELDS(FroceGainInfo, Record, id, need_level, item_id, item_count, money_count, exp_count, map_id, point_type)
};

class ConsumptionFroceGainInfo : public Record {
public:
    int num = 0;
    std::string item_id;
    int item_count = 0;
    FIELDS(ConsumptionFroceGainInfo, Record, num, item_id, item_count)
};

class BattleVO : public Record {   // one thing that a stage's boss may leave
public:
    int point_id = 0;
    int item_id = 0, item_count = 0;
    int type = 0, weight = 0;
    FIELDS(BattleVO, Record, point_id, item_id, item_count, type, weight)
};

class WuPinTopFightVO : public Record {   // one thing that an elite stage leaves
public:
    int point_id = 0;
    std::string item_id, item_count;
    FIELDS(WuPinTopFightVO, Record, point_id, item_id, item_count)
};

// An elite stage, with what the player has done there.
class TopFightVO : public Record {
public:
    enum State { CLOSED, OPEN, CLEARED };

    int point_id = 0;
    int map_id = 0;
    int chapter_id = 0;
    int need_level = 0;
    int money_count = 0, exp_count = 0, hero_exp_count = 0;
    int relate_point_id = 0;   // the campaign stage that opens it
    int bonus_item_count = 0;
    std::string point_name, point_icon, chapter_name;
    int physicalstrength = 0;
    FIELDS(TopFightVO, Record, point_id, map_id, chapter_id, need_level, money_count, exp_count, hero_exp_count,
           relate_point_id, bonus_item_count, point_name, point_icon, chapter_name, physicalstrength)

    int staticType = CLOSED;
    double v = 0;                        // how often it was won
    const TopFightVO* perVo = nullptr;   // the stage before it
    std::vector<Ref<const WuPinTopFightVO>> itemvet;

    bool getCanSaodang() const { return staticType == OPEN && v > 0; }
    bool getParentOK() const { return !perVo || perVo->v > 0; }
};

class ResetTopFightVO : public Record {
public:
    int reset_count = 0;
    int zk_money = 0;
    std::string item_ids, item_numbers;
    FIELDS(ResetTopFightVO, Record, reset_count, zk_money, item_ids, item_numbers)
};

class EndlessConfigVO : public Record {
public:
    int waveId = 0;   // counts blocks of five waves
    std::string bossId, prop;
    int iron = 0, money = 0;
    FIELDS(EndlessConfigVO, Record, waveId, bossId, prop, iron, money)
};

class FameDuplicateStaticVO : public Record {   // a stage of the prestige dungeon
public:
    int point_id = 0;
    std::string point_name;
    int need_regulation = 0;   // fame
    int pet_attr_id = 0, money = 0, cmoney = 0;
    std::string item_ids, item_counts;
    int userExp = 0, heroExp = 0;
    FIELDS(FameDuplicateStaticVO, Record, point_id, point_name, need_regulation, pet_attr_id, money, cmoney, item_ids,
           item_counts, userExp, heroExp)
};

class FameDuplicateAwardVO : public Record {
public:
    int point_id = 0;
    int pet_id = 0;
    int is_show = 0;
    FIELDS(FameDuplicateAwardVO, Record, point_id, pet_id, is_show)
};

class ArenaRewardVO : public Record {
public:
    int begin_rank = 0, end_rank = 0;   // -1: to the last
    int money = 0, reputation = 0;
    FIELDS(ArenaRewardVO, Record, begin_rank, end_rank, money, reputation)
};

class PlaySystemInfo : public Record {   // a place that players defend against each other
public:
    int playSystemId = 0;
    int playId = 0;
    std::string playName;
    int playPointId = 0;
    std::string playPointName;
    int mapId = 0;
    int towerCount = 1;
    std::string allTowerId;
    int playAttribute = 0;
    int waveSpace = 0;   // frames
    int startPosition = 0;
    int hpMax = 0;
    FIELDS(PlaySystemInfo, Record, playSystemId, playId, playName, playPointId, playPointName, mapId, towerCount,
           allTowerId, playAttribute, waveSpace, startPosition, hpMax)
};

class OpenMapTowerInfo : public Record {
public:
    int play_system_id = 0;
    int open_number = 0;
    int user_level = 0;
    int deduct_gprice = 0;
    FIELDS(OpenMapTowerInfo, Record, play_system_id, open_number, user_level, deduct_gprice)
};

}   // namespace zenka
