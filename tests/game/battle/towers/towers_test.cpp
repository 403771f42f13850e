// Towers from their building to their sale, their buffs, and how they attack.
#include "tests/game/battle/towers/guard.h"

namespace zenka::battle {

namespace {

class Towers : public Guard {
protected:
    Towers() { enter(); }

    static BuffVO& buff(int id, const std::function<void(BuffVO&)>& change) {
        const auto row = make<BuffVO>();
        row->buff_id = id;
        row->dur_time = 2;
        change(*row);
        kept.push_back(row);
        return *row;
    }
    static std::size_t standing() {
        const auto& all = model<MapTowerModel>().mapTowerVoArr();
        return static_cast<std::size_t>(std::ranges::count_if(all, [](const auto& tower) { return tower->towerVo; }));
    }
    static inline std::vector<Ref<BuffVO>> kept;
    void TearDown() override {
        kept.clear();
        Guard::TearDown();
    }
};

}   // namespace

TEST_F(Towers, StandOnPointsOfTheirOwnAndLeaveTheirHeroFreeWhenTheyGo) {
    const Ref<BattleHeroDataVo> first = hero(LEAD), second = hero(HAMMER);
    towers().creatTower(1, LEAD, first, 1);
    towers().creatTower(1, HAMMER, second, 1);   // taken
    EXPECT_EQ(towers().heroOn(1), first);
    EXPECT_FALSE(second->isUsed());

    towers().creatTower(2, HAMMER, second, 1);
    const Ref<MapBuildPointVo> point = model<MapBuildPointModel>().getMapBuildPointVoByConfigId(1);
    towers().moveTower(*point->mapTowerVo->towerVo, 2);
    EXPECT_EQ(towers().heroOn(1), second);
    EXPECT_EQ(towers().heroOn(2), first);

    towers().sellTower(1);
    EXPECT_EQ(towers().heroOn(1), nullptr);
    EXPECT_FALSE(second->isUsed());
    EXPECT_TRUE(first->isUsed());
    EXPECT_EQ(standing(), 1u);
}

TEST_F(Towers, AFormThatTheTablesLackChangesNothing) {
    const Ref<BattleHeroDataVo> free = hero(HAMMER);
    const Ref<MapBuildPointVo> point = model<MapBuildPointModel>().getMapBuildPointVoByConfigId(1);
    EXPECT_THROW(towers().creatTower(*point, 4711, *free), std::exception);
    EXPECT_FALSE(free->isUsed());
    EXPECT_EQ(standing(), 0u);

    TowerVo* const tower = build(1, LEAD);
    EXPECT_THROW(towers().changeTowerType(*tower, 4711), std::exception);
    EXPECT_EQ(point->mapTowerVo, tower->mapTowerVo);
}

TEST_F(Towers, ALevelMayBringAnotherForm) {
    TowerConfigData& row = *TowerConfigData::getTowerConfigDataByConfigId(LEAD);
    row.updateInfo = "2^8";
    const Ref<TowerLvUpConfigData> level = TowerLvUpConfigData::getTowerLvUpInfoByLv(3);
    const Ref<BattleHeroDataVo> lead = hero(LEAD);
    for (const auto& [shown, form] : {std::pair{1, 1001}, {2, 2}, {3, 8}, {4, 1001}}) {   // there is no fourth one
        level->levelDisplay = shown;
        towers().creatTower(1, LEAD, lead, 3);
        const TowerVo& tower = *model<MapBuildPointModel>().getMapBuildPointVoByConfigId(1)->mapTowerVo->towerVo;
        EXPECT_EQ(tower.towerDataVo->configData->configId, form) << shown;
        towers().sellTower(1);
    }
}

TEST_F(Towers, BuffsWorkOnTheHerosOwnStrengthAndLevelsOnTopOfIt) {
    TowerDataVo& tower = *build(1, LEAD, 100)->towerDataVo;
    EXPECT_EQ(tower.attValue(), 100);
    TowerLvUpConfigData& level = *TowerLvUpConfigData::getTowerLvUpInfoByLv(2);
    level.attackPer = 1, level.attackAdd = 20;
    tower.setTowerLv(2);
    EXPECT_EQ(tower.attValue(), 220);
    tower.addState(buff(901, [](BuffVO& row) { row.attack = "50%", row.addspeed = "-30%", row.addattack = 2; }));
    EXPECT_EQ(tower.attValue(), 270);
    EXPECT_EQ(tower.getAttSpeed(), 70);
    EXPECT_EQ(tower.getAddAttack(), 2);
    tower.addState(buff(902, [](BuffVO& row) { row.addspeed = "-70%"; }));
    EXPECT_TRUE(tower.getIsNoMove());
}

TEST_F(Towers, BuffsEndInTimeOrUnderManyQuickTaps) {
    TowerDataVo& tower = *build(1, LEAD)->towerDataVo;
    BuffVO& stun = buff(901, [](BuffVO& row) { row.nomove = true, row.clickcount = 3; });
    tower.addState(stun);
    frames(40);
    tower.addState(stun);   // begins anew
    frames(60);
    EXPECT_TRUE(tower.getIsNoMove());
    frames();
    EXPECT_FALSE(tower.getIsNoMove());

    tower.addState(stun);
    for (const double second : {10., 10.5, 11., 12., 12.5, 13.}) tower.clicked(second);   // too slow once
    EXPECT_TRUE(tower.getIsNoMove());
    tower.clicked(13.5);
    EXPECT_FALSE(tower.getIsNoMove());
}

TEST_F(Towers, FingersFreeWhoIsHeldInAFight) {
    TowerVo& tower = *build(1, LEAD);
    frames(20);   // it has appeared
    model<UserDataModel>().announceWave();
    tower.towerDataVo->addState(buff(901, [](BuffVO& row) { row.nomove = true, row.clickcount = 3; }));
    const Point foot = tower.mapTowerVo->myPointOnStage();
    for (int i = 0; i < 4; ++i) {
        EXPECT_TRUE(tower.towerDataVo->getIsNoMove()) << i;
        tap({foot.x, foot.y - 20});
        frames(3);
    }
    EXPECT_FALSE(tower.towerDataVo->getIsNoMove());
}

TEST_F(Towers, AttackEveryHundredFramesAndChargedWhenTheyAreFull) {
    TowerVo& tower = *build(1, LEAD);
    target(tower);
    frames(20);   // it has appeared
    std::vector<double> energy;
    std::vector<int> rests;
    int resting = 0;
    for (int frame = 0; frame < 800; ++frame) {
        const std::string before = tower.towerCartoonVo->cartoonName();
        frames();
        const bool stands = before.starts_with("stand");
        if (stands && !tower.towerCartoonVo->cartoonName().starts_with("stand")) {
            energy.push_back(tower.towerDataVo->energy());
            rests.push_back(std::exchange(resting, 0) + 1);
        } else if (stands) {
            ++resting;
        }
    }
    ASSERT_GE(energy.size(), 6u);
    energy.resize(6);
    EXPECT_EQ(energy, (std::vector<double>{25, 50, 75, 100, 0, 25}));
    for (std::size_t i = 1; i < 6; ++i) EXPECT_EQ(rests[i], 101) << i;
}

TEST_F(Towers, TurnToTheirTargetAndHitWhoHasComeFarthest) {
    TowerVo& tower = *build(1, LEAD);
    MonsterVo* const late = target(tower, 60, -40);
    MonsterVo* const far = target(tower, -50, -30);
    far->mapMonsterVo->pathList.back() = {150, 200};   // its way is short
    MonsterVo* const away = target(tower, 171, 0);
    frames(300);
    EXPECT_EQ(tower.towerCartoonVo->cartoonDirect(), CartoonDirectConst::RIGHT_DOWN) << "turned to the player again";
    EXPECT_LT(far->monsterDataVo->hp(), far->monsterDataVo->hpMax());
    EXPECT_EQ(late->monsterDataVo->hp(), late->monsterDataVo->hpMax());
    EXPECT_EQ(away->monsterDataVo->hp(), away->monsterDataVo->hpMax());
}

TEST_F(Towers, EachKindOfBulletReachesItsTarget) {
    for (const int who : {LEAD, HAMMER, UMBRELLA, KITE}) {
        TowerVo& tower = *build(1, who);
        MonsterVo* const monster = target(tower, 100, 30);
        MonsterVo* const beside = target(tower, 80, 20);   // it has farther to go
        for (int frame = 0; frame < 400 && monster->monsterDataVo->hp() == monster->monsterDataVo->hpMax(); ++frame)
            frames();
        EXPECT_LT(monster->monsterDataVo->hp(), monster->monsterDataVo->hpMax()) << who;
        EXPECT_EQ(beside->monsterDataVo->hp() < beside->monsterDataVo->hpMax(), who == HAMMER) << who;
        monster->dispose(), beside->dispose();
        towers().removeTower(tower);
        frames(60);
        EXPECT_TRUE(std::ranges::all_of(model<MapBulletModel>().mapBulletVoVector(),
                                        [](const auto& bullet) { return bullet->disposed(); }));
    }
}

TEST_F(Towers, AShotOutlivesItsTowerButHarmsNobody) {
    TowerVo& tower = *build(1, UMBRELLA);
    MonsterVo* const monster = target(tower, 150);
    while (model<MapBulletModel>().mapBulletVoVector().empty()) frames();
    towers().removeTower(tower);
    frames(60);
    EXPECT_EQ(monster->monsterDataVo->hp(), monster->monsterDataVo->hpMax());
}

}   // namespace zenka::battle
