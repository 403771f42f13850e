// Signing in and making up for missed days, from the client's record to the server's.
#include "game/common/itemconsumetype.h"
#include "game/events/signmodel.h"
#include "server/command.h"
#include "server/daytime.h"
#include "tests/server/playing.h"

#include <chrono>

namespace zenka {
namespace {

class Signing : public Playing {
protected:
    class Rewards : public Object {
    public:
        Value last;
        Callback<const Value&> taker() { return bind(&Rewards::take); }

    private:
        void take(const Value& reply) { last = reply; }
    };

    Signing() {
        root->map<SignModel>();
        model = root->get<SignModel>();
        user->setSysDataCompareToLocalTime(login["UserInfo"]["userLoginTime"].asNumber());
    }
    void TearDown() override {
        rewards = nullptr;
        Playing::TearDown();
    }
    // Of the game's zone.
    static std::chrono::year_month_day today() {
        using namespace std::chrono;
        return floor<days>(system_clock::now() + hours(8));
    }

    SignModel* model;
    Ref<Rewards> rewards = make<Rewards>();
};

TEST_F(Signing, ADayIsSignedOnce) {
    model->getSignInfo();
    answered();
    ASSERT_TRUE(model->signInfo());
    EXPECT_TRUE(model->signInfo()->signDates.empty());
    EXPECT_TRUE(model->signInfo()->freeState);
    ASSERT_EQ(model->signInfo()->rewardList.size(), 3u);
    EXPECT_EQ(model->signInfo()->rewardList[0].ids, "1900001,1150002,oMoney");

    const int day = static_cast<int>(static_cast<unsigned>(today().day()));
    model->sign(day, rewards->taker());
    EXPECT_EQ(answered(), "");
    EXPECT_TRUE(rewards->last["onceReward"].has());
    EXPECT_EQ(model->signInfo()->signDates.size(), static_cast<std::size_t>(day));
    EXPECT_EQ(model->signInfo()->signDates.back(), 1);
    model->sign(day, rewards->taker());
    EXPECT_EQ(answered(), "refused");
}

TEST_F(Signing, TheFirstMissedDayIsFreeTheNextOneIsPaidForAndTheTenthBringsABox) {
    const unsigned day = static_cast<unsigned>(today().day()), month = static_cast<unsigned>(today().month());
    if (day < 3) GTEST_SKIP() << "no two days of this month are over";
    local->player([&](Player& player) {
        // Eight days are signed; those that are still to come stand in for days that are over.
        player.part("sign").set(std::to_string(static_cast<int>(today().year())) + "-" + std::to_string(month),
                                0xffu << 20);
        player.earn(server::money::INGOTS, 100);
    });
    user->updateZMenoy(100);
    model->getSignInfo();
    answered();
    const int ingots = user->userVo()->userZMenoy;
    model->addSign(1, static_cast<int>(month), rewards->taker());
    EXPECT_EQ(answered(), "");
    EXPECT_FALSE(rewards->last["moreReward"].has());
    EXPECT_FALSE(model->signInfo()->freeState);
    EXPECT_EQ(user->userVo()->userZMenoy, ingots);

    model->addSign(2, static_cast<int>(month), rewards->taker());
    EXPECT_EQ(answered(), "");
    EXPECT_EQ(rewards->last["payOmoney"], 10);
    EXPECT_EQ(rewards->last["moreReward"]["oMoney"], 50);
    EXPECT_EQ(user->userVo()->userZMenoy, ingots - 10) << "the window books what the box brings";

    model->addSign(2, static_cast<int>(month), rewards->taker());
    EXPECT_EQ(answered(), "refused") << "it is signed";
}

TEST_F(Signing, ADayThatAHostingPageTakesTheMoneyForBringsItsRewards) {
    store->appID = StaticInfoManager::SOCIAL_PLATFORM;
    model->addSign(1, 1, rewards->taker());
    root->get<ItemConusmerModel>()->CounsmerItemBackFun(ItemConsumeType::addedSign, {{"onceReward", 1}});
    EXPECT_TRUE(rewards->last["onceReward"].has());
}

TEST_F(Signing, WhoLeavesBeforeTheAnswerLeavesNothingBehind) {
    class Window : public Model {
    public:
        Callback<const Value&> taker() { return bindToTheEnd(&Window::take); }

    private:
        void take() {}
    };
    root->map<Window>();
    model->sign(1, root->get<Window>()->taker());
    model->addSign(1, 1, root->get<Window>()->taker());
}

TEST_F(Signing, ADayBeginsAtThePlayersMidnight) {
    constexpr double MIDNIGHT = 1'600'059'600;   // five hours west of Greenwich
    const auto dayAt = [](double now) { return server::Player({}, now).day(); };
    EXPECT_EQ(dayAt(MIDNIGHT - 1), dayAt(MIDNIGHT)) << "in the game's own zone it is one in the afternoon";
    const double before = server::secondsAhead.exchange(-5 * 3600);
    EXPECT_EQ(dayAt(MIDNIGHT - 1) + 1, dayAt(MIDNIGHT));
    Player atNoon({}, MIDNIGHT + 12 * 3600);
    const Value bosses = server::Commands::all().at("wboss!check")(atNoon, {})["activity"];
    EXPECT_EQ(bosses.list().size(), 1u) << "it comes at noon";
    server::secondsAhead = before;
}

TEST_F(Signing, AMonthIsReadFromItsBits) {
    EXPECT_EQ(SignModel::daysOf(0), std::vector<int>{});
    EXPECT_EQ(SignModel::daysOf(5), (std::vector<int>{1, 0, 1}));
    EXPECT_EQ(SignModel::daysOf(1u << 30).size(), 31u);
}

}   // namespace
}   // namespace zenka
