// Windows over windows, as a player, a task's link and the server's answers open them, and every way out of them.
#include "game/ui/alertmodule.h"
#include "game/ui/featurewindows.h"
#include "game/ui/pointoutfloatflash.h"
#include "game/ui/popupmanager.h"
#include "tests/journeys/game/package.h"

namespace zenka {

class ActiveCenterView;
class NewStarAltarView;

namespace {

class WindowsOverWindows : public PackageJourney {
protected:
    template <class Window> void follow() { FeatureWindows::getInstance()->open<Window>(); }
    bool isEmpty() { return SYS::apps->LAYER_POP->children().empty(); }
};

}   // namespace

TEST_F(WindowsOverWindows, CloseInEveryWayAndTheTownStillAnswers) {
    startFromChannel();
    tap("EnterButton");
    ASSERT_TRUE(reach("newBtn_btnTask", 300)) << "the town has not appeared";
    wait(1);

    tap("newBtn_btnTask");
    ASSERT_TRUE(reach("everyDayTaskButton"));
    wait(1);
    follow<NewStarAltarView>();
    EXPECT_TRUE(until([&] { return !shows("everyDayTaskButton"); })) << "it makes room";
    ASSERT_TRUE(reach("returnButton"));
    wait(1.5);

    AlertModule::getInstance()->showAlert("今晚就点亮这颗星吗？", {.labels = {"确定", "取消"}});
    PointOutFloatFlash::getInstance()->move("星砂不足\n先去打几只夜猫子吧");
    wait(0.8);
    picture("alert");
    tap("btnCancel");
    EXPECT_TRUE(until([&] { return !shows("今晚就点亮这颗星吗？"); })) << "by its button";
    AlertModule::getInstance()->showAlert("真的不点？");
    wait(0.5);
    tap(BESIDE);
    EXPECT_TRUE(until([&] { return !shows("真的不点？"); })) << "by a tap beside it";
    wait(0.5);

    const Point back = spot("returnButton").value();
    press(back), press(back);
    EXPECT_TRUE(until([&] { return isEmpty(); })) << "by a double tap";

    times->slow = true;   // so that it is still loading
    follow<ActiveCenterView>();
    turn();
    EXPECT_TRUE(loop->input->touchesLocked());
    PopupManager::getInstance()->hideAllPanel();
    times->slow = false;
    EXPECT_TRUE(until([&] { return isEmpty() && !shows("loading"); })) << "all at once";

    tap("newBtn_btnTask");
    EXPECT_TRUE(reach("everyDayTaskButton")) << "the town takes touches";
}

}   // namespace zenka
