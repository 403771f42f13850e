// The world boss: what the server says of its days, its field and those who fight there.
#pragma once

#include "game/common/heroqualityflag.h"
#include "game/common/itemid.h"
#include "runtime/base/object.h"
#include "runtime/base/value.h"

namespace zenka {

struct DailyActivityType {
    static constexpr int Money_type_Gold_Coin = 1, Money_type_Ingot = 3;
    static constexpr int Rebirth_Type_No_Need_Money = 0, Rebirth_Type_Normal = 1, Rebirth_Type_Super = 2;
    static constexpr int Attack_Type_Immediately = 2;
    static constexpr const char *Item_Id_World_Boss_Rebirth = ItemId::GINGER_SOUP,
                                *Item_Id_World_Boss_Super_Rebirth = ItemId::GINSENG_SOUP,
                                *Item_Id_World_Boss_Use_Doll = ItemId::STRAW_MAN;
    static constexpr int Activity_State_1 = 1, Activity_State_2 = 2, Activity_State_3 = 3, Activity_State_4 = 4;
    static constexpr int Daily_Activity_1 = 1, Daily_Activity_2 = 2;
    static constexpr int Attack_CD_Time = 40;   // seconds

    // Either the VIP grade or the level is enough.
    static constexpr int World_Boss_Super_GuWu_Limit_VIP_Level = 3, World_Boss_Super_GuWu_Limit_Level = 40;
    static constexpr int World_Boss_Rebirth_VIP_Level = 1, World_Boss_Rebirth_Level = 30;
    static constexpr int World_Boss_Super_Rebirth_VIP_Level = 5, World_Boss_Super_Rebirth_Level = 45;
    static constexpr int World_Boss_Auto_Battle_VIP_Level = 3, World_Boss_Auto_Battle_Level = 50;
    static constexpr int World_Boss_Use_Doll_VIP_Level = 5, World_Boss_Use_Doll_Level = 60;
};

class DailyActivityVO : public Object {
public:
    int activityId = 0;
    std::string bossName;
    int bossLv = 0, status = 0;
    Value openTime, closeTime;
    std::string desc;
    int isDoll = 0;   // a doll fights there in the player's place
    int requireLv = 0;
};

class AttackRankVO : public Object {
public:
    int userId = 0, rankId = 0;
    std::string name;
    std::string output;         // damage
    double outputPrecent = 0;   // of the boss's life
};

class WBossEncourageVO : public Object {
public:
    int isMax = 0, level = 0, hit = 0;
    double ratio = 0;   // percent
    int nextGold = 0, nextOmoney = 0, nextRatio = 0;
};

class MapInfo : public Object {
public:
    std::string urlMini, urlMap, name, urlSound;
    int mapID = 0;
    int gridW = 0, gridH = 0;   // cells
    int mapW = 0, mapH = 0;     // pixels
    std::vector<std::vector<int>> barriers;
    std::vector<Value> npcList, effectList, levelList, movePath;
};

class MonsterInfo : public Object {   // a figure on that map
public:
    int x = 0, y = 0, id = 0;
    std::string name, sign, sayMsg;
    Colour color = 0xFF0000;
    int show_flag = 0;
    std::string nameHtml() const;
};

class BossInfo : public MonsterInfo {
public:
    int bossId = 0;
    double life = 0, lifeMax = 0;
    int level = 0, state = 1, time = 0;
};

class BaseRoleInfo : public Object {
public:
    bool isMine = false, isSelf = false;
    int roleID = 0, fightID = 0;
    std::string name, headUrl;
    int x = 0, y = 0, speed = 0, position = 0, sign = 0;
    int levelUpExp = 0, exp = 0, type = 0;
    int battleSkillID = 0, battleWave = 0;
    std::vector<Value> buffList, skillList;
    int tempHealth = 0;
    double nHealth = 0;
    int nEnergy = 0, health = 0, agility = 0, energy = 0, power = 0, internalForce = 0, physique = 0, musclesBones = 0;
    int normalAttack = 0, normalDefense = 0, skillAttack = 0, skillDefense = 0;
    int crit = 0, toughness = 0, parry = 0, sunder = 0;
    Value equipment;

    std::string htmlName();

protected:
    Colour nameColour_ = 0xEEEEEE;
};

class PlayerInfo : public BaseRoleInfo {
public:
    int id = 0;
    int warState = 0;   // seconds until he is back
    int isDead = 0, rebirthCD = 0, readyCD = 0;
    std::string getMysign() const { return sign == 1 ? "male" : "female"; }
    std::string nameHtml() const;
};

}   // namespace zenka
