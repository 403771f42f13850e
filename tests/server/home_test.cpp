// The town and the farm on the server's side: what costs time takes it, and all of it outlives a restart.
#include "tests/server/local.h"

namespace zenka {

namespace {

class Home : public Local {
protected:
    Home() {
        local->setTime(now);
        reply = enter();
    }
    void pass(double seconds) { local->setTime(now += seconds); }
    void restart() {
        start();
        local->setTime(now);
        reply = enter();
    }
    int level(int type) const {
        return reply["BuildingList"].list()[static_cast<std::size_t>(type) - 1]["level"].asInt();
    }
    Value field(int earth) {
        const Value farm = call(RemoteList::SYS_POOL_OPENPLANT)["plant"];
        return farm.list()[static_cast<std::size_t>(earth) - 1];
    }
    int gold() {
        int amount = 0;
        local->player([&](Player& player) { amount = player.info()["userMoney"].asInt(); });
        return amount;
    }
    int refusal(std::string_view key, const Value& params = Value::Map()) { return call(key, params)["f"].asInt(); }

    double now = HandTimes::START + 100 * 24 * 3600;
    Value reply;
};

}   // namespace

TEST_F(Home, ABuildingRisesAndKeepsItsQueueBusy) {
    local->player([](Player& player) { player.earn(server::money::GOLD, 1'000'000); });
    const int before = level(1), rich = gold();
    const Value tree{{"type", 1}, {"userBuildingId", 1}};
    const Value done = call(RemoteList::SYS_CONSTRUCT_UP, tree);
    ASSERT_GT(done["queueCdTime"].asInt(), 0) << writeJson(done);
    EXPECT_LT(gold(), rich);
    EXPECT_EQ(refusal(RemoteList::SYS_CONSTRUCT_UP, {{"type", 2}}), server::TOO_EARLY);

    restart();
    EXPECT_EQ(level(1), before + 1);
    EXPECT_EQ(reply["queueObject"]["queueList"].list()[0]["queueCdTime"], done["queueCdTime"]);
    pass(done["queueCdTime"].asNumber());
    EXPECT_EQ(refusal(RemoteList::SYS_CONSTRUCT_UP, {{"type", 2}}), 0);
}

TEST_F(Home, TheTreeBearsGoldOnceAPeriod) {
    const int before = gold();
    EXPECT_EQ(refusal(RemoteList::SYS_GETBUILD_MONEY), server::TOO_EARLY);
    pass(601);
    const Value got = call(RemoteList::SYS_GETBUILD_MONEY);
    EXPECT_GT(got["productMoney"].asInt(), 0);
    EXPECT_EQ(gold(), before + got["productMoney"].asInt());
    EXPECT_EQ(refusal(RemoteList::SYS_GETBUILD_MONEY), server::TOO_EARLY);
}

TEST_F(Home, WaterForTheTreeAndNewBeadsForTheAbacusBringMoreGold) {
    const std::tuple<int, std::string_view, const char*> cases[] = {
        {1120010, RemoteList::SYS_GETBUILD_MONEY, "productMoney"}, {1120012, RemoteList::SYS_ACTGAIN, "imposeMoney"}};
    for (const auto& [helper, collect, gold] : cases) {
        pass(601);
        const int alone = call(collect, {{"imposeType", 0}})[gold].asInt();
        local->player([&](Player& player) { player.give(helper); });
        EXPECT_EQ(refusal(RemoteList::SYS_BANK_EFFECT_ITEM_USE, {{"itemId", helper}}), 0);
        pass(601);
        EXPECT_GT(call(collect, {{"imposeType", 0}})[gold].asInt(), alone) << helper;
    }
}

TEST_F(Home, AFishBringsGoldByThePlayersLevel) {
    int level = 0;
    local->player([&](Player& player) {
        level = player.level();
        player.part("fishing").set("fish", {{"1", 3}});
    });
    const int before = gold(), each = 10 * level;
    EXPECT_EQ(call(RemoteList::FISHING_USEONEFISH, {{"fishId", 1}})["rewardCount"], each);
    EXPECT_EQ(call(RemoteList::FISHING_USEFISH)["reward"]["1"], 2 * each);
    EXPECT_EQ(gold(), before + 3 * each);
}

// As when the game is started before the machine has asked what time it is.
TEST_F(Home, AClockThatWasAheadTakesNothingBack) {
    constexpr int REFILL = 1800, AHEAD = 8 * 3600, PET = 1;
    local->player([](Player& player) {
        player.part("realm").set("pets", Value::List{{{"userPetId", PET}, {"exp", 100}}});
        player.part("realm").set("seats", 1);
    });
    pass(AHEAD);
    EXPECT_EQ(refusal("science!trainPet", {{"userPetId", PET}}), 0);
    local->player([](Player& player) { player.pay(server::money::STAMINA, 100); });
    const auto freeCalls = [&] { return std::atoi(call("build!viewRecruit")["type1"].asText().c_str()); };
    const auto collections = [&] { return call("build!viewMoneyHouse")["leftTimes0"].asInt(); };
    const int calls = freeCalls(), left = collections();
    pass(-AHEAD);
    restart();
    EXPECT_LE(reply["UserInfo"]["surplusSecond"].asInt(), REFILL);
    EXPECT_EQ(freeCalls(), calls);
    EXPECT_EQ(collections(), left);
    EXPECT_EQ(call("science!endTrainPet", {{"userPetId", PET}, {"exec", 1}})["exp"], 100);
}

TEST_F(Home, AClockThatWasAYearAheadKeepsNobodyWaiting) {
    constexpr double HOUR = 3600, YEAR = 365 * 24 * HOUR;
    constexpr int RADISH = 1050001, DRUM = 1120129;
    const Value& place = server::row("s_queue_item", {{"queue_count", 1}});
    local->player([&](Player& player) {
        player.info().set("vipName", "VIP12");
        player.give(place["item_id"], place["item_count"].asInt());
    });
    ASSERT_EQ(refusal(RemoteList::BUILDQUEUE_NEW, {{"itemId", place["item_id"]}}), 0);
    local->player([](Player& player) { player.give(1120001); });   // a chisel
    ASSERT_EQ(refusal("build!openMine", {{"mineId", 2}}), 0);
    for (const double ahead : {YEAR, 8 * HOUR}) {
        pass(ahead);
        enter();
        pass(-ahead);
        const Value queues = enter()["queueObject"]["queueList"], mines = call("build!openMineDlg")["mineList"];
        EXPECT_EQ(queues.list().back()["queuevalidTime"], 7 * 24 * HOUR) << "it was paid for";
        EXPECT_EQ(mines.list()[1]["mineEndTime"], 7 * 24 * HOUR) << "and so was this";
    }

    pass(YEAR);
    reply = enter("newcomer");
    local->player([](Player& player) { player.give(DRUM, 2); });
    EXPECT_EQ(refusal(RemoteList::SYS_POOL_PLANT, {{"plantId", 1}, {"seedId", RADISH}}), 0);
    EXPECT_EQ(refusal(RemoteList::CALL_JULONG), 0);
    pass(-YEAR);
    EXPECT_EQ(refusal(RemoteList::GET_SEVEN_GIFT, {{"boxId", 1}}), 0);
    EXPECT_EQ(refusal(RemoteList::GET_SEVEN_GIFT, {{"boxId", 2}}), server::TOO_EARLY);
    pass(HOUR);
    EXPECT_EQ(refusal(RemoteList::SYS_POOL_GAIN, {{"plantId", 1}}), 0);
    EXPECT_EQ(refusal(RemoteList::CALL_JULONG), 0) << "the god flies for everybody, and for a few minutes";
}

TEST_F(Home, ARadishGrowsWhileThePlayerIsAway) {
    constexpr int RADISH = 1050001;
    const int before = gold();
    const Value time = call(RemoteList::SYS_POOL_PLANT, {{"plantId", 1}, {"seedId", RADISH}})["lastTime"];
    EXPECT_EQ(time, 600);
    EXPECT_EQ(refusal(RemoteList::SYS_POOL_PLANT, {{"plantId", 1}, {"seedId", RADISH}}), server::CONDITION_NOT_MET);
    EXPECT_EQ(refusal(RemoteList::SYS_POOL_GAIN, {{"plantId", 1}}), server::TOO_EARLY);
    pass(200);
    restart();
    EXPECT_EQ(field(1)["plantEndTime"], 400);
    pass(400);
    const Value harvest = call(RemoteList::SYS_POOL_GAIN, {{"plantId", 1}});
    EXPECT_EQ(harvest["rewardId"], 1);
    EXPECT_EQ(gold(), before + harvest["itemCount"].asInt());
    EXPECT_EQ(field(1)["plantStatus"], 0);
}

TEST_F(Home, AToolTagOpensTheFourthFieldOfABeginner) {
    constexpr int TOOL_TAG = 1120050, FOURTH = 4;
    const auto fields = [&] { return reply["plantInfo"]["plant"].list().size(); };
    EXPECT_EQ(fields(), 7u);
    local->setSettled(false);
    reply = enter("beginner");
    EXPECT_EQ(fields(), 3u);
    const auto growTo = [&](int level) {
        local->player([=](Player& player) { player.info().set("expLevel", level); });
    };
    local->player([](Player& player) { player.give(TOOL_TAG); });
    growTo(5);
    EXPECT_EQ(refusal(RemoteList::SYS_POOL_OPENFIELD, {{"earthId", FOURTH}}), server::LEVEL_TOO_LOW);
    growTo(6);
    EXPECT_EQ(refusal(RemoteList::SYS_POOL_OPENFIELD, {{"earthId", FOURTH}}), 0);
    local->player([](Player& player) { EXPECT_EQ(player.count(TOOL_TAG), 0); });
    reply = enter("beginner");
    EXPECT_EQ(fields(), 4u);
}

TEST_F(Home, NobodyHasWrittenToHimBeforeHeCame) {
    const double came = now * 1000;
    pass(3600);
    const Value letters = call(RemoteList::MAIL_GET_DATA)["userMails"];
    ASSERT_FALSE(letters.list().empty());
    for (const Value& letter : letters.list()) EXPECT_GE(letter["sendTime"].asNumber(), came) << writeJson(letter);
}

}   // namespace zenka
