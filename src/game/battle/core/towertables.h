// Tables of the battle: how towers look and attack, level by level. They are read at the start of every battle, and a
// row that is missing is an error, unless something else is said.
#pragma once

#include "game/battle/frame/battlecartoonutil.h"
#include "game/tables/attributes.h"
#include "game/tables/keyed.h"
#include "runtime/display/geometry.h"

namespace zenka {
class Table;
}

namespace zenka::battle {

// One form of a tower. The first form of a hero has the hero's id.
class TowerConfigData : public Record {
public:
    static Keyed<Ref<TowerConfigData>>& towerConfigDataMap();   // by configId
    static void importCSVString(const Table& rows);
    static TowerConfigData* getTowerConfigDataByConfigId(const Key& id);

    double configId = NO_NUMBER;
    std::string name, linkName, description;
    int costEnergy = 0, costMoney = 0;
    std::string effectStr, effectStr2;   // its attack, and the one with full energy, if it has one
    std::string bulletBeginPointLeftUp, bulletBeginPointRightDown, bulletBeginPointLeftUp2, bulletBeginPointRightDown2;
    std::string attackLeftUpFrame, attackRightDownFrame, attackLeftUpFrame2,
        attackRightDownFrame2;   // "5,7": it strikes
    std::string smallpic, updateInfo;
    double baseConfigId = NO_NUMBER;   // its first form
    std::string buffoffset, standCartoonOffset, attackCartoonOffset, boundCartoonAttackOffset;
    void towerHeight(double pixels) { height = pixels == 0 || std::isnan(pixels) ? 90 : pixels; }
    double height = 70;   // of its energy bar above its foot
    FIELDS(TowerConfigData, Record, configId, name, linkName, description, costEnergy, costMoney, effectStr, effectStr2,
           bulletBeginPointLeftUp, bulletBeginPointRightDown, bulletBeginPointLeftUp2, bulletBeginPointRightDown2,
           attackLeftUpFrame, attackRightDownFrame, attackLeftUpFrame2, attackRightDownFrame2, smallpic, updateInfo,
           baseConfigId, buffoffset, standCartoonOffset, attackCartoonOffset, boundCartoonAttackOffset, towerHeight)

    // Big skills name their hero by the form that he was recruited in.
    static int firstFormOf(int heroId);

    // Its icon while it is dragged: where it may stand, and where not
    std::string enabledPic() const { return linkName + "_color"; }
    std::string forbidPic() const { return linkName + "_grey"; }

    std::vector<std::string> updateInfoArr() const;   // ids of its forms from the second on

    // From the tower's foot to where its bullets start; mirrored for the other two ways
    Point bulletBeginLeftUpOffsetPoint() const;
    Point bulletBeginRightDownOffsetPoint() const;
    Point bulletBeginLeftUpOffsetPoint2() const;
    Point bulletBeginRightDownOffsetPoint2() const;

    Point getBuffoffsetPoint() const;
    Point standCartoonOffsetPoint() const;   // clips stand at minus this
    Point attackCartoonOffsetPoint() const;
    Point boundCartoonAttackOffsetPoint() const;

    Point cartoonOffset(const std::string& clip) const;                  // the one of these that belongs to it
    Point bulletOffset(CartoonDirectConst direct, bool isBound) const;   // where a bullet starts that flies there
};

// What one attack does.
class TowerEffectConfigData : public Record {
public:
    static Keyed<Ref<TowerEffectConfigData>>& fightEffectConfigDataMap();   // by configId
    static void importCSVString(const Table& rows);
    static TowerEffectConfigData* getTowerEffectConfigDataByConfigId(const Key& id);

