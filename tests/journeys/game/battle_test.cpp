// A battle as the player fights it: from the stage's window to the field, through a wave, and back to the region.
#include "game/battle/core/userdatamodel.h"
#include "game/battle/hud/battlemainuiview.h"
#include "game/shell/zenkamainmediator.h"
#include "tests/journeys/game/package.h"

namespace zenka {

class BattleRoad : public PackageJourney {};

TEST_F(BattleRoad, AStageIsFoughtWithTheWholeLineUp) {
    comeHome();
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

} // namespace zenka
