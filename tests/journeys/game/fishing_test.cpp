// The pond: casts, bites, pulls of each grade, and what the fish bring.
#include "game/fishing/fishingmodel.h"
#include "game/fishing/fishingview.h"
#include "game/fishing/movebar.h"
#include "game/player/backpackmodel.h"
#include "game/player/usermodel.h"
#include "game/ui/featurewindows.h"
#include "runtime/files/json.h"
#include "tests/journeys/game/package.h"

namespace zenka {

class AtThePond : public PackageJourney {
protected:
    explicit AtThePond(ScreenSize screen = usualScreen()) : PackageJourney(screen) {}
    void open() {
        FeatureWindows::getInstance()->open<FishingView>();
        ASSERT_TRUE(reach("pond"));
        wait(1.5);
    }
    FishingVo& cast() const { return *model<FishingModel>()->vo(); }
    [[nodiscard]] bool becomes(FishingVo::Style style) {
        return until([&] { return cast().style() == style; }, 20);
    }
    MoveBar& bar() const { return dynamic_cast<MoveBar&>(*find("moveBar")); }
    int pulls() const { return static_cast<int>(server->calls("fishing!getFish").size()); }
};

class AtTheWidePond : public AtThePond {
protected:
    AtTheWidePond() : AtThePond({1280, 720}) {}
};

TEST_F(AtThePond, TheBallDecidesHowGoodTheCatchIs) {
    comeHome();
    open();
    picture("quiet");
    int grade = 0;
    for (const float place : {5.f, 100.f, 180.f}) {
        ASSERT_TRUE(becomes(FishingVo::READY));
        drag("pond", {grade == 0 ? -250.f : 200.f, 60});   // the float lies where the finger leaves
        ASSERT_TRUE(becomes(FishingVo::WAITS));
        wait(0.2);
        if (grade == 0) picture("thrown");
        wait(0.8);
        picture(grade == 0 ? "left" : "right");
        ASSERT_TRUE(becomes(FishingVo::BITES));
        wait(0.5);
        if (grade == 0) picture("bites");
        MoveBar& moving = bar();   // it hides with the catch
        moving.v = 0;
        moving.setTopPosition(place);
        tap("pond");
        ASSERT_TRUE(until([&] { return pulls() == grade + 1; }, 5));
        EXPECT_EQ(readJson(server->calls("fishing!getFish").back().asked)["grade"], ++grade);
        moving.v = 20;
    }
    for (const char* const moment : {"leaps", "flies", "lands"}) {
        wait(0.25);
        picture(moment);
    }
}

TEST_F(AtThePond, NobodyIsToldThatHisCastsAreGoneBeforeTheServerHasSaidSo) {
    comeHome();
    server->refuse("fishing!enterFishing", 1007);
    open();
    EXPECT_FALSE(shows("noCasts") || shows("/0"));
    tap("returnButton");
    wait(1);
    open();
    EXPECT_TRUE(becomes(FishingVo::READY));
}

TEST_F(AtThePond, WhoSeesItForTheFirstTimeIsToldHowItGoes) {
    comeHome();
    server->player([](server::Player& player) { player.info().set("pictureFlag", 0); });
    restart();
    comeHome();
    open();
    wait(1);
    picture("guide");
    tap("imageGuider");
    wait(0.5);
    tap("imageGuider");
    wait(1);
    EXPECT_FALSE(shows("imageGuider"));
    tap("returnButton");
    wait(1);
    open();
    EXPECT_FALSE(shows("imageGuider")) << "once is enough";
}

TEST_F(AtThePond, ABiteIsCaughtOnceAlsoWhenTheWindowComesBack) {
    comeHome();
    open();
    tap("pond");
    tap("returnButton");
    wait(1);
    ASSERT_TRUE(becomes(FishingVo::BITES));
    open();
    tap("pond");
    ASSERT_TRUE(until([&] { return pulls() == 1; }, 5));
    ASSERT_TRUE(becomes(FishingVo::READY));
    const int left = cast().count();

    tap("pond");   // nobody pulls, and the game does it
    ASSERT_TRUE(becomes(FishingVo::BITES));
    ASSERT_TRUE(becomes(FishingVo::READY));
    wait(1);
    EXPECT_EQ(pulls(), 2);
    EXPECT_EQ(cast().count(), left - 1);
    restart();
    comeHome();
    open();
    EXPECT_EQ(cast().count(), left - 1);
}

TEST_F(AtThePond, AFingerThatACallTakesAwayNeitherCastsNorPulls) {
    comeHome();
    open();
    const auto interrupt = [&] {
        loop->input->press(spot("pond").value(), 1), turn();
        loop->input->loseTouch(), turn();
    };
    interrupt();
    EXPECT_EQ(cast().style(), FishingVo::READY);
    tap("pond");
    ASSERT_TRUE(becomes(FishingVo::BITES));
    interrupt();
    wait(1);
    EXPECT_EQ(pulls(), 0);
}

TEST_F(AtThePond, TheGoldenBaitIsPaidForEachCastThatIsLeft) {
    comeHome();
    server->player([](server::Player& player) { player.info().set("vipName", "VIP4"); });
    restart();
    comeHome();
    open();
    const UserVo& user = *model<UserModel>()->userVo();
    const int casts = cast().count(), ingots = user.userZMenoy,
              baits = static_cast<int>(BackpackModel::getBagItemCount(FishingModel::GOLD_FISH));
    EXPECT_GT(baits, 0);
    tap("GoldFishButton");
    ASSERT_TRUE(reach("btnOk"));
    picture("gold");
    tap("btnOk");
    ASSERT_TRUE(until([&] { return cast().count() == 0; }, 10));
    EXPECT_EQ(user.userZMenoy, ingots - 10 * (casts - baits)) << "his own go first";
    server->player([&](server::Player& player) {
        EXPECT_EQ(player.info()["userZkMoney"], Value(static_cast<int>(user.userZMenoy)));
    });
}

TEST_F(AtTheWidePond, AllCastsAtOnceThenAllFish) {
    comeHome();
    server->player([](server::Player& player) { player.info().set("vipName", "VIP4"); });
    restart();
    comeHome();
    open();
    tap("autoFishButton");
    ASSERT_TRUE(until([&] { return cast().count() == 0; }, 10));
    wait(1.5);
    picture("full");
    tap("autoHarvestButton");
    EXPECT_TRUE(reach("共换到"));
    wait(1);
    picture("empty");
}

}   // namespace zenka
