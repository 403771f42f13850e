// An evening in the town: what waits for the player, what he digs up, draws and lights. It leaves pictures of all windows on
// its way.
#include "game/events/losttreasureview.h"
#include "game/ui/featurewindows.h"
#include "runtime/device/motionsensor.h"
#include "tests/journeys/game/package.h"

namespace zenka {

namespace {

class Evening : public PackageJourney {
protected:
    void comeHome() {
        startFromChannel();
        ASSERT_TRUE(reach("EnterButton"));
        tap("EnterButton");
        ASSERT_TRUE(reach("newBtn_btnSevenGift", 300)) << "the town has not appeared";
        wait(2);
    }
    void leave(const std::string& window) {
        picture(window);
        tap(BESIDE);
        ASSERT_TRUE(until([&] { return !shows("popWindowAlphaMaskImage"); })) << window;
    }
};

}   // namespace

TEST_F(Evening, GiftsAreClaimedAndTheirMarksGo) {
    comeHome();
    tap("newBtn_btnSevenGift");
    ASSERT_TRUE(reach("七日礼"));
    wait(1);
    tap("btnGet", "3万");   // the first day's
    ASSERT_TRUE(reach("tagGot"));
    leave("seven");

    tap("newBtn_btnGetGift");
    ASSERT_TRUE(reach("每日登录礼包"));
    wait(1);
    picture("packs");
    tap("btnGet");   // the VIP's ...
    ASSERT_TRUE(until([&] { return !shows("VIP登录礼包"); }));
    tap("btnGet");   // ... and everybody's
    ASSERT_TRUE(until([&] { return !shows("领取奖励"); }));
    EXPECT_FALSE(shows("newBtn_btnGetGift")) << "nothing waits any more";
}

TEST_F(Evening, TheHubLeadsToTheTreasureAndTheJar) {
    comeHome();
    tap("newBtn_btnActive");
    ASSERT_TRUE(reach("bg1"));
    picture("hub");
    tap("bg1");
    ASSERT_TRUE(reach("快乐罐罐"));
    picture("jar");
    tap("jar_Pic");   // he has hammers: no question
    ASSERT_TRUE(reach("BigSureButton"));
    wait(1);
    leave("prize");

    drag("bg5", {-400, 0});
    tap("bg6");
    ASSERT_TRUE(reach("免费：2次"));
    tap("duihuanButton");
    ASSERT_TRUE(reach("免费：1次"));
    tap("duihuanButton");
    ASSERT_TRUE(reach("用1张旧藏宝图")) << "what his bag has costs him no ingots";
    tap("duihuanButton");
    EXPECT_TRUE(reach("用掉了背包里的旧藏宝图×1"));
    leave("treasure");
}

TEST_F(Evening, AShakeDigsOnlyWhereATapWould) {
    const auto sensor = make<MotionSensor>();
    setMotionSensor(sensor);
    double x = 0;
    const auto shake = [&] {
        sensor->raise(MotionSensor::UPDATE, {x = 8 - x, 0, 0});
        wait(1.2);
    };
    comeHome();
    FeatureWindows::getInstance()->open<LostTreasureView>();
    ASSERT_TRUE(reach("免费：2次"));
    wait(1);
    for (int i = 0; i < 8 && !shows("btnCancel"); ++i) shake();   // free ones, then his maps, then he is asked
    ASSERT_TRUE(shows("btnCancel"));
    shake(), shake();
    tap("btnCancel");
    wait(1);
    EXPECT_FALSE(shows("btnCancel")) << "one question is enough";
    setMotionSensor(nullptr);
}

TEST_F(Evening, AStarOfTheAltarIsLit) {
    comeHome();
    visit("XZTT");
    ASSERT_TRUE(reach("activatedButton"));
    wait(1);
    tap("activatedButton");
    ASSERT_TRUE(until([&] { return server->calls("starskill!starUpgrade").size() == 1; }));
    wait(1);
    picture("altar");
}

}   // namespace zenka
