// What a battle knows: the session's record, vectors, and its tables.
#include "game/battle/core/battleherodata.h"
#include "game/battle/core/selecttowerdata.h"
#include "game/battle/core/towertables.h"
#include "game/battle/core/userdatavo.h"
#include "game/battle/core/waveunitconfigdata.h"
#include "game/battle/frame/vector2d.h"
#include "runtime/files/file.h"
#include "runtime/files/table.h"
#include "tests/game/battle/core/battlefield.h"
#include "tests/support/tables.h"

namespace zenka::battle {

namespace {

class Session : public Battlefield {
protected:
    void TearDown() override {
        session = nullptr, ear = nullptr;
        Battlefield::TearDown();
    }
    Ref<UserDataVo> session = make<UserDataVo>();
    Ref<Ear> ear = make<Ear>();
};

struct TowerRows {   // they stay, so they come before the scene
    TowerRows() { TowerConfigData::importCSVString(Table("test", "configId,name\r3,a\r7,b\r11,c")); }
};
class HeroBar : TowerRows, public Battlefield {};

template <class Row> Ref<Row> rowOf(const std::string& columns, const std::string& cells) {
    return readTable<Row>(Table("test", columns + "\r" + cells)).at(0);
}

std::string text(Point point) { return numberText(point.x) + " " + numberText(point.y); }

}   // namespace

TEST_F(Session, AnEndlessBattleCountsItsWavesOn) {
    ear->hear(session, UserDataEvent::CHANGED_WAVEID, "wave");
    session->lastWaveId = 10;
    const struct {
        int written, read, turn;
        bool told;
    } steps[] = {{10, 10, 0, true}, {11, 11, 1, true}, {20, 20, 2, true},
                 {21, 21, 2, true}, {5, 25, 2, true},  {15, 15, 1, false}};
    for (const auto& [written, read, turn, told] : steps) {
        session->setWaveId(written);
        EXPECT_EQ(session->waveId(), read);
        EXPECT_EQ(session->turn(), turn);
        EXPECT_EQ(std::exchange(ear->heard, {}), told ? "wave" : "") << written;
    }
    session->lastWaveId = 0;   // a map without waves
    session->setWaveId(3);
    EXPECT_EQ(session->waveId(), 0);
}

TEST_F(Session, TheFirstHitPointsAreNewsWhateverTheyAre) {
    ear->hear(session, UserDataEvent::CHANGED_HP, "hp");
    session->setHp(0);
    EXPECT_EQ(ear->heard, "hp");
    session->setHp(0);
    EXPECT_EQ(ear->heard, "hp");
}

TEST_F(Session, TheFightValueCountsAllMonsters) {
    const auto monster = make<MonsterInfoVo>();
    monster->toughness = 1, monster->parry = 2, monster->dodge = 3, monster->defense = 4, monster->m_defense = 5;
    monster->life = 6, monster->move_speed = 2;
    session->monsterAry = {monster, monster};
    EXPECT_EQ(session->fightValue(), 860);
}

TEST(BattleTables, PointsStandInTheirCells) {
    const auto bullet = [](const char* cell) {
        return text(rowOf<TowerConfigData>("bulletBeginPointLeftUp", cell)->bulletBeginLeftUpOffsetPoint());
    };
    EXPECT_EQ(bullet("12^-30"), "12 -30");
    EXPECT_EQ(bullet("5"), "0 0");
    EXPECT_EQ(text(rowOf<TowerConfigData>("standCartoonOffset", "\"4,-8\"")->standCartoonOffsetPoint()), "4 -8");
    EXPECT_EQ(text(rowOf<TowerEffectConfigData>("effectCartoonOffsetPoint", "\"10.7,20\"")->bulletOffsetPoint()),
              "10 20");
    EXPECT_EQ(text(rowOf<TowerEffectConfigData>("effectCartoonOffsetPoint", "null")->bulletOffsetPoint()), "0 0");

    EXPECT_EQ(rowOf<TowerConfigData>("name", "a")->height, 70);
    EXPECT_EQ(rowOf<TowerConfigData>("name,towerHeight", "a,0")->height, 90);
    EXPECT_EQ(rowOf<TowerConfigData>("name,towerHeight", "a,85")->height, 85);
}

TEST(BattleTables, EveryHeroHasATowerWithItsAttackAndItsForms) {
    class : public FullTables {
    public:
        StaticInfoManager& all() { return *store; }
    } tables;
    importBattleTables();
    ASSERT_FALSE(tables.all().heroInfoDic.empty());
    for (const auto& [id, hero] : tables.all().heroInfoDic) {
        const auto* tower = TowerConfigData::getTowerConfigDataByConfigId(id);
        EXPECT_TRUE(TowerEffectConfigData::getTowerEffectConfigDataByConfigId(tower->effectStr));
        for (const std::string& form : tower->updateInfoArr())
            EXPECT_EQ(TowerConfigData::getTowerConfigDataByConfigId(form)->linkName, tower->linkName);
    }
    EXPECT_TRUE(TowerLvUpConfigData::getTowerLvUpInfoByLv(2));
    EXPECT_FALSE(TowerLvUpConfigData::getTowerLvUpInfoByLv(100000));
}

TEST(Waves, AMapsFileTellsWhoComes) {
    WaveUnitConfigData::importCSVString(7,
                                        "waveId,mapID,monsterNum,monsterIdStr,WaveId\r\n01,7,1,101^102^101,5\r\n,,\r\n"
                                        "1,7,2,102^103,5\r\n10,7,0,,5\r\n2,7,1,9,5");
    EXPECT_EQ(WaveUnitConfigData::getLastWaveID(7), 10);
    EXPECT_EQ(WaveUnitConfigData::getWaveUnitVectorByLevelIdAndWaveId(7, 1).size(), 2);
    EXPECT_EQ(WaveUnitConfigData::getMonsterIDListByLevelIdAndWaveId(7, 1), (std::vector{101, 102, 103}));
    EXPECT_EQ(WaveUnitConfigData::getAllMonsterIDListByLevelIdAndWaveId(7), (std::vector{101, 102, 103, 9}));
    EXPECT_THROW(WaveUnitConfigData::getWaveUnitVectorByLevelIdAndWaveId(7, 3), std::runtime_error);

    WaveUnitConfigData::importCSVString(8, "waveId\r1");
    EXPECT_EQ(WaveUnitConfigData::getLastWaveID(7), -1);
    EXPECT_THROW(WaveUnitConfigData::getWaveUnitVectorByLevelIdAndWaveId(7, 1), std::runtime_error);
    WaveUnitConfigData::waveUnitConfigDataMap() = {};
}

TEST_F(Session, ExtraSpeedCountsLessAndLess) {
    const struct {
        int base, total, speed;
    } cases[] = {{100, 100, 100}, {100, 400, 117}, {24, 124, 25}, {24, 1024, 34},
                 {100, 0, 92},    {24, 0, 23},     {2000, 0, 0}};
    for (const auto& [base, total, speed] : cases) {
        const auto hero = make<BattleHeroDataVo>();
        hero->setAttSpeed(base);
        hero->setGongjisudu(total);
        EXPECT_EQ(hero->attSpeed(), speed) << base << " and " << total;
    }
}

TEST_F(HeroBar, AHeroChoosesBetweenItsTowersRoundAndRound) {
    auto& towers = join<SelectTowerDataModel>();
    const auto hero = make<BattleHeroDataVo>();
    hero->enabledTowerIdVector = {3, 7, 11};
    const auto entry = towers.creatSelectTowerVo(hero);
    std::string names = entry->towerName;
    for (int i = 0; i < 3; ++i) towers.changeTowerConfigId(*entry), names += entry->towerName;
    EXPECT_EQ(names, "abca");
}

TEST(Vectors, ZeroVectorsDifferByKind) {
    Vector2D step;
    step.setLength(5);
    EXPECT_TRUE(step.equals({5, 0}));
    step.setLength(-2);
    EXPECT_NEAR(step.x, -2, 1e-9);
    EXPECT_TRUE(Vector2D().normalize().equals({1, 0}));
    EXPECT_TRUE(GU_Vector2D().normalize().equals({0, 0}));
    EXPECT_EQ(Vector2D::angleBetween({}, {1, 0}), 0);
    EXPECT_NEAR(GU_Vector2D::angelBetween({}, {1, 0}), std::acos(0), 1e-12);
    EXPECT_NEAR(GU_Vector2D::creatByLenAndDegree(2, 90).y, 2, 1e-12);
    EXPECT_NEAR(Vector2D(3, 4).truncate(2.5).length(), 2.5, 1e-12);
    EXPECT_EQ(Vector2D(1, 0).sign({0, -1}), -1);
    EXPECT_EQ(Vector2D(1, 0.5).toString(), "[Vector2D (x:1, y:0.5)]");
    EXPECT_EQ(GU_Vector2D(1, 0.5).toString(), "[2D向量(x:1,y:0.5)]");
}

}   // namespace zenka::battle
