// What a tower fights with: its hero's strength, its level, the buffs on it, its energy, and its two attacks.
#pragma once

#include "game/battle/core/battleherodata.h"
#include "game/battle/core/towertables.h"
#include "game/tables/skills.h"

namespace zenka::battle {

class HeroStateDataVo;
class TowerDataVo;
class TowerVo;

struct TowerDataEvent : BaseEvent {
    // On the tower's data
    static constexpr EventName<> CHANGED_UPLVTIME{"changed_upLvTime"};
    static constexpr EventName<> CHANGED_ENERGY{"changed_Energy"};   // also when it was set to what it is
    static constexpr EventName<HeroStateDataVo&> ADD_STATE{"add_state"};
    static constexpr EventName<HeroStateDataVo&> REMOVE_STATE{"remove_state"};
    // There, and here when the tower has reached the level and is to be rebuilt for it
    static constexpr EventName<TowerDataVo&> CHANGED_TOWERLV{"changed_towerLv"};
};

// A buff on a tower. Its time counts 30 frames for a second of the table.
class HeroStateDataVo : public BaseVo {
public:
    static constexpr double FPS = 30;
    HeroStateDataVo(const BuffVO* buff, TowerDataVo* tower)
        : buffVO(buff), towerDataVo(tower), durTime(buff->dur_time * FPS) {}

    const Ref<const BuffVO> buffVO;
    TowerDataVo* const towerDataVo;   // whom it is on; it ends with it
    double durTime;
    int countFrame = 0;

    bool isHasCartoon() const;
    bool isCountFrameOver() const { return countFrame > durTime; }
    bool clicked(double now);   // whether this tap, at so many seconds, was the last one that it takes

private:
    int clickedCounts_ = 0;
    double lastClick_ = -std::numeric_limits<double>::infinity();
};

// One of a tower's attacks, with what it takes from the hero.
class FightEffectDataVo : public BaseVo {
public:
    FightEffectDataVo(TowerEffectConfigData* row, TowerDataVo* tower, bool isBound);

    const Ref<TowerEffectConfigData> configData;
    const Ref<TowerDataVo> towerDataVo;   // disposed once the tower is gone: bullets still fly
    const bool isBound;                   // the one with full energy
    const double effectRange;             // pixels around the hit; 0: only the target
    const double checkRange;              // in which the tower looks for targets
    const int damType;                    // see Consts
    const double atr_hit, atr_critical, atr_powerDam;
};

class TowerDataVo : public BaseVo {
public:
    TowerVo* towerVo = nullptr;   // none once it is gone
    Ref<BattleHeroDataVo> battleHeroDataVo;
    Ref<TowerConfigData> configData;

    int towerLv() const { return towerLv_; }
    void setTowerLv(int level);
    int upLvTime() const { return upLvTime_; }   // until it is upgraded
    void setUpLvTime(int time);
    double energy() const { return energy_; }
    void setEnergy(double energy);
    int spaceCount = 0;   // frames since its last attack

    Ref<FightEffectDataVo> normalEffect;
    Ref<FightEffectDataVo> boundEffect;   // with full energy; none if it has none

    int attValue() const;
    double atr_breakArmor() const;
    double getAttSpeed() const;
    bool getIsNoMove() const;
    int getAddAttack() const;   // so many more monsters at once

    const std::map<int, Ref<HeroStateDataVo>>& stateMap() const { return states_; }   // by the buff's id
    void addState(const BuffVO& buff);   // one that is there already runs its full time again
    void removeState(HeroStateDataVo& buff);
    void removeAllState();
    void updateState();   // one frame; at most one buff ends in it
    void clicked(double now);

private:
    double sumOf(std::string BuffVO::*amount, double base) const;

    int towerLv_ = 0, upLvTime_ = 0;
    double energy_ = 0;
    Ref<TowerLvUpConfigData> level_;   // none if the table has no such level
    std::map<int, Ref<HeroStateDataVo>> states_;
};

class TowerDataModel : public BaseModel {
public:
    using Towers = std::vector<Ref<TowerDataVo>>;
    const Towers& towerDataVoVector() const { return towers_; }   // the oldest first

    void removeAllState();   // a wave is over

private:
    void init() override;
    void registerVo(BaseVo& vo) override;
    void perFrameHandler();
    void reset() override { towers_.clear(); }

    Towers towers_;
};

}   // namespace zenka::battle
