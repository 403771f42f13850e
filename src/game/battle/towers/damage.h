// What a hit does to a monster: whether it strikes at all, how hard, and which buffs it leaves.
#pragma once

#include "runtime/module/module.h"

namespace zenka {
class BuffVO;
class HeroSkillLevelInfo;
class UserSkillVO;
}   // namespace zenka

namespace zenka::battle {

class BigEffectVO;
class Chance;
class FightEffectDataVo;
class MapTowerModel;
class MonsterDataModel;
class MonsterDataVo;
class TowerDataVo;
class UserDataModel;

class EffectOnMonsterService : public Model {
public:
    void effectOnMonster(FightEffectDataVo& effect, MonsterDataVo& monster);   // of a tower
    void effectOnMonsterBigEffect(BigEffectVO& strike, MonsterDataVo& monster);

private:
    double defenceAgainst(const FightEffectDataVo& effect, const MonsterDataVo& monster) const;
    double scoreOf(double heroId) const;
    double strengthOf(const UserSkillVO& skill, const HeroSkillLevelInfo& level) const;
    void specialEffectAct(double percent, double buffId, TowerDataVo* tower, MonsterDataVo& monster);
    void show(const char* flag, const MonsterDataVo& monster, double damage = 0);
    double withBonus(double value) const;

    int shown_ = 0;

    Inject<Chance> chance;
    Inject<MapTowerModel> mapTowerModel;
    Inject<MonsterDataModel> monsterDataModel;
    Inject<UserDataModel> userDataModel;
};

}   // namespace zenka::battle
