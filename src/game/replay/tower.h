// A hero in a replayed fight. Three records say where he stands, what he fights with and how he looks; a fourth one ties
// them together. It stays to the end, so that late results still find a hero who has fallen.
#pragma once

#include "game/battle/core/towertables.h"
#include "game/battle/frame/basecartoon.h"
#include "game/battle/frame/battlecartoonutil.h"
#include "game/battle/map/maptarget.h"
#include "game/replay/recordedfight.h"

namespace zenka::replay {

using battle::CartoonDirectConst;
using battle::TowerConfigData;
using battle::TowerEffectConfigData;
using battle::Vector2D;

class GameMapModel;
class TowerVo;

struct TowerDataEvent : battle::BaseEvent {
    static constexpr EventName<> CHANGED_ENERGY{"changed_Energy"};   // on his data
    static constexpr EventName<> CHANGED_HEROHP{"changed_heroHP"};
    static constexpr EventName<> CHANGED_DIE{"changed_Die"};
};

class MapTowerVo : public battle::MapTargetVo {
public:
    MapTowerVo() {
        clickRange = 40;
        clickExcursionPoint = {0, -30};
    }
    TowerVo* towerVo = nullptr;
};

// One of his two attacks.
class FightEffectDataVo : public battle::BaseVo {
public:
    FightEffectDataVo(const std::string& effectId, TowerVo* tower, bool isBound);

    const Ref<TowerEffectConfigData> configData;
    TowerVo* const towerVo;
    const bool isBound;   // the one with full energy
};

class TowerDataVo : public battle::BaseVo {
public:
    TowerVo* towerVo = nullptr;
    Ref<TowerConfigData> configData;
    FormationListVO formationListVO;   // who he is in the record
    Ref<FightEffectDataVo> normalEffect;
    Ref<FightEffectDataVo> boundEffect;   // none if he has none

    double energy() const { return energy_; }
    void setEnergy(double energy);
    double HP() const { return hp_; }
    void setHP(double hp);   // of a dead hero it stays as it is
    bool isDied() const { return died_; }

private:
    double energy_ = 0, hp_ = 0;
    bool died_ = false;
};

class TowerCartoonVo : public battle::BaseCartoonVo {
public:
    TowerVo* towerVo = nullptr;
    CartoonDirectConst cartoonDirect = CartoonDirectConst::RIGHT_DOWN;   // he goes on looking where he has struck

    bool isMirror() const { return battle::BattleCartoonUtil::isMirrored(cartoonDirect); }
    void playStandCartoon();
    void playAttackCartoon(CartoonDirectConst direct, bool isBound);   // from its first frame
};

class TowerVo : public battle::BaseVo {
public:
    Ref<MapTowerVo> mapTowerVo;
    Ref<TowerDataVo> towerDataVo;
    Ref<TowerCartoonVo> towerCartoonVo;
};

// Places the heroes, counts the frames of the fight, and ends it.
class TowerModel : public battle::BaseModel {
public:
    void creatTowers(BattlePVPDataVO& fight);
    TowerVo* getTowerByFormation(int type, int posID) const;   // none if nobody stood there
    void startPlayCheck();                                     // the first frame comes with the next step

private:
    void creatTower(const FormationListVO& place, const battle::MapTargetVo& point);
    void perFrameHandler();
    void pvpBattleFinished();
    void reset() override;

    std::vector<Ref<TowerVo>> towerList_;
    Ref<BattlePVPDataVO> fight_;
    int frame_ = 0;

    Inject<GameMapModel> gameMapModel;
};

}   // namespace zenka::replay
