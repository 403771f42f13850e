// A hero on a build point. A tower is never changed: for another hero, form, place or level it is built anew.
#pragma once

#include "game/battle/core/field.h"
#include "game/battle/frame/basecartoon.h"
#include "game/battle/frame/battlecartoonutil.h"
#include "game/battle/map/maptower.h"
#include "game/battle/towers/towerdata.h"

namespace zenka::battle {

// How it looks now.
class TowerCartoonVo : public BaseCartoonVo {
public:
    TowerVo* towerVo = nullptr;   // none once it is gone

    CartoonDirectConst cartoonDirect() const { return direct_; }
    bool isMirror() const { return BattleCartoonUtil::isMirrored(direct_); }

    bool turnsBack = true;   // who has turned his back looks at the player again after a while; not in a replay
    void play(CartoonDirectConst direct, const std::string& clip);

private:
    void standReset();

    CartoonDirectConst direct_ = CartoonDirectConst::RIGHT_DOWN;
    int resetId_ = 0;
};

class TowerVo : public BaseVo {
public:
    Ref<MapTowerVo> mapTowerVo;
    Ref<TowerDataVo> towerDataVo;
    Ref<TowerCartoonVo> towerCartoonVo;

    void endParts() const;   // they go with it; bullets that still fly keep its data
};

// With its parts, attacks and clips, but without a place. The tables' errors come before anything has changed.
Ref<TowerVo> newTower(int configId, BattleHeroDataVo& hero, int level);

class TowerCartoonModel : public BaseModel {
public:
    static void configCartoon(BaseCartoonVo& tower,
                              const TowerConfigData& row);   // its clips; a replay's hero has them, too

    static std::string getAttackCartoonNameByDirect(CartoonDirectConst direct);
    static std::string getBoundCartoonNameByDirect(CartoonDirectConst direct);
    void playStandCartoon(TowerCartoonVo& tower, CartoonDirectConst direct);
    void playAttackCartoon(TowerCartoonVo& tower, CartoonDirectConst direct);
    void playAttackBoundCartoon(TowerCartoonVo& tower, CartoonDirectConst direct);

    static void changeHeroSpeed(CartoonTarget& figure, const TowerDataVo& tower);   // the faster, the faster he strikes
};

class TowerModel : public BaseModel, public ITowers {
public:
    // These raise the tables' errors before anything has changed.
    TowerVo* creatTower(MapBuildPointVo& point, int configId, BattleHeroDataVo& hero,
                        int level = 1);   // on a free point
    void towerLevalUp(TowerVo& tower);    // into the form of its level; it stays if there is none
    void changeHero(TowerVo& tower, int userHeroId);
    void changeTowerType(TowerVo& tower, int configId);
    void moveTower(TowerVo& tower, int point);   // changes places with one that stands there
    void removeTower(TowerVo& tower) { tower.dispose(); }
    static bool checkUpLv(const TowerVo& tower) { return tower.towerDataVo->upLvTime() == 0; }

    std::vector<int> buildPoints() const override;
    bool hasBuildPoint(int point) const override;
    void openBuildPoint(int point) override;
    BattleHeroDataVo* heroOn(int point) const override;
    void creatTower(int point, int towerConfigId, BattleHeroDataVo* hero, int level) override;
    void sellTower(int point) override;
    void setLeftTime(int point, int leftTime) override;
    void removeAllState() override;

private:
    struct Plan {   // what a tower is built of
        int configId;
        Ref<BattleHeroDataVo> hero;
        int level;
    };
    static Plan planOf(const TowerVo& tower);
    void build(MapBuildPointVo& point, const Plan& plan) { creatTower(point, plan.configId, *plan.hero, plan.level); }
    void rebuild(TowerVo& tower, const Plan& plan);
    static int formOf(int configId, int level);

    void registerVo(BaseVo& vo) override;
    void onRelease(const Event& event);
    void onState(const BuffVO& buff, const Event& event);
    TowerVo* on(int point) const;

    Inject<MapRoadPointModel> mapRoadPointModel;
    Inject<MapBuildPointModel> mapBuildPointModel;
    Inject<MapTowerModel> mapTowerModel;
    Inject<TowerDataModel> towerDataModel;
    Inject<TowerCartoonModel> towerCartoonModel;
    Inject<BattleHeroDataModel> battleHeroDataModel;
};

}   // namespace zenka::battle
