// The player's account: the bounds of its values, the stamina, the server's day.
#include "game/common/initevent.h"
#include "game/common/itemconsumeevent.h"
#include "tests/game/player/account.h"
#include "tests/support/written.h"

namespace zenka {

TEST_F(Account, EveryValueKeepsItsBounds) {
    UserVo& vo = written(user->userVo());
    vo.physicalMax = 100;
    // The rows run in order on the same account: the 50 gold of the first are what the second
    // overdraws. Each function makes its change and then reads the value, which the comma keeps in
    // that order. Setting fame to 0 leaves the 5, and contribution is unsigned with 32 bits, so -1
    // from 0 becomes 4294967295.
    const struct {
        const char* what;
        std::function<double()> change;
        double expected;
    } cases[] = {
        {"gold", [&] { return user->updateMenoy(50), vo.userMenoy; }, 50},
        {"gold never ends below 0", [&] { return user->updateMenoy(-100), vo.userMenoy; }, 0},
        {"premium currency neither", [&] { return user->updateZMenoy(-1), vo.userZMenoy; }, 0},
        {"coupons may", [&] { return user->updateScore(-3), vo.userScore; }, -3},
        {"stamina stops at its maximum", [&] { return user->updatePhysical(130), vo.physicalValue; }, 100},
        {"but can be set above it", [&] { return user->updatePhysical(150, UserModel::SET), vo.physicalValue; }, 150},
        {"fame", [&] { return user->updateUserFame(5), user->updateUserFame(0, UserModel::SET), vo.userFame; }, 5},
        {"contribution wraps", [&] { return user->updateFactionContribution(-1), vo.factionContribution; },
         4294967295.0},
    };
    for (const auto& [what, change, expected] : cases) EXPECT_EQ(change(), expected) << what;
}

TEST_F(Account, TheStaminaMaximumFollowsTheHigherOfGradeAndLevel) {
    // The two are compared and not added up: at level 65 the level gives 220 and grade 4 gives
    // 240, so 240 holds.
    const struct {
        int level, vip, maximum;
    } cases[] = {{59, 0, 200}, {65, 0, 220}, {65, 4, 240}, {85, 0, 280}, {95, 0, 320}, {95, 10, 330}};
    for (const auto& [level, vip, maximum] : cases) {
        user->updateExp(0, level);
        user->updateVip(vip);
        EXPECT_EQ(user->userVo()->physicalMax, maximum) << level << " " << vip;
    }
    // The level falls from 95 to 59, but the maximum of 330 stays.
    user->updateExp(0, 59);
    EXPECT_EQ(user->userVo()->physicalMax, 330) << "only a level-up counts it anew";
    EXPECT_EQ(user->userPrevData(), (std::vector{95, 0, 100}));
}

TEST_F(Account, MidnightStartsANewDayOnceInTheZoneOfTheDevice) {
    const auto ear = make<Ear>();
    ear->hear(root->everywhere, InitEvent::INIT_UPDATASERVER_TIMER, "day");
    ear->hear(root->everywhere, InitEvent::INIT_UPDATASERVER_TIMER_HOURS, "hour");

    // Without these eight hours the moment below would be 16:00, and no day would end there.
    times->zone = 8 * 3600;
    const double midnight = 1'600'012'800;   // 0:00 eight hours east of Greenwich
    // The server's time is given in milliseconds, the constant in seconds. The clock starts two
    // seconds before midnight.
    user->setSysDataCompareToLocalTime((midnight - 2) * 1000);
    written(user->userVo()).todayTotalLoginTime = 500;
    user->startClock();
    wait(1);
    EXPECT_EQ(ear->heard, "");
    wait(1);
    EXPECT_EQ(ear->heard, "hour");
    // The 500 seconds of the old day are dropped, and the first second of the new one is already
    // counted.
    EXPECT_EQ(user->userVo()->todayTotalLoginTime, 1);
    // This is 9 seconds past midnight. The hour is announced at once, but the day waits longer,
    // and then comes only once.
    wait(9);
    EXPECT_EQ(ear->heard, "hour") << "the server is still busy with it";
    wait(30);
    EXPECT_EQ(ear->heard, "hour day");
}

TEST_F(Account, TheNewDayIsNoticedHoweverTheClockPassesMidnight) {
    const auto ear = make<Ear>();
    ear->hear(root->everywhere, InitEvent::INIT_UPDATASERVER_TIMER, "day");
    // Two hours before the midnight of the test above.
    const double evening = 1'600'012'800 - 7200;
    user->setSysDataCompareToLocalTime(evening * 1000);
    user->startClock();
    written(user->userVo()).buyPhisicalCount = 3;

    // The time jumps without the seconds in between, so midnight itself is never seen. The new day
    // has to be noticed from the date having changed.
    turn(11 * 3600);   // the lid was closed
    wait(12);
    EXPECT_EQ(ear->heard, "day");
    EXPECT_EQ(user->userVo()->buyPhisicalCount, 0);
    EXPECT_NEAR(user->userVo()->userLoginTime / 1000, evening + 11 * 3600 + 12, 1);

    // One second past the following midnight: a correction by the server can also skip the moment,
    // and the day still counts.
    user->setSysDataCompareToLocalTime((evening + 24 * 3600 + 7201) * 1000);   // the server knows better
    wait(12);
    EXPECT_EQ(ear->heard, "day day");
    // Now the clock is put back to ten seconds before that same midnight and passes it a second
    // time. A day that has been announced is not announced again.
    user->setSysDataCompareToLocalTime((evening + 24 * 3600 + 7190) * 1000);
    wait(30);
    EXPECT_EQ(ear->heard, "day day") << "the same midnight again";
}

TEST_F(Account, LongPlayIsWarnedOfAgainAndAgain) {
    const auto ear = make<Ear>();
    ear->hear(root->everywhere, UserMEvent::USER_CHENTMI_3HOURS, "3");
    ear->hear(root->everywhere, UserMEvent::USER_CHENTMI_5HOURS, "5");
    user->setSysDataCompareToLocalTime(1.6e12);
    written(user->userVo()).todayTotalLoginTime = 10799;

    // Each call counts one second of play, so hours pass without waiting.
    const auto play = [&](int seconds) {
        while (seconds-- > 0) user->getNowData();
    };
    // Exactly 10800 seconds are not yet too long; the warning needs one more.
    play(1);
    EXPECT_EQ(ear->heard, "");
    play(1);
    EXPECT_EQ(ear->heard, "3");
    play(1800);
    EXPECT_EQ(ear->heard, "3");
    // The warning returns after 1801 seconds, at 12602.
    play(1);
    EXPECT_EQ(ear->heard, "3 3");
    // Up to second 18902: "3" comes again at 14403 and 16204. From 18001 on "5" takes its place
    // and returns after 901 seconds, so 18005 brings no further "3".
    play(18001 + 901 - 12602);
    EXPECT_EQ(ear->heard, "3 3 3 3 5 5");
}

TEST_F(Account, BoughtStaminaIsBookedAsTheServerSaysAndARefusalChangesNothing) {
    class Payer : public Object {   // agrees to everything
    public:
        explicit Payer(Object* everywhere) { listen(everywhere, ItemConsumeEvent::ITEMCONSUME_EVENT, &Payer::pay); }
        // Calls back at once with the parameters of the request, as if the player had confirmed
        // the payment.
        void pay(ItemConusemrVO& request) { request.backFun(request.payparam); }
    };
    const auto payer = make<Payer>(root->everywhere.get());
    UserVo& vo = written(user->userVo());
    vo.physicalMax = 200;
    user->updateZMenoy(100, UserModel::SET);
    bag->autoInsert(readJson(R"([{"userPackageId": 60, "itemId": "1120032", "itemType": 4, "itemCount": 2}])"));

    user->addPhysFun(UserModel::ADD_PHYSICAL_ITEMID);
    // The refusal names a price as well, and it must not be charged.
    server->reply(RemoteList::USER_ADDPHYSICAL, R"({"f": 1012, "payOmoney": 20})");
    EXPECT_EQ(vo.physicalValue, 0);
    EXPECT_EQ(vo.userZMenoy, 100);

    user->addPhysFun(UserModel::ADD_PHYSICAL_ITEMID);
    // The price and the number of purchases are taken from the reply, which does not mention the
    // 50 stamina.
    server->reply(RemoteList::USER_ADDPHYSICAL, R"({"buyPhysicalCount": 3, "payOmoney": 20})");
    EXPECT_EQ(vo.physicalValue, 50);
    EXPECT_EQ(vo.userZMenoy, 80);
    EXPECT_EQ(vo.buyPhisicalCount, 3);
    EXPECT_EQ(count("1120032"), 2) << "ingots have paid";
}

}   // namespace zenka
