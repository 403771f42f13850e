// A battle as the player fights it: from the stage's window to the field, through a wave, and back to the region.
#include "game/battle/core/userdatamodel.h"
#include "game/common/usermevent.h"
#include "game/common/wiringhelper.h"
#include "game/player/heromodel.h"
#include "tests/journeys/game/package.h"

namespace zenka {

using BattleRoad = PackageJourney;

TEST_F(BattleRoad, AStageIsFoughtWithTheWholeLineUp) {
    comeHome();
    for (const auto& hero : model<HeroModel>()->starArr()) hero->level = 60;   // whatever chance brings
    mayDiffer = {"hero ", "shown fight value"};
    tap("CSM");
    tap("mapBut3");
    tap("point_3_4");
    tap("zhandouButton");
    ASSERT_TRUE(reach("btn_oneKeyAddTowers", 300)) << "the HUD has not come";
    wait(1);
    picture("field");
    tap("btn_oneKeyAddTowers");
    wait(2);
    picture("placed");

    for (const char* wave : {"1", "2", "3"}) {
        tap("btn_begin");
        wait(14);
        picture(std::string("wave") + wave);
        ASSERT_TRUE(reach("fightWinTitle", 400)) << "wave " << wave;
        wait(0.5);
        picture(std::string("won") + wave);
        tap("btnOk");
    }
    ASSERT_TRUE(reach("point_3_4")) << "back in the same region";
    wait(1);
    picture("back");
}

TEST_F(BattleRoad, WhoLeavesInTheMiddleOfAWaveIsBackInTheRegion) {
    comeHome();
    tap("CSM"), tap("mapBut3"), tap("point_3_4"), tap("zhandouButton");
    ASSERT_TRUE(reach("btn_oneKeyAddTowers", 300));
    tap("btn_oneKeyAddTowers"), tap("btn_begin");
    wait(10);
    WiringHelper::getInstance()->getMediatorMap()->everywhere->raise(UserMEvent::ExitBattleByError);
    EXPECT_TRUE(reach("point_3_4"));

    tap("point_3_4"), tap("zhandouButton");   // ... or closes the window, and nothing stays behind
    ASSERT_TRUE(reach("btn_begin", 300));
    wait(2);
}

// A quick finger taps twice before a turn has shown that the battle loads.
TEST_F(BattleRoad, TwoTapsInOneTurnEnterOnce) {
    comeHome();
    tap("CSM"), tap("mapBut3"), tap("point_3_4");
    ASSERT_TRUE(reach("zhandouButton"));
    wait(1);
    const Point at = spot("zhandouButton").value();
    for (int i = 0; i < 2; ++i) loop->input->press(at, 1), loop->input->lift(at, 1);
    EXPECT_TRUE(reach("btn_oneKeyAddTowers", 300));
}

// ... although nobody stands on the road yet.
TEST_F(BattleRoad, AnEndlessWaveThatStartsByItselfHasItsBigSkills) {
    comeHome();
    openCard("fubenBackMovie4");
    ASSERT_TRUE(reach("剩余次数：1"));
    tap("btnStart");
    ASSERT_TRUE(reach("btn_build", 300));
    tap("btn_build");   // closes the bar
    tap("btn_autoFight");
    ASSERT_TRUE(until([] { return ofBattle<battle::UserDataModel>()->phase() == battle::Phase::RUNNING; }, 10));
    wait(3);
    picture("skills");
    tap("skill1");
    wait(0.5);
    picture("cast");
    EXPECT_TRUE(shows("29"));
}

}   // namespace zenka
