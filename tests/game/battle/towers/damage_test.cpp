// What a hit takes from a monster.
#include "game/battle/map/effects.h"
#include "tests/game/battle/towers/guard.h"
#include "tests/support/written.h"

namespace zenka::battle {

namespace {

class Damage : public Guard {
protected:
    Damage() {
        enter();
        tower = build(1, LEAD);
        monster = target(*tower);
    }
    // One in twenty attacks misses, whatever happens.
    int hit(bool bound = false) {
        TowerDataVo& data = *tower->towerDataVo;
        const int before = monster->monsterDataVo->hp();
        for (int i = 0; i < 20 && monster->monsterDataVo->hp() == before; ++i)
            model<EffectOnMonsterService>().effectOnMonster(*(bound ? data.boundEffect : data.normalEffect),
                                                            *monster->monsterDataVo);
        return before - monster->monsterDataVo->hp();
    }
    // The same tower with other values of its hero.
    void rebuild(const std::function<void(BattleHeroDataVo&)>& change) {
        const Ref<BattleHeroDataVo> one = hero(LEAD);
        change(*one);
        towers().removeTower(*tower);
        tower = towers().creatTower(*model<MapBuildPointModel>().getMapBuildPointVoByConfigId(1), LEAD, *one);
    }

    TowerVo* tower = nullptr;
    MonsterVo* monster = nullptr;
};

}   // namespace

TEST_F(Damage, IsAttackLessArmour) {
    const struct {
        int attack, type, physical, magic, breaks;
        bool bound;
        int expected;
    } cases[] = {{200, 1, 150, 999, 20, false, 70},
                 {200, 1, 150, 999, 20, true, 105},
                 {100, 1, 10, 0, 30, false, 120},
                 {100, 2, 999, 40, 0, false, 60},
                 {100, 3, 999, 999, 0, false, 100}};
    for (const auto& one : cases) {
        rebuild([&](BattleHeroDataVo& hero) {
            hero.attValue = one.attack, hero.damType = one.type, hero.atr_breakArmor = one.breaks;
        });
        monster->monsterDataVo->def_phy = one.physical;
        monster->monsterDataVo->def_mag = one.magic;
        EXPECT_EQ(hit(one.bound), one.expected) << one.attack << " " << one.type;
    }
}

TEST_F(Damage, ACriticalHitCountsItsPowerAndIsNeverNothing) {
    rebuild([](BattleHeroDataVo& hero) { hero.atr_critical = 1e12, hero.atr_powerDam = 10; });
    EXPECT_EQ(hit(), 165);
    monster->monsterDataVo->atr_parry = 50;
    EXPECT_EQ(hit(), 90);
    rebuild([](BattleHeroDataVo& hero) { hero.atr_critical = 1e12, hero.attValue = 0; });
    EXPECT_EQ(hit(), 1);
}

TEST_F(Damage, WhoDodgesWellIsMissedMoreOften) {
    const auto misses = [&](double dodge) {
        monster->monsterDataVo->atr_dodge = dodge;
        model<Chance>().seed(1);
        int missed = 0;
        for (int i = 0; i < 2000; ++i) {
            const int before = monster->monsterDataVo->hp();
            model<EffectOnMonsterService>().effectOnMonster(*tower->towerDataVo->normalEffect, *monster->monsterDataVo);
            missed += monster->monsterDataVo->hp() == before;
        }
        return missed / 2000.;
    };
    rebuild([](BattleHeroDataVo& hero) { hero.atr_hit = 100, hero.attValue = 1; });
    EXPECT_NEAR(misses(0), 0.05, 0.02);
    EXPECT_NEAR(misses(350), 0.46, 0.04);
}

TEST_F(Damage, LeavesItsBuffsOnTheMonsterOrOnTheTower) {
    constexpr int SLOWS = 11, SPEEDS_UP = 28;   // the second is for towers
    TowerEffectConfigData& row = *tower->towerDataVo->normalEffect->configData;
    row.specialEffect1 = SLOWS, row.se1Pro = 100;
    row.specialEffect2 = SPEEDS_UP, row.se2Pro = 100;
    hit();
    EXPECT_TRUE(monster->monsterDataVo->stateMap().contains(SLOWS));
    EXPECT_FALSE(monster->monsterDataVo->stateMap().contains(SPEEDS_UP));
    EXPECT_EQ(tower->towerDataVo->getAttSpeed(), 150);
    monster->dispose();
    frames(300);
    EXPECT_EQ(tower->towerDataVo->getAttSpeed(), 100);

    // Monsters cast on towers, too.
    tower->mapTowerVo->raise(MapTowerVo::GET_STATE, *StaticInfoManager::getInstance()->getBuffVOByID(1));
    EXPECT_TRUE(tower->towerDataVo->getIsNoMove());
}

TEST_F(Damage, AHitThatGivesABuffAgainKeepsItsTicks) {
    const auto poison = make<BuffVO>();
    poison->buff_id = 99, poison->dur_time = 3, poison->gaptime = 1, poison->addhp = "-500";
    StaticInfoManager::getInstance()->buffConfigArr.push_back(poison);
    TowerEffectConfigData& row = *tower->towerDataVo->normalEffect->configData;
    row.specialEffect1 = 99, row.se1Pro = 100;
    hit();
    const int before = monster->monsterDataVo->hp();
    for (int second = 0; second < 5; ++second) frames(20), hit();
    EXPECT_EQ(monster->monsterDataVo->stateMap().size(), 1u);
    EXPECT_GE(before - monster->monsterDataVo->hp(), 3 * 500);
    StaticInfoManager::getInstance()->buffConfigArr.pop_back();
}

TEST_F(Damage, InAnEndlessBattleBoughtStrengthCounts) {
    const auto bought = make<EndlessBuffVO>();
    bought->type = EndlessBuffType::BUFFTYPE_ATTACK;
    bought->ratio = 0.2;
    model<UserDataModel>().endlessBuffVOList = {bought};
    EXPECT_EQ(hit(), 100);
    session().isEndless = true;
    EXPECT_EQ(hit(), 120);
}

TEST_F(Damage, ABigSkillIsAsStrongAsItsHeroWhoMustStandThere) {
    const auto lead = make<HeroVo>();
    lead->setHeroId(LEAD);
    session().sendInHeroArr = {lead};
    const auto skill = make<UserSkillVO>();
    skill->skill_id = 27, skill->skill_level = 1;
    skill->heroSkillInfo = StaticInfoManager::getInstance()->getHeroSkillInfoBySkillID(27);
    const auto strike = make<BigEffectVO>();
    strike->configVO = skill;
    const double score =
        (5. * lead->gongji() + 3. * (lead->mingzhong() + lead->baoji() + lead->pojia() + lead->bisha()) +
         2. * (lead->renxing() + lead->gedang() + lead->shanbi() + lead->wufang()) + lead->shengming()) /
        5;
    const auto strikeOnce = [&] {
        const int before = monster->monsterDataVo->hp();
        model<EffectOnMonsterService>().effectOnMonsterBigEffect(*strike, *monster->monsterDataVo);
        return before - monster->monsterDataVo->hp();
    };
    const double expected =
        score / 10 * skill->getCurrentSkillLevelInfo()->attackParm1 * skill->getCurrentSkillLevelInfo()->beishu;
    ASSERT_GT(expected, 1);
    EXPECT_NEAR(strikeOnce(), expected, 1);

    // In the endless mode all towers strike together.
    written(skill->getCurrentSkillLevelInfo()).attackParm2 = 3;
    build(2, HAMMER);   // not one of the player's own
    session().isEndless = true;
    EXPECT_NEAR(strikeOnce(), score / 10 * 3, 1);
    session().isEndless = false;

    towers().removeTower(*tower);
    EXPECT_EQ(strikeOnce(), 0);
    constexpr int LATER_FORM = 3001;
    build(1, LATER_FORM);
    lead->setHeroId(LATER_FORM);
    EXPECT_GT(strikeOnce(), 0);
}

}   // namespace zenka::battle
