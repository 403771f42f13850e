// The altar keeps what it promises, and both sides book the same.
#include "game/recruit/pubmodel.h"
#include "tests/server/playing.h"

namespace zenka {

using Altar = Playing;

TEST_F(Altar, TenCallsBringSomethingAsGoodAsPromised) {
    constexpr int BLUE = 3;
    local->player(
        [](Player& player) { player.info().set("userMoney", 3'000'000), player.info().set("gridCount", 200); });
    for (int i = 0; i < 40; ++i) {
        const Value reply = call(RemoteList::PUB_CALL_HERO_YX, {{"userId", user->userVo()->userId}, {"type", 3}});
        ASSERT_EQ(reply["rewardVoList"].list().size(), 10u);
        int best = 0;
        for (const Value& show : reply["rewardVoList"].list())
            best = std::max(best, show["type"] == int{PubShow::ITEM}
                                      ? store->getBaseItemInfo(show["soulId"].asText())->quality_colour + 1
                                      : store->getHeroInfoByHeroId(show["heroId"].asText())->type);
        EXPECT_GE(best, BLUE);
    }
}

// Whoever begins with the dearest lamp has a draw from it, and the promised hero from the cheap one.
TEST_F(Altar, TheFirstCallForGoldBringsThePromisedHero) {
    constexpr int PROMISED = 10;
    int drawn = 0;
    local->setSettled(false);
    for (const char* const name : {"a", "b", "c", "d", "e", "f"}) {
        const Value free{{"userId", enter(name)["UserInfo"]["userId"]}, {"type", 1}};
        const Value dear = call(RemoteList::PUB_CALL_HERO_CS, free);
        drawn += dear["rewardVoList"].list()[0]["heroId"].asInt() != PROMISED;
        EXPECT_FALSE(call(RemoteList::PUB_CALL_HERO_YX, free)["f"].has());
        local->player([](Player& player) { EXPECT_TRUE(player.hasRecruited(PROMISED)); });
    }
    EXPECT_GT(drawn, 0) << "she is one of sixteen";
}

TEST_F(Altar, AHeroWhoHasGrownIsNotSoldAgain) {
    local->player([](Player& player) { player.recruit(2001); });
    EXPECT_EQ(call(RemoteList::PUB_EXCHANGE_HERO, {{"userId", user->userVo()->userId}, {"heroId", 1}})["f"],
              int{server::CLAIMED})
        << "she was 1 once";
}

TEST_F(Altar, AFreeCallIsThereOnce) {
    const Value free{{"userId", user->userVo()->userId}, {"type", 1}};
    EXPECT_FALSE(call(RemoteList::PUB_CALL_HERO_CS, free)["f"].has());
    EXPECT_EQ(call(RemoteList::PUB_CALL_HERO_CS, free)["f"], int{server::TOO_EARLY});
}

}   // namespace zenka
