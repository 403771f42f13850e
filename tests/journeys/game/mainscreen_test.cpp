// An evening at the main screen: the box for staying, a new level, the settings, and home again.
#include "game/common/wiringhelper.h"
#include "game/player/usermodel.h"
#include "runtime/display/image.h"
#include "tests/journeys/game/package.h"

namespace zenka {

namespace {

class AtHome : public PackageJourney {
protected:
    void comeHome() {
        startFromChannel();
        ASSERT_TRUE(reach("EnterButton"));
        tap("EnterButton");
        ASSERT_TRUE(reach("newBtn_btnSystem", 300)) << "the main screen has not appeared";
        wait(1);
    }
    UserModel* user() { return WiringHelper::getInstance()->getModel<UserModel>(); }
    bool isOn(const char* control) { return dynamic_cast<FrameClip*>(find(control))->frame() == 0; }
};

} // namespace

TEST_F(AtHome, WhoStaysGetsTheBoxAndWhoLearnsANewLevel) {
    comeHome();
    picture("town");
    ASSERT_TRUE(reach("imgGet", 3600)) << "the online box never opens";
    const double gold = user()->userVo()->userMenoy;
    tap("newBtn_btnOnline");
    ASSERT_TRUE(reach("获得"));
    EXPECT_GT(user()->userVo()->userMenoy, gold);
    picture("box");

    wait(4);
    const int level = user()->userVo()->userLv;
    user()->updateExp(0, level + 1, true);   // as a won battle brings it
    ASSERT_TRUE(reach("英雄等级上限"));
    wait(0.5);
    picture("level");
    tap("popWindowAlphaMaskImage");   // anywhere: the board lets touches through
    EXPECT_TRUE(until([&] { return !shows("英雄等级上限"); }));
}

TEST_F(AtHome, TheSettingsAreFoundAgainAndTheBackKeyLeaves) {
    comeHome();
    tap("newBtn_btnSystem");
    tap("effects");
    tap("music");
    EXPECT_FALSE(isOn("music") || isOn("effects"));
    picture("settings");
    tap("fanhuiyouxiButton");

    restart();
    comeHome();
    tap("newBtn_btnSystem");
    ASSERT_TRUE(reach("背景音乐"));
    EXPECT_FALSE(isOn("music") || isOn("effects"));
    tap("morenshezhiButton");
    EXPECT_TRUE(isOn("music") && isOn("effects"));
    tap("fanhuiyouxiButton");

    const auto left = [&](const char* button) { return find(button)->bounds(nullptr).x; };
    tap("closeBtn");
    EXPECT_TRUE(until([&] { return left("newBtn_btnDeploy") > left("closeBtn") - 20; })) << "the bars fold away";
    picture("folded");
    pressKey(Input::BACK);
    ASSERT_TRUE(reach("要离开游戏吗？"));
    tap("离开");
    EXPECT_TRUE(until([&] { return device->ended; }));
}

} // namespace zenka
