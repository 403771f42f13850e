// What the server has sent becomes frames, attacks and line-ups, or an error if anything is missing.
#include "game/replay/recordedfight.h"
#include "runtime/files/json.h"
#include "tests/support/scene.h"

namespace zenka::replay {
namespace {

constexpr const char* FIGHT = R"({"win": 1,
    "roundInfo": {"steps": 3, "roundList": [
        {"attTime": "1.2", "attInfo": {"attPosID": 3, "type": 1, "attPoint": 50, "isBound": 0}, "accept": [
            {"tnum": 2, "targets": [{"posID": 5, "type": 2, "accInfo": {"addHP": -80, "hp": 120, "isCrit": 1}},
                                    {"posID": 6, "type": 2, "accInfo": {"addHP": 0, "hp": 9, "isMiss": "1"}}]}]},
        {"attTime": 2.4, "attInfo": {"attPosID": 3, "type": 1}, "accept": []},
        {"attTime": "2.4", "attInfo": {"attPosID": 3, "type": 1}, "accept": []}]},
    "info": {"pvp1": {"type": 1, "userName": "A", "fightValue": 66903, "hList": [
                 {"posID": 3, "hInfo": {"heroID": 1001, "heroName": "H", "level": 20, "hp": 300, "heroType": 4}}]},
             "pvp2": {"type": 2, "userName": "B", "fightValue": 1, "hList": [{"posID": 1}]}}})";

class Recorded : public Tidy {
protected:
    Recorded() { battle::LogicManager::open(); }
    void TearDown() override {
        battle::LogicManager::close();
        Tidy::TearDown();
    }
};

}   // namespace

TEST_F(Recorded, AttacksComeInTheirFramesAndEachIsPlayedOnce) {
    const auto fight = make<BattlePVPDataVO>();
    readFight(readJson(FIGHT), *fight);
    RoundInfoVO& rounds = fight->roundInfo;
    EXPECT_FALSE(rounds.getRoundItem(29, 3, 1)) << "1.2 seconds are 28 frames";
    RoundInfoItem* const first = rounds.getRoundItem(28, 3, 1);
    ASSERT_TRUE(first);
    EXPECT_EQ(first->accept.front().targets.front().accInfo.addHP, -80);
    EXPECT_TRUE(first->accept.front().targets.back().accInfo.isMiss);
    EXPECT_FALSE(rounds.getRoundItem(28, 3, 2)) << "the other side";
    first->isPlayed = true;
    for (int i = 0; i < 2; ++i) {
        EXPECT_FALSE(rounds.isOver(100));
        rounds.getRoundItem(57, 3, 1)->isPlayed = true;
    }
    EXPECT_TRUE(rounds.isOver(57));
    EXPECT_FALSE(rounds.isOver(56));
    EXPECT_FALSE(fight->info.pvp2.hList.front().hInfo);
    EXPECT_EQ(fight->info.pvp1.hList.front().hInfo->hp, 300);
}

TEST_F(Recorded, NothingButAPlaceMayBeMissing) {
    for (const std::string part :
         {"roundInfo", "roundList", "attInfo", "accept", "targets", "accInfo", "info", "pvp1", "hList"}) {
        std::string text = FIGHT;
        text.replace(text.find("\"" + part + "\""), part.size() + 2, "\"other\"");
        EXPECT_THROW(readFight(readJson(text), *make<BattlePVPDataVO>()), DataError) << part;
    }
}

}   // namespace zenka::replay
