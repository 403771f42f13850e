// The server lets a player do what his client shows as possible, and no more.
#include "server/room.h"
#include "tests/server/playing.h"

namespace zenka {
namespace {

class Fair : public Playing {
protected:
    int refusal(std::string_view key, const Value& params = Value::Map()) { return call(key, params)["f"].asInt(); }
    int stamina() {
        int now = 0;
        local->player([&](Player& player) { now = player.info()[server::money::STAMINA].asInt(); });
        return now;
    }
};

TEST_F(Fair, TheMostStaminaIsTheSameOnBothSides) {
    for (const int level : {1, 59, 60, 70, 80, 90, 100})
        for (int vip = 0; vip <= 12; ++vip) {
            user->updateExp(0, level);
            user->updateVip(vip);
            local->player([&](Player& player) {
                player.info().set("expLevel", level);
                player.info().set("vipName", "VIP" + std::to_string(vip));
                EXPECT_EQ(server::mostStamina(player), user->userVo()->physicalMax) << level << ", " << vip;
            });
        }
}

TEST_F(Fair, StaminaComesBackWhileThePlayerIsThere) {
    constexpr double HALF_HOUR = 1800;
    double now = HandTimes::START + 100 * 24 * 3600;
    local->setTime(now);
    enter("rower");
    int most = 0;
    local->player([&](Player& player) {
        most = server::mostStamina(player);
        player.info().set(server::money::STAMINA, most);
    });
    local->setTime(now += 3 * HALF_HOUR);
    EXPECT_EQ(stamina(), most);
    const auto spend = [&](double amount) {
        local->player([&](Player& player) { player.pay(server::money::STAMINA, amount); });
    };
    spend(50);
    EXPECT_EQ(stamina(), most - 45) << "one refill had been waiting for room";
    local->setTime(now += HALF_HOUR - 1);
    EXPECT_EQ(stamina(), most - 45);
    local->setTime(now += HALF_HOUR + 1);
    EXPECT_EQ(stamina(), most - 35);
    EXPECT_EQ(enter("rower")["UserInfo"]["surplusSecond"], HALF_HOUR);
    spend(2);
    local->player([](Player& player) { player.earn(server::money::STAMINA, 1000); });
    EXPECT_EQ(stamina(), most) << "a letter brings no more than there is room for";
}

TEST_F(Fair, TheBagIsFullOnBothSidesAtOnce) {
    const auto bothFull = [&] {
        local->player([&](Player& player) { EXPECT_EQ(server::bagIsFull(player), bag->isFull()); });
        return bag->isFull();
    };
    const auto bring = [&](int itemId) {
        Value given;
        local->player([&](Player& player) { given = player.give(itemId); });
        bag->autoInsert(Value::List{given});
    };
    constexpr int SEED = 1050003, SWORD = 2110502;
    while (!bothFull()) {
        const int left = bag->isKongNum();
        bring(SEED);
        EXPECT_EQ(bag->isKongNum(), left);
        bring(SWORD);
        ASSERT_EQ(bag->isKongNum(), left - 1);
    }
    EXPECT_EQ(refusal(RemoteList::PUB_CALL_HERO_YX, {{"type", 1}}), server::BAG_FULL);
}

// Of some things the caller says how many. What he has made up is refused, and nothing is booked.
TEST_F(Fair, NobodySellsOrPaysWhatHeHasMadeUp) {
    int wings = 0;
    local->player([&](Player& player) { wings = player.give(2160100)["userPackageId"].asInt(); });
    EXPECT_EQ(refusal(RemoteList::SYS_SELL_ITEM, {{"itemInfo", std::to_string(wings) + ",2147483647"}}),
              server::TOO_FEW_ITEMS);

    const auto whistle = [&](int count) {
        return refusal(RemoteList::BUILDQUEUE_SPEEDUP, {{"queueId", 0}, {"itemCount", count}});
    };
    EXPECT_EQ(whistle(1), server::CONDITION_NOT_MET) << "nobody builds";
    ASSERT_EQ(refusal(RemoteList::SYS_CONSTRUCT_UP, {{"type", 1}, {"userBuildingId", 1}}), 0);
    EXPECT_EQ(whistle(0), server::IMPOSSIBLE);
    EXPECT_EQ(whistle(1), 0);
    local->player([&](Player& player) {
        EXPECT_EQ(player.count(1120011), 4);
        EXPECT_TRUE(player.piece(wings).has());
    });
}

}   // namespace
}   // namespace zenka
