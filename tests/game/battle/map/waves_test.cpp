// A wave of a real map, from its first monster to its end.
#include "game/battle/map/monstercartoonmediator.h"
#include "tests/game/battle/map/field.h"

#include <set>

namespace zenka::battle {

namespace {

class TheRoad : public Field {
protected:
    bool isOver() { return !model<UserDataModel>().isStart(); }
};

}   // namespace

TEST_F(TheRoad, MonstersComeWhenTheWaveSaysAndWalkItsRoadToTheBase) {
    enter();
    begin();
    const auto& waves = model<BattleMonsterUnitDataModel>();
    std::vector<int> due, came;
    for (const auto& unit : waves.battleMonsterUnitDataVoVector()) due.push_back(unit.startFrame);
    EXPECT_EQ(due.size(), 8u);
    EXPECT_EQ(due.front(), 24);
    EXPECT_EQ(due.back(), waves.maxFrame());

    std::size_t onTheRoad = due.size();
    for (int frame = 1; frame <= due.back(); ++frame) {
        frames();
        for (; onTheRoad > waves.battleMonsterUnitDataVoVector().size(); --onTheRoad) came.push_back(frame);
    }
    EXPECT_EQ(came, due);
    EXPECT_FALSE(waves.isStart());
}

TEST_F(TheRoad, WhoArrivesCostsTheBaseOneAndTheWaveEndsWhenNothingIsLeftOfIt) {
    enter();
    begin();
    ear->hear(current->everywhere, UserDataEvent::ALL_MONSTER_OUTED, "out");
    ear->hear(current->everywhere, UserDataEvent::FAILINWAVE, "lost");
    ear->hear(&session(), UserDataEvent::CHANGED_HP, "-1");
    while (!isOver()) frames();
    EXPECT_EQ(ear->heard, "out -1 -1 -1 -1 -1 lost -1");   // the last one: the base is whole again
    frames();
    EXPECT_TRUE(monsters().empty());
}

TEST_F(TheRoad, AWaveIsOverWhenItsLastMonsterHasPlayedItsDeath) {
    enter();
    begin();
    int killed = 0;
    for (int frame = 0; !isOver() && frame < 5000; ++frame) {
        frames();
        for (const auto& monster : MapMonsterModel::Monsters(monsters()))
            if (monster->monsterVo && !monster->monsterVo->monsterDataVo->isDead()) {
                model<MonsterDataModel>().beHurted(*monster->monsterVo->monsterDataVo, 1e6);
                ++killed;
                EXPECT_FALSE(monster->disposed());   // it lies there for a moment
            }
    }
    EXPECT_EQ(killed, 8);
    EXPECT_EQ(session().hp(), BASE);
    EXPECT_TRUE(isOver());
}

TEST_F(TheRoad, TheSameSeedGivesTheSameBattle) {
    enter();
    const auto fight = [this](unsigned seed) {
        model<Chance>().seed(seed);
        begin(3);
        std::string course;
        for (int i = 0; i < 20; ++i) {
            frames(24);
            course += picture() + "\n";
        }
        for (const auto& monster : MapMonsterModel::Monsters(monsters())) monster->monsterVo->dispose();
        frames();
        return course;
    };
    const std::string first = fight(5);
    EXPECT_NE(first.find("move"), first.npos);
    EXPECT_EQ(fight(5), first);
    EXPECT_NE(fight(6), first);
}

TEST_F(TheRoad, ALostWaveComesAgainAsItWas) {
    enter();
    begin();
    const auto due = [] {
        std::vector<int> all;
        for (const auto& unit : model<BattleMonsterUnitDataModel>().battleMonsterUnitDataVoVector())
            all.push_back(unit.startFrame);
        return all;
    };
    const auto first = due();
    session().setHp(0);
    frames(2);
    EXPECT_TRUE(isOver());
    EXPECT_EQ(due(), first);   // nobody else has come
    session().setHp(BASE);
    model<UserDataModel>().beginWave();
    EXPECT_EQ(due(), first);
}

TEST_F(TheRoad, EveryMapLeadsItsMonstersToTheBase) {
    ear->hear(current->here, MapMoveTargetOnRoadEvent::ARRIVETOENDPOINT, "x");
    std::set<std::string> files;
    for (const auto& [id, row] : BattleMapConfigData::battleMapConfigDataMap()) {
        if (!files.insert(row->mapDataConfigName).second) continue;
        for (const auto& view : std::vector(current->get<BattleMainAppView>()->children()))
            if (dynamic_cast<GameMapView*>(view.get())) view->dispose();   // of the map before
        enter(id.number());
        session().setHp(1000);
        begin();
        const auto coming = std::ssize(model<BattleMonsterUnitDataModel>().battleMonsterUnitDataVoVector());
        for (int frame = 0; !isOver() && frame < 20000; ++frame) frames();
        EXPECT_EQ(std::ranges::count(std::exchange(ear->heard, {}), 'x'), coming) << row->mapDataConfigName;
    }
    EXPECT_GT(files.size(), 30u);
}

// A row without a begin point takes one of the map's; a monster that has no row does not come, and holds up nobody.
TEST_F(TheRoad, OddRowsOfAWaveDoNotHoldItUp) {
    enter();
    WaveUnitConfigData::importCSVString(MAP,
                                        "waveId,mapID,monsterNum,beginFrame,spaceFrameMin,spaceFrameMax,hpParameter,"
                                        "monsterIdStr,beginPointIdStr\r1,7,2,0,0,0,1,1,-1\r1,7,1,5,0,0,1,99999,1\r"
                                        "1,7,1,9,0,0,1,1,1\r2,8,1,1,0,0,1,1,1\r");
    begin();
    frames(1);
    EXPECT_EQ(monsters().size(), 2u);
    frames(8);
    EXPECT_EQ(monsters().size(), 3u);
    EXPECT_THROW(prepare(2), std::runtime_error);   // it belongs to another map
    expectedTrace = {"a monster of the wave has no row, or no road point to begin at"};
}

}   // namespace zenka::battle
