// The recruit altar: a free call, ten for gold, and the list of all who may come.
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/recruit/pubmodel.h"
#include "tests/journeys/game/package.h"

namespace zenka {

using TheAltar = PackageJourney;

TEST_F(TheAltar, CallsOneForNothingAndTenForGold) {
    comeHome();
    server->player([](server::Player& player) {
        player.info().set("userMoney", 500000);
        player.info().set("gridCount", 54);
        const Value heroes = player.heroes();
        for (const Value& hero : heroes.list())
            if (hero["heroId"] == 4) hero.set("heroId", 2001);   // of 1, grown
    });
    restart();
    comeHome();
    const UserVo& user = *model<UserModel>()->userVo();
    const auto& heroes = model<HeroModel>()->starArr();
    tap("ADJG");
    ASSERT_TRUE(reach("btnCardCall1"));
    wait(1.5);
    picture("cards");
    const double gold = user.userMenoy;
    tap("btnCardCall1");
    wait(0.5);
    picture("back");
    tap("btnCallOne1");
    const auto reveal = [this] {   // each new hero waits for a tap
        while (until([this] { return shows("newHero") || shows("BigSureButton"); }, 20) && shows("newHero")) {
            wait(2.4);
            picture("hero");
            tap("newHero");
            wait(0.7);
        }
    };
    reveal();
    ASSERT_TRUE(reach("BigSureButton"));
    EXPECT_EQ(user.userMenoy, gold) << "it was free";
    wait(0.5);
    picture("one");
    tap("BigSureButton");
    wait(1);

    const std::size_t before = heroes.size();
    tap("btnCallTen1");
    reveal();
    ASSERT_TRUE(reach("BigSureButton"));
    EXPECT_EQ(user.userMenoy, gold - 27000) << "ten for the price of nine";
    EXPECT_GE(heroes.size(), before);
    picture("ten");
    tap("BigSureButton");
    wait(1);
    tap("btnViewHero");
    wait(1);
    picture("heroes");
    EXPECT_TRUE(shows("英雄结晶："));
    drag("hero2001", {0, -3000});
    wait(2);
    EXPECT_FALSE(shows("hero1")) << "she is here already, in another form";
}

// Nine lamps at 80 ingots, for who has the letters for three of them.
TEST_F(TheAltar, LettersPayFirstAndTheQuestionSaysSo) {
    comeHome();
    tap("ADJG");
    ASSERT_TRUE(reach("btnCardCall2"));
    wait(1.5);
    tap("btnCardCall2");
    wait(0.5);
    tap("btnCallTen2");
    ASSERT_TRUE(reach("480元宝"));
    EXPECT_TRUE(shows("紫灯帖×3"));
    wait(0.5);
    tap("btnOk");
    ASSERT_TRUE(until([&] { return server->calls("build!recruitShiShi").size() == 1; }));
    EXPECT_TRUE(until([] { return model<UserModel>()->userVo()->userZMenoy == 4520; }));
}

// Where a call at this lamp isn't free any more.
TEST_F(TheAltar, SaysWhichLetterHasPaid) {
    comeHome();
    tap("ADJG");
    ASSERT_TRUE(reach("btnCardCall2"));
    wait(1.5);
    model<PubModel>()->callHero(*model<PubModel>()->pool(PubVo::EPIC), PubModel::ONE);
    EXPECT_TRUE(reach("用掉了背包里的紫灯帖×1"));
    wait(0.5);
    picture("paid");
}

}   // namespace zenka
