#include "game/battle/core/selecttowerdata.h"

#include "game/battle/core/towertables.h"

#include <algorithm>

namespace zenka::battle {

Ref<SelectTowerDataVo> SelectTowerDataModel::creatSelectTowerVo(BattleHeroDataVo* hero) {
    auto entry = make<SelectTowerDataVo>();
    entry->battleHeroDataVo = hero;
    entry->towerConfigId = hero->enabledTowerIdVector.front();
    updateSelectTowerVo(*entry);
    return entry;
}

void SelectTowerDataModel::updateSelectTowerVo(SelectTowerDataVo& entry) {
    const TowerConfigData* const tower = TowerConfigData::getTowerConfigDataByConfigId(entry.towerConfigId);
    entry.towerName = tower->name;
    entry.linkName = tower->linkName;
    entry.smallpic = tower->smallpic;
    entry.enabledPic = tower->enabledPic();
    entry.forbidPic = tower->forbidPic();
}

void SelectTowerDataModel::changeTowerConfigId(SelectTowerDataVo& entry) {
    const auto& ids = entry.battleHeroDataVo->enabledTowerIdVector;
    const auto now = std::ranges::find(ids, static_cast<int>(entry.towerConfigId));
    if (now == ids.end()) return;
    entry.towerConfigId = std::next(now) == ids.end() ? ids.front() : *std::next(now);
    updateSelectTowerVo(entry);
}

}   // namespace zenka::battle
