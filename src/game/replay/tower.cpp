#include "game/replay/tower.h"

#include "game/battle/frame/timermanager.h"
#include "game/battle/towers/tower.h"
#include "game/common/battletomoduleevent.h"
#include "game/replay/events.h"
#include "game/replay/gamemap.h"
#include "runtime/base/errors.h"

namespace zenka::replay {

using battle::BattleCartoonUtil;
using battle::TimerManager;

FightEffectDataVo::FightEffectDataVo(const std::string& effectId, TowerVo* tower, bool isBound)
    : configData(TowerEffectConfigData::getTowerEffectConfigDataByConfigId(readNumber(effectId))), towerVo(tower),
      isBound(isBound) {}

void TowerDataVo::setEnergy(double energy) {
    energy_ = energy;
    raise(TowerDataEvent::CHANGED_ENERGY);
}

void TowerDataVo::setHP(double hp) {
    if (died_) return;
    hp_ = std::max(0., hp);
    raise(TowerDataEvent::CHANGED_HEROHP);
    if (hp_ > 0) return;
    died_ = true;
    raise(TowerDataEvent::CHANGED_DIE);
}

void TowerCartoonVo::playStandCartoon() {
    setCartoonName(BattleCartoonUtil::getStandCartoonNameByDirect(cartoonDirect));
}

void TowerCartoonVo::playAttackCartoon(CartoonDirectConst direct, bool isBound) {
    cartoonDirect = direct;
    playStandCartoon();   // so that the attack is another clip even if he is striking already
    setCartoonName(isBound ? battle::TowerCartoonModel::getBoundCartoonNameByDirect(direct)
                           : battle::TowerCartoonModel::getAttackCartoonNameByDirect(direct));
}

// ---- all of them

// Whoever has asked for the fight stands on the points from 9 on.
void TowerModel::creatTowers(BattlePVPDataVO& fight) {
    constexpr int PLACES = 8;
    fight_ = &fight;
    const auto place = [&](const PVPFormationVO& side, int firstPoint) {
        for (const FormationListVO& entry : side.hList) {
            if (!entry.hInfo) continue;
            const battle::MapTargetVo* const point = gameMapModel->getMapBuildPoint(entry.posID + firstPoint);
            try {
                if (!point) throw std::runtime_error("the map has no place " + std::to_string(entry.posID));
                creatTower(entry, *point);
            } catch (const std::exception& reason) {   // the fight goes on without him
                writeTrace("a hero is left out of the replay: " + std::string(reason.what()));
            }
        }
    };
    place(fight.info.pvp1, PLACES);
    place(fight.info.pvp2, 0);
}

void TowerModel::creatTower(const FormationListVO& place, const battle::MapTargetVo& point) {
    const auto tower = make<TowerVo>();
    const Ref<TowerConfigData> row = TowerConfigData::getTowerConfigDataByConfigId(place.hInfo->heroID);
    const auto data = tower->towerDataVo = make<TowerDataVo>();
    data->towerVo = tower;
    data->configData = row;
    data->formationListVO = place;
    data->normalEffect = make<FightEffectDataVo>(row->effectStr, tower, false);
    if (!row->effectStr2.empty()) data->boundEffect = make<FightEffectDataVo>(row->effectStr2, tower, true);
    data->setHP(place.hInfo->hp);

    const auto figure = tower->towerCartoonVo = make<TowerCartoonVo>();
    constexpr int DEFENDS = 2;
    figure->towerVo = tower;
    figure->cartoonDirect = place.type == DEFENDS ? CartoonDirectConst::RIGHT_DOWN : CartoonDirectConst::LEFT_UP;
    battle::TowerCartoonModel::configCartoon(*figure, *row);

    const auto onMap = tower->mapTowerVo = make<MapTowerVo>();
    onMap->towerVo = tower;
    onMap->coordinateXY(point.coordinateX(), point.coordinateY());
    towerList_.push_back(tower);
    here->raise(GameMapEvent::ADDTOWER, *onMap);
}

TowerVo* TowerModel::getTowerByFormation(int type, int posID) const {
    for (const auto& tower : towerList_) {
        const FormationListVO& place = tower->towerDataVo->formationListVO;
        if (place.type == type && place.posID == posID) return tower;
    }
    return nullptr;
}

void TowerModel::startPlayCheck() {
    TimerManager::getInstance()->addPerFrameCallBack(bind(&TowerModel::perFrameHandler));
}

// An attack that cannot be played doesn't keep the player here.
void TowerModel::perFrameHandler() {
    constexpr int LAST_LOOK = 5 * 24;   // frames
    here->raise(GameMapEvent::GAMETIMEADVANCED, frame_);
    ++frame_;
    if (!fight_->roundInfo.isOver(frame_) && frame_ <= fight_->roundInfo.lastFrame()) return;
    TimerManager::getInstance()->removePerFrameCallBack(bind(&TowerModel::perFrameHandler));
    TimerManager::getInstance()->addPerFrameOut(bind(&TowerModel::pvpBattleFinished), LAST_LOOK);
}

void TowerModel::pvpBattleFinished() { here->raise(BattlePVPToModuleEvent::OUTFROMBATTLEPVPFIELD); }

void TowerModel::reset() {
    towerList_.clear();
    fight_ = nullptr;
}

}   // namespace zenka::replay
