// What lies behind a battle, a map or a board: it isn't drawn, and a window in which nothing moves isn't drawn again.
#include "game/common/sys.h"
#include "game/common/zenkastage.h"
#include "game/ui/apps.h"
#include "runtime/display/drawing.h"
#include "tests/journeys/game/package.h"

namespace zenka {
namespace {

class Covered : public PackageJourney {
protected:
    unsigned quads() const {
        const auto& batches = Core::stage()->stage()->draw().batches();
        return batches.empty() ? 0 : batches.back().first + batches.back().count;
    }
    // The screen has as many quads without the town as with it.
    void expectNoTown(const std::string& where) {
        const unsigned seen = quads();
        SYS::apps->LAYER_MAIN->setVisible(false);
        EXPECT_EQ(quads(), seen) << where;
        SYS::apps->LAYER_MAIN->setVisible(true);
    }
    unsigned picturesIn(int turns) {
        Stage* const stage = Core::stage()->stage();
        const unsigned before = stage->draw().changes();
        for (int i = 0; i < turns; ++i) turn(), stage->draw();
        return stage->drawing().changes() - before;
    }
};

TEST_F(Covered, TheTownIsNotDrawnAndAStandingWindowDrawsNothing) {
    comeHome();
    EXPECT_GT(picturesIn(60), 30u) << "the town lives";
    for (const char* const button : {"newBtn_btnYoujian", "newBtn_btnBag"}) {
        tap(button);
        ASSERT_TRUE(reach("returnButton"));
        wait(2);
        picture(button);
        expectNoTown(button);
        EXPECT_EQ(picturesIn(120), 0u) << button;
        tap("returnButton");
        ASSERT_TRUE(reach("newBtn_btnYoujian"));
        wait(1);
    }
    EXPECT_GT(picturesIn(60), 30u) << "the town lives again";

    tap("CSM");
    ASSERT_TRUE(reach("mapBut3"));
    wait(2);
    expectNoTown("world map");
    tap("mapBut3"), tap("point_3_4");
    wait(1);
    expectNoTown("region");
    tap("zhandouButton");
    ASSERT_TRUE(reach("btn_oneKeyAddTowers", 300));
    wait(2);
    expectNoTown("battle");
}

}   // namespace
}   // namespace zenka
