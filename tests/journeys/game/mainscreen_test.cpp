// An evening at the main screen: where its buttons lead, the box for staying, a new level, the settings, and home again.
#include "game/common/usermevent.h"
#include "game/common/wiringhelper.h"
#include "game/player/usermodel.h"
#include "game/tables/heroes.h"
#include "game/tables/staticinfomanager.h"
#include "runtime/display/image.h"
#include "tests/journeys/game/package.h"

namespace zenka {

namespace {

class AtHome : public PackageJourney {
protected:
    bool answered() { return shows("功能暂未开放") || shows("returnButton") || shows("popWindowAlphaMaskImage"); }
    void leave() { tap(shows("returnButton") ? "returnButton" : BESIDE); }
    UserModel* user() { return model<UserModel>(); }
    bool isOn(const char* control) { return dynamic_cast<FrameClip*>(find(control))->frame() == 0; }
};

}   // namespace

TEST_F(AtHome, WhoStaysGetsTheBox) {
    comeHome();
    picture("town");
    tap("newBtn_btnOnline");
    EXPECT_TRUE(reach("礼包冷却中"));
    ASSERT_TRUE(reach("imgGet", 3600)) << "the online box never opens";
    const double gold = user()->userVo()->userMenoy;
    tap("newBtn_btnOnline");
    ASSERT_TRUE(reach("获得"));
    EXPECT_GT(user()->userVo()->userMenoy, gold);
    picture("box");
}

TEST_F(AtHome, TheBoxesBeginAnewAtMidnight) {
    comeHome();
    ASSERT_TRUE(reach("imgGet", 3600));
    tap("newBtn_btnOnline");
    ASSERT_TRUE(reach("获得"));
    EXPECT_EQ(user()->userVo()->onlineBoxTep, 2);
    wait(1);
    turn(24 * 3600);
    wait(15);
    EXPECT_EQ(user()->userVo()->onlineBoxTep, 1);
    ASSERT_TRUE(reach("imgGet"));
    tap("newBtn_btnOnline");
    EXPECT_TRUE(until([&] { return user()->userVo()->onlineBoxTep == 2; }));

    wait(1);
    turn(24 * 3600);   // and is quick this time
    tap("newBtn_btnOnline");
    EXPECT_TRUE(until([&] { return server->calls("onlinebox!onLineBox").size() == 3; }));
    wait(15);
    EXPECT_EQ(user()->userVo()->onlineBoxTep, 2);
    EXPECT_FALSE(shows("imgGet"));
}

// When he has read what it brings and is back in the town, a neighbour has something to say.
TEST_F(AtHome, ATaskBringsTheLastExperienceForANewLevel) {
    constexpr int LEVEL = 5;
    comeHome();
    server->player([](server::Player& player) {
        player.info().set("expLevel", LEVEL);
        player.info().set("expValue", StaticInfoManager::getInstance()->expInfoDic[LEVEL]->user_exp - 1);
    });

    restart();
    comeHome();
    picture("before");
    tap("newBtn_btnTask");
    ASSERT_TRUE(reach("returnButton"));
    EXPECT_TRUE(loop->input->touchesLocked()) << "the window is still on its way";
    tap("TaskAwardBtn");
    ASSERT_TRUE(reach("英雄等级上限"));
    wait(0.5);
    picture("level");
    tap("popWindowAlphaMaskImage");   // anywhere: the board lets touches through
    EXPECT_TRUE(until([&] { return !shows("英雄等级上限"); }));
    EXPECT_EQ(user()->userVo()->userLv, LEVEL + 1);

    wait(5);
    EXPECT_FALSE(shows("GuDialog")) << "he still looks at his tasks";
    tap("returnButton");
    ASSERT_TRUE(reach("新告示"));
    wait(0.5);
    picture("neighbour");
    tap("GuDialog");
    tap("newBtn_btnBag");
    EXPECT_TRUE(reach("btnSellBatch"));

    restart();
    comeHome();
    EXPECT_EQ(user()->userVo()->userLv, LEVEL + 1);
}

// Whatever stands behind a button: the player gets its window and finds back from there, or is told why not.
TEST_F(AtHome, EveryButtonAnswers) {
    comeHome();
    for (const char* button : {"VipButton", "newBtn_btnGetGift", "newBtn_btnSevenGift", "newBtn_btnOpenServer",
                               "btnChat", "newBtn_btnDeploy", "newBtn_btnFriend", "newBtn_btnYoujian", "newBtn_btnBag",
                               "newBtn_btnHero", "newBtn_btnQianghua", "newBtn_btnSystem", "newBtn_btnTask",
                               "newBtn_btnActive", "newBtn_btnFuben", "newBtn_btnJingjichang"}) {
        tap(button);
        ASSERT_TRUE(until([&] { return answered(); })) << button;
        wait(1);
        picture(button);
        leave();
        ASSERT_TRUE(until([&] { return !answered(); })) << button;
    }
}

TEST_F(AtHome, AReportShowsTheScreenAsItIs) {
    comeHome();
    tap("newBtn_btnSystem");
    ASSERT_TRUE(reach("背景音乐"));
    wait(1);
    WiringHelper::getInstance()->getMediatorMap()->everywhere->raise(UserMEvent::BugBackUIViewSHOWEVENT);
    auto* const report = dynamic_cast<Texture*>(StaticInfoManager::getInstance()->bugBackBitMapData.get());
    ASSERT_TRUE(report);
    EXPECT_EQ(std::pair(report->width, report->height), std::pair(float(screen.width), float(screen.height)));
    loop->overlay->addChild(make<Image>(report));
    picture("report");   // looks like the game behind it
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
    EXPECT_TRUE(until([&] { return left("newBtn_btnDeploy") > left("openBtn") - 20; })) << "the bars fold away";
    picture("folded");
    pressKey(Input::BACK);
    ASSERT_TRUE(reach("要离开游戏吗？"));
    tap("离开");
    EXPECT_TRUE(until([&] { return device->ended; }));
}

}   // namespace zenka
