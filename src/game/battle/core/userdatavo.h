// The battle as a whole: which one it is, which wave is on, what is left of the base, and who fights.
#pragma once

#include "game/battle/core/userdataevent.h"
#include "game/battle/frame/logicmanager.h"
#include "game/common/encoded.h"
#include "game/player/battledatavo.h"
#include "game/tables/monsters.h"
#include "game/tables/skills.h"

#include <optional>

namespace zenka::battle {

class SelectTowerDataVo;

// A big skill of the endless mode that has to be opened for the day.
class EndlessBigSkillLockVO : public Record {
public:
    int isOpen = 0;
    int nextOmoney = 0;   // what it costs in premium currency
    int type = 0;
    double skillEndTime = 0;
    FIELDS(EndlessBigSkillLockVO, Record, isOpen, nextOmoney, type, skillEndTime)

    static int getSkillIDByType(int type) { return type + 1; }
};

// What can be bought to make the towers of an endless battle stronger.
struct EndlessBuffType {
    enum { BUFFTYPE_ATTACK = 1, BUFFTYPE_CRIT = 2, BUFFTYPE_HIT = 3, BUFFTYPE_REDUCE = 4 };
    static std::string getBuffNameByID(int type);
};

class UserDataVo : public BaseVo {
public:
    int battleType = BattleDataVo::BATTLETYPE_COMMON;
    int pveType = BattleDataVo::PVETYPE_COMMON;
    bool isFirst = false, isEndless = false;
    double pointInstanceId = NO_NUMBER;   // the server's id of this battle

    // These say when they change.
    int levelId() const { return levelId_; }   // of the map
    int money() const { return money_; }
    int energy() const { return energy_; }
    int hp() const { return hp_ ? static_cast<int>(*hp_) : 0; }   // what the base has left
    int zongJiSha() const { return zongJiSha_; }                  // endless: killed in all,
    int dangqianJiSha() const { return dangqianJiSha_; }          // and in this wave
    void setLevelId(int id);
    void setMoney(int money);
    void setEnergy(int energy);
    void setHp(int hp);
    void setZongJiSha(int killed);
    void setDangqianJiSha(int killed);
    Encoded<int> hpMax;

    // An endless battle goes round: after the map's last wave the first one comes again, and the number counts on.
    int waveId() const { return turn_ * lastWaveId + inLap_; }
    void setWaveId(int id);
    int turn() const { return turn_; }   // laps that are over
    int lastWaveId = 0;                  // how many waves the map has

    // Who fights
    std::vector<Ref<HeroVo>> sendInHeroArr;
    std::vector<Ref<SelectTowerDataVo>> selectTowerVector;   // one for each hero, in this order
    std::vector<Ref<UserSkillVO>> heroSkillList;             // the big skills
    int maxSlot = 0;                                         // places for them
    std::vector<Ref<EndlessBigSkillLockVO>> endlessBigSkillLockList;
    EndlessBigSkillLockVO* getEndlessBigSkillLockVo(int skillId) const;   // none if it has no lock

    // On a defence map
    std::vector<Ref<MonsterInfoVo>> monsterAry;
    int spaceFrame = 0;
    int targetUserId = 0, playSystemId = 0;
    std::string pvpUserName;
    std::optional<std::string> userPetIds;
    bool isDefenceType() const { return userPetIds == ""; }   // the player sets up his own defence
    int fightValue() const;                                   // of all monsters

    // Endless: rewards of the last wave, then of all so far
    double currCmoney = 0, currIron = 0, currMoney = 0;
    double rewardCmoney = 0, iron = 0, rewardMoney = 0;
    double maxWave = 0;   // the best one ever

private:
    int levelId_ = 0, money_ = 0, energy_ = 0, turn_ = 0;
    Encoded<int> inLap_ = 1, zongJiSha_, dangqianJiSha_;
    std::optional<Encoded<int>> hp_;   // the first value is a change, whatever it is
};

}   // namespace zenka::battle
