// What the player signs in for and buys.
#include "game/ui/featurewindows.h"
#include "tests/journeys/game/package.h"

namespace zenka {

class VipView;

namespace {

class Shops : public PackageJourney {};

}   // namespace

TEST_F(Shops, ThePlayerSignsInAndMakesUpForAMissedDay) {
    comeHome();
    server->player([](server::Player& player) { player.info().set("expLevel", 20); });
    restart();
    comeHome();
    tap("newBtn_btnActive");
    ASSERT_TRUE(reach("bg1"));
    wait(1);
    drag("bg4", {-300, 0});
    tap("bg5");
    ASSERT_TRUE(reach("签到说明"));
    wait(2);
    picture("month");
    tap("btnSign");
    ASSERT_TRUE(until([&] { return server->calls("sign!signIn").size() == 1; }));
    wait(1);
    picture("signed");
    tap("btnAddSign");
    ASSERT_TRUE(until([&] { return server->calls("sign!addedSign").size() == 1; }));
    wait(1);
    tap("box1");
    ASSERT_TRUE(reach("元宝+50"));
    wait(1);
    picture("box");
}

TEST_F(Shops, TheBadgeShowsWhatVipsGetAndLeadsToTheOffers) {
    comeHome();
    FeatureWindows::getInstance()->open<VipView>();
    ASSERT_TRUE(reach("VIP1特权"));
    wait(2);
    picture("vip");
    tap("btnGet");
    ASSERT_TRUE(reach("tagGot"));
    EXPECT_EQ(server->calls("feed!getSingleVipReward").size(), 1u);
    wait(1);
    picture("claimed");

    tap("btnBeVip");
    ASSERT_TRUE(reach("VipTeQuanBtn"));
    wait(2);
    picture("offers");
    tap("VipTeQuanBtn");
    ASSERT_TRUE(reach("VIP1特权"));
}

}   // namespace zenka
