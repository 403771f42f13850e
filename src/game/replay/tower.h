// The heroes of a replayed fight. They are towers of the battle, which look where they have struck last, and can fall. Who
// has fallen stays in the list, so that late results still find him.
#pragma once

#include "game/battle/towers/tower.h"
#include "game/replay/recordedfight.h"

namespace zenka::replay {

using battle::BattleHeroDataEvent;
using battle::BattleHeroDataVo;
using battle::CartoonDirectConst;
using battle::FightEffectDataVo;
using battle::MapTowerVo;
using battle::TowerConfigData;
using battle::TowerDataEvent;
using battle::TowerDataVo;
using battle::TowerEffectConfigData;
using battle::TowerVo;
using battle::Vector2D;

class GameMapModel;

// Places the heroes, counts the frames of the fight, and ends it.
class TowerModel : public battle::BaseModel {
public:
    void creatTowers(BattlePVPDataVO& fight);
    TowerVo* getTowerByFormation(int type, int posID) const;              // none if nobody stood there
    RoundInfoItem* getRoundItem(int frame, const TowerVo& tower) const;   // what he does now; none if it is nothing
    void startPlayCheck();                                                // the first frame comes with the next step

private:
    struct Standing {
        int type, posID;   // who he is in the record
        Ref<TowerVo> tower;
    };
    void creatTower(const FormationListVO& place, const battle::MapTargetVo& point);
    void perFrameHandler();
    void pvpBattleFinished();
    void reset() override;

    std::vector<Standing> towerList_;
    Ref<BattlePVPDataVO> fight_;
    int frame_ = 0;

    Inject<GameMapModel> gameMapModel;
    Inject<battle::TowerCartoonModel> towerCartoonModel;
};

}   // namespace zenka::replay
