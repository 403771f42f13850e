#include "game/replay/tower.h"

#include "game/battle/frame/timermanager.h"
#include "game/common/battletomoduleevent.h"
#include "game/replay/events.h"
#include "game/replay/gamemap.h"
#include "runtime/base/errors.h"

namespace zenka::replay {

using battle::TimerManager;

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
    constexpr int LEVEL = 20, SPEED = 24, DEFENDS = 2;
    const auto hero = make<BattleHeroDataVo>();
    hero->configId = place.hInfo->heroID;
    hero->heroName = place.hInfo->heroName;
    hero->level = place.hInfo->level;
    hero->quality = place.hInfo->heroType;
    hero->normalSpeed = SPEED;
    hero->setAttSpeed(SPEED);
    hero->setHP(place.hInfo->hp);

    const Ref<TowerVo> tower = battle::newTower(hero->configId, *hero, LEVEL);
    tower->towerCartoonVo->turnsBack = false;
    towerCartoonModel->playStandCartoon(*tower->towerCartoonVo, place.type == DEFENDS ? CartoonDirectConst::RIGHT_DOWN
                                                                                      : CartoonDirectConst::LEFT_UP);
    tower->mapTowerVo->coordinateXY(point.coordinateX(), point.coordinateY());
    towerList_.push_back({place.type, place.posID, tower});
    here->raise(GameMapEvent::ADDTOWER, *tower->mapTowerVo);
}

TowerVo* TowerModel::getTowerByFormation(int type, int posID) const {
    for (const Standing& each : towerList_)
        if (each.type == type && each.posID == posID) return each.tower;
    return nullptr;
}

RoundInfoItem* TowerModel::getRoundItem(int frame, const TowerVo& tower) const {
    const auto own = std::ranges::find(towerList_, &tower, [](const Standing& each) { return each.tower.get(); });
    return fight_->roundInfo.getRoundItem(frame, own->posID, own->type);
}

void TowerModel::startPlayCheck() {
    TimerManager::getInstance()->addPerFrameCallBack(bind(&TowerModel::perFrameHandler));
}

// An attack that cannot be played doesn't keep the player here.
void TowerModel::perFrameHandler() {
    constexpr int LAST_LOOK = 5 * 24, LONGEST = 120 * 24;   // frames; no fight lasts so long
    here->raise(GameMapEvent::GAMETIMEADVANCED, frame_);
    ++frame_;
    if (!fight_->roundInfo.isOver(frame_) && frame_ <= std::min(fight_->roundInfo.lastFrame(), LONGEST)) return;
    TimerManager::getInstance()->removePerFrameCallBack(bind(&TowerModel::perFrameHandler));
    TimerManager::getInstance()->addPerFrameOut(bind(&TowerModel::pvpBattleFinished), LAST_LOOK);
}

void TowerModel::pvpBattleFinished() { here->raise(BattlePVPToModuleEvent::OUTFROMBATTLEPVPFIELD); }

void TowerModel::reset() {
    for (const Standing& each : towerList_) each.tower->endParts();
    towerList_.clear();
    fight_ = nullptr;
}

}   // namespace zenka::replay
