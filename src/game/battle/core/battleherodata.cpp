#include "game/battle/core/battleherodata.h"

#include "game/battle/core/towertables.h"
#include "game/player/herovo.h"
#include "game/tables/lists.h"
#include "game/tables/staticinfomanager.h"

#include <algorithm>
#include <stdexcept>

namespace zenka::battle {

namespace {
std::vector<int> towerIds(const std::string& fruits, char separator) {
    std::vector<int> ids;
    for (const std::string& id : splitList(fruits, separator)) ids.push_back(toInt(readNumber(id)));
    if (ids.empty()) ids.push_back(0);
    return ids;
}
}   // namespace

int BattleHeroDataVo::attSpeed() const {
    const double bonus = gongjisudu_ - baseSpeed_;
    return toInt(baseSpeed_ + 2 * baseSpeed_ * bonus / (1.5 * bonus + 3000));
}

void BattleHeroDataVo::setAttSpeed(int base) {
    gongjisudu_ = baseSpeed_ = base;
    raise(BattleHeroDataEvent::CHANGED_ATTSPEED);
}

void BattleHeroDataVo::setGongjisudu(double speed) {
    gongjisudu_ = speed;
    raise(BattleHeroDataEvent::CHANGED_ATTSPEED);
}

void BattleHeroDataVo::setIsUsed(bool used) {
    if (std::exchange(isUsed_, used) != used) raise(BattleHeroDataEvent::CHANGEDISUSED);
}

void BattleHeroDataVo::setHP(double hp) {
    if (died_) return;
    hp_ = std::max(0., hp);
    raise(BattleHeroDataEvent::CHANGED_HEROHP);
    if (hp_ > 0) return;
    died_ = true;
    raise(BattleHeroDataEvent::CHANGED_DIE);
}

BattleHeroDataVo* BattleHeroDataModel::creatHeroDataVoByHeroVo(const HeroVo& hero) {
    const HeroInfo* const info = hero.heroInfo();
    if (!info) throw std::runtime_error("there is no hero " + std::to_string(hero.hero_id()));

    const auto vo = make<BattleHeroDataVo>();
    vo->userHeroId = hero.userHeroId;
    vo->configId = hero.hero_id();
    vo->heroName = hero.hero_name();
    vo->heroPic = info->icon_id;
    vo->linkName = info->linkName;
    vo->level = toInt(hero.level);
    vo->quality = info->type;
    vo->lead_role = info->lead_role;
    vo->damType = info->damage_type;
    vo->attRange = hero.gongjifangwei();
    vo->attValue = hero.gongji();
    vo->atr_critical = hero.baoji();
    vo->atr_powerDam = hero.bisha();
    vo->atr_hit = hero.mingzhong();
    vo->atr_breakArmor = hero.pojia();
    vo->enabledTowerIdVector = towerIds(info->rightfruits, ',');
    vo->normalSpeed = info->attack_speed;
    vo->setAttSpeed(info->attack_speed);
    vo->setGongjisudu(hero.gongjisudu());

    std::erase_if(heroes_, [&](const auto& other) { return other->userHeroId == vo->userHeroId; });
    heroes_.push_back(vo);
    listen(vo, BattleHeroDataEvent::CHANGEDISUSED, &BattleHeroDataModel::onUsed);
    return vo;
}

Ref<BattleHeroDataVo> BattleHeroDataModel::creatHeroDataVoByHeroId(double configId) {
    const BattleHeroConfigData* const row = BattleHeroConfigData::getBattleHeroConfigDataByConfigId(configId);
    const HeroInfo* const info = StaticInfoManager::getInstance()->getHeroInfoByHeroId(row->hero_id);

    auto vo = make<BattleHeroDataVo>();
    vo->heroName = row->hero_name;
    vo->lead_role = info && info->lead_role;
    vo->damType = row->damage_type;
    vo->attType = row->attack_direction;
    vo->attRange = row->attack_range;
    vo->attValue = row->attack;
    vo->atr_critical = row->crit;
    vo->atr_powerDam = row->slay;
    vo->atr_hit = row->hit;
    vo->enabledTowerIdVector = towerIds(row->rightfruits, '^');
    vo->normalSpeed = row->attack_speed;
    vo->setAttSpeed(row->attack_speed);
    return vo;
}

BattleHeroDataVo* BattleHeroDataModel::getHeroDataVoByUserHeroId(int userHeroId) const {
    const auto found = std::ranges::find_if(heroes_, [=](const auto& hero) { return hero->userHeroId == userHeroId; });
    return found == heroes_.end() ? nullptr : found->get();
}

BattleHeroDataModel::Heroes BattleHeroDataModel::getChangeEnabledHeroVoVector(int towerId) const {
    Heroes free;
    std::ranges::copy_if(heroes_, std::back_inserter(free),
                         [=](const auto& hero) { return !hero->isUsed() && checkEnabledTower(*hero, towerId); });
    return free;
}

bool BattleHeroDataModel::checkEnabledTower(const BattleHeroDataVo& hero, int towerId) {
    return std::ranges::count(hero.enabledTowerIdVector, towerId) > 0;
}

}   // namespace zenka::battle
