// Links lead to the window that they name, if it is open to the player.
#include "game/campaign/huntinggroundmodel.h"
#include "game/campaign/jumpconnection.h"
#include "game/common/functiontype.h"
#include "game/player/openmanager.h"
#include "game/ui/featurewindows.h"
#include "tests/game/shell/shell.h"

namespace zenka {

class HerofubenView;
class NewFormationView;
class PubView;
class TopFightView;
class WorldMapViewNew;

namespace {

class Jumps : public Shell {
protected:
    void SetUp() override {
        start(
            R"({"s": "0", "finished": "", "UserInfo": {"userId": 7, "expLevel": 1, "guideStep": "", "huntInfo": 12}})");
        watch<HerofubenView>("dungeon"), watch<NewFormationView>("heroes"), watch<PubView>("pub"),
            watch<TopFightView>("elite");
        watch<WorldMapViewNew>("map");
    }
    void TearDown() override {
        OpenManager::openManage = true;
        JumpToHuntingGround::JumpPointId = JumpToJingYingFuBen::JumpMapId = -1;
        Shell::TearDown();
    }
    template <class Window> void watch(const char* name) {
        FeatureWindows::getInstance()->add<Window>([this, name](const Value::List& params) {
            opened = name;
            for (const Value& each : params) opened += " " + each.asText();
        });
    }
    std::string jump(const std::string& link, int source = JumpConnection::FROM_ITEM) {
        opened.clear();
        JumpConnection::jump(link, source);
        return opened;
    }
    std::string opened;
};

TEST_F(Jumps, OpenWhatTheyName) {
    OpenManager::openManage = false;   // everything is open
    const std::pair<const char*, const char*> links[] = {
        {"2^4002", "heroes"},   {"2^5004", "heroes 6"}, {"2^1009", "heroes 4"},
        {"2^1004", "pub"},      {"2^6003", "pub true"}, {"1^2^10009", "elite"},
        {"1^3^5", "dungeon 5"}, {"2^1007", ""},         {"2", ""},
        {"1^9^1", ""}};
    for (const auto& [link, window] : links) EXPECT_EQ(jump(link), window) << link;
    EXPECT_EQ(JumpToJingYingFuBen::JumpMapId, 10009);
    EXPECT_THROW(jump(""), std::runtime_error);
    EXPECT_THROW(jump("3^1"), std::runtime_error);
}

TEST_F(Jumps, OnlyTasksLeadBeyondTheLastPassedStage) {
    EXPECT_EQ(jump("1^1^13"), "");
    EXPECT_EQ(JumpToHuntingGround::JumpPointId, -1);
    EXPECT_EQ(jump("1^1^12"), "map " + std::to_string(model<HuntingGroundModel>().getMapID(12)));
    EXPECT_EQ(JumpToHuntingGround::JumpPointId, 12);
    EXPECT_EQ(jump("1^1^13", JumpConnection::FROM_TASK).substr(0, 3), "map");
    EXPECT_EQ(JumpToHuntingGround::JumpPointId, 13);
}

TEST_F(Jumps, AClosedFeatureStaysClosed) {
    EXPECT_EQ(jump("2^3014"), "");
    EXPECT_EQ(jump("1^2^10001"), "");
    EXPECT_EQ(JumpToJingYingFuBen::JumpMapId, -1);
}

}   // namespace
}   // namespace zenka
