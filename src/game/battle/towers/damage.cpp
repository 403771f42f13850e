#include "game/battle/towers/damage.h"

#include "game/battle/core/consts.h"
#include "game/battle/core/towertables.h"
#include "game/battle/core/userdatamodel.h"
#include "game/battle/map/chance.h"
#include "game/battle/map/effects.h"
#include "game/battle/map/gamemapevent.h"
#include "game/battle/map/monster.h"
#include "game/battle/towers/tower.h"
#include "game/player/herovo.h"
#include "game/tables/lists.h"
#include "game/tables/staticinfomanager.h"

namespace zenka::battle {

namespace {

constexpr int ALWAYS = 100;   // percent

bool takesHits(const MonsterDataVo& monster) { return !monster.disposed() && !monster.isDead() && !monster.getIsGod(); }

}   // namespace

// In an endless battle the player can buy strength for all towers.
double EffectOnMonsterService::withBonus(double value) const {
    const bool endless = userDataModel->userDataVo()->isEndless;
    return endless ? value * (1 + userDataModel->getEndLessAddtionalRatio(EndlessBuffType::BUFFTYPE_ATTACK)) : value;
}

void EffectOnMonsterService::effectOnMonster(FightEffectDataVo& effect, MonsterDataVo& monster) {
    if (!takesHits(monster)) return;
    TowerDataVo& tower = *effect.towerDataVo;
    const TowerEffectConfigData& row = *effect.configData;

    const double hit = 3 * withBonus(effect.atr_hit);
    const double miss = std::max(0.05, 1 - (hit + 50) / (hit + monster.atr_dodge));
    if (miss > chance->draw()) return show(EffectCartoonFlag::EffectFont_MonsterState_Miss, monster);
    if (!row.hurtTarget) return;

    double damage = withBonus(tower.attValue()) - defenceAgainst(effect, monster);
    if (effect.isBound) damage *= 1.5;

    const double crit = withBonus(effect.atr_critical);
    const bool critical = crit / (crit + 4 * monster.atr_ductility + 300) > chance->draw();
    if (critical) damage = std::max(1., (damage + toInt(effect.atr_powerDam) - monster.atr_parry) * 1.5);

    damage -= monster.getShield_value(damage);
    if (damage > 0) {
        monsterDataModel->beHurted(monster, damage);
        show(critical ? EffectCartoonFlag::EffectFont_MonsterState_BaoJi
                      : EffectCartoonFlag::EffectFont_MonsterState_NormalAttack,
             monster, damage);
    }
    if (row.specialEffect1) specialEffectAct(row.se1Pro, row.specialEffect1, &tower, monster);
    if (row.specialEffect2) specialEffectAct(row.se2Pro, row.specialEffect2, &tower, monster);
}

// Armour that is broken through altogether makes the hit harder.
double EffectOnMonsterService::defenceAgainst(const FightEffectDataVo& effect, const MonsterDataVo& monster) const {
    const int own = effect.damType == Consts::PHYSICAL ? monster.def_phy
                    : effect.damType == Consts::MAGIC  ? monster.def_mag
                                                       : 0;
    return own + monster.getBuffAdditionalDef(own) - withBonus(effect.towerDataVo->atr_breakArmor());
}

void EffectOnMonsterService::specialEffectAct(double percent, double buffId, TowerDataVo* tower,
                                              MonsterDataVo& monster) {
    constexpr int ON_THE_TOWER = 2;
    if (percent < chance->draw() * 100) return;
    const BuffVO* const buff = StaticInfoManager::getInstance()->getBuffVOByID(buffId);
    if (!buff) return;
    if (buff->buff_type != ON_THE_TOWER) monsterDataModel->addOrProlongState(monster, *buff);
    else if (tower) tower->addState(*buff);
}

void EffectOnMonsterService::show(const char* flag, const MonsterDataVo& monster, double damage) {
    constexpr double APART = 24, HIGHEST = 95;   // pixels
    shown_ = (shown_ + 1) % 3;                   // hits that follow each other stand beside each other
    Vector2D place = monster.monsterVo->mapMonsterVo->myPlace().add({80 + (shown_ - 1) * APART, -60});
    place.y = std::max(place.y, HIGHEST);
    const auto text = make<CommonEffectDataVo>(flag, place, damage);
    text->showLayerIndex = CommonEffectDataVo::TOP;
    here->raise(GameMapEvent::ADD_COMMON_EFFECT, *text);
}

// ---- big skills

// How strong a hero is in all; 0 if he is not in this battle.
double EffectOnMonsterService::scoreOf(double heroId) const {
    for (const auto& hero : userDataModel->userDataVo()->sendInHeroArr)
        if (hero->hero_id() == heroId)
            return (5. * hero->gongji() + 3. * (hero->mingzhong() + hero->baoji() + hero->pojia() + hero->bisha()) +
                    2. * (hero->renxing() + hero->gedang() + hero->shanbi() + hero->wufang()) + hero->shengming()) /
                   5;
    return 0;
}

// A skill is as strong as its hero, if he stands on the field. In an endless battle all who stand there strike together, each
// the weaker the more they are.
double EffectOnMonsterService::strengthOf(const UserSkillVO& skill, const HeroSkillLevelInfo& level) const {
    const bool endless = userDataModel->userDataVo()->isEndless;
    double score = 0;
    std::size_t towers = 0;
    for (const auto& tower : mapTowerModel->mapTowerVoArr()) {
        if (tower->disposed() || !tower->towerVo) continue;
        const int hero = tower->towerVo->towerDataVo->battleHeroDataVo->configId;
        if (endless) ++towers, score += scoreOf(hero);
        else if (TowerConfigData::firstFormOf(hero) == skill.heroSkillInfo->hero_ids) score = scoreOf(hero);
    }
    if (!endless) return score / 10 * level.attackParm1;
    const double shares[] = {level.attackParm1, level.attackParm2, level.attackParm3, level.attackParm4,
                             level.attackParm5, level.attackParm6, level.attackParm7, level.attackParm8};
    return score / 10 * (towers >= 1 && towers <= std::size(shares) ? shares[towers - 1] : 1);
}

void EffectOnMonsterService::effectOnMonsterBigEffect(BigEffectVO& strike, MonsterDataVo& monster) {
    const HeroSkillLevelInfo* const level = strike.configVO->getCurrentSkillLevelInfo();
    if (!takesHits(monster) || !level) return;

    double damage = strengthOf(*strike.configVO, *level);
    damage = std::max(0., damage - monster.getShield_value(damage));
    if (!userDataModel->userDataVo()->isEndless) damage *= level->beishu;
    show(EffectCartoonFlag::EffectFont_MonsterState_NormalAttack, monster, damage);
    monsterDataModel->beHurted(monster, damage);
    for (const std::string& buff : splitList(level->buff_ids, ','))
        specialEffectAct(ALWAYS, toInt(readNumber(buff)), nullptr, monster);
}

}   // namespace zenka::battle