    double configId = NO_NUMBER;
    int hurtTarget = 0;   // 0: it harms nobody
    int targetType = 0;   // of monster; 2: all
    int bulletType = 0;   // see Consts
    int bulletNum = 0;
    double effectRange = NO_NUMBER;   // pixels around the hit; 0: only the target
    int activeParameter = 0;          // speed of the bullet
    double reduceValue = NO_NUMBER;
    int specialEffect1 = 0, specialEffect2 = 0, specialEffect3 = 0;   // buffs; 0: none
    double se1Pro = NO_NUMBER;                                        // how likely they are, in percent
    int se2Pro = 0;
    int se1Par1 = 0, se1Par2 = 0, se2Par1 = 0, se2Par2 = 0;
    std::string priorScriptStr, bulletCartoon, effectCartoon;
    int bulletTailSize = 0;
    std::string bulletTailColor, bulletSound, effectSound;
    double donotRotation = NO_NUMBER;
    std::string effectCartoonOffsetPoint, endEffectCartoonOffsetPoint;
    FIELDS(TowerEffectConfigData, Record, configId, hurtTarget, targetType, bulletType, bulletNum, effectRange,
           activeParameter, reduceValue, specialEffect1, specialEffect2, specialEffect3, se1Pro, se2Pro, se1Par1,
           se1Par2, se2Par1, se2Par2, priorScriptStr, bulletCartoon, effectCartoon, bulletTailSize, bulletTailColor,
           bulletSound, effectSound, donotRotation, effectCartoonOffsetPoint, endEffectCartoonOffsetPoint)

    bool turns() const { return !(donotRotation < 0 || donotRotation > 0); }   // the bullet looks where it flies
    Point bulletOffsetPoint() const;                                           // the clips stand at minus this
    Point endOffsetPoint() const;
};

// What a level adds to the hero: value x (1 + per) + add.
class TowerLvUpConfigData : public Record {
public:
    static Keyed<Ref<TowerLvUpConfigData>>& towerLvUpConfigDataMap();   // by level
    static void importCSVString(const Table& rows);
    static TowerLvUpConfigData* getTowerLvUpInfoByLv(int level);   // none if there is none

    int level = 0;
    int needMoney = 0, needTime = 0;
    int attackPer = 0, attackAdd = 0, critPer = 0, critAdd = 0, hitPer = 0, hitAdd = 0;
    int reduceDefPer = 0, reduceDefAdd = 0, bravePer = 0, braveAdd = 0;
    int levelDisplay = 0;   // up to 1: the first form; n: number n - 1 of updateInfo
    FIELDS(TowerLvUpConfigData, Record, level, needMoney, needTime, attackPer, attackAdd, critPer, critAdd, hitPer,
           hitAdd, reduceDefPer, reduceDefAdd, bravePer, braveAdd, levelDisplay)
};

// Ready-made heroes of a defence battle.
class BattleHeroConfigData : public Record {
public:
    static Keyed<Ref<BattleHeroConfigData>>& battleHeroConfigDataMap();   // by hero_id
    static void importCSVString(const Table& rows);
    static BattleHeroConfigData* getBattleHeroConfigDataByConfigId(const Key& id);

    double hero_id = NO_NUMBER;
    std::string hero_name;
    int attack_speed = 0, damage_type = 0, attack_range = 0, attack_direction = 0;
    int attack = 0, crit = 0, slay = 0, hit = 0;
    std::string rightfruits;   // "1001^1002": forms of the tower
    FIELDS(BattleHeroConfigData, Record, hero_id, hero_name, attack_speed, damage_type, attack_range, attack_direction,
           attack, crit, slay, hit, rightfruits)
};

class MonsterSkillConfigData : public Record {
public:
    static Keyed<Ref<MonsterSkillConfigData>>& monsterSkillConfigDataMap();   // by configId
    static void importCSVString(const Table& rows);
    static MonsterSkillConfigData* getMonsterSkillByConfigId(const Key& id);

    double configId = NO_NUMBER;
    std::string name;
    int useFrame = 0;   // between two tries; -1: never
    int usePro = 0;     // how likely a try is, in percent
    std::string skillValue1, skillValue2, skillValue3, skill_eff, skill_eff2;
    FIELDS(MonsterSkillConfigData, Record, configId, name, useFrame, usePro, skillValue1, skillValue2, skillValue3,
           skill_eff, skill_eff2)

    std::string skill_icon_eff() const { return skill_eff + "_ICO"; }
};

void importBattleTables();   // these and the monsters'

}   // namespace zenka::battle
