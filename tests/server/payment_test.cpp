// Who pays with what: the same for every feature that sells an action, from its model to the server's books.
#include "game/events/happybreakjarmodel.h"
#include "game/events/losttreasuremodel.h"
#include "game/recruit/pubmodel.h"
#include "game/town/buildmodel.h"
#include "game/town/buildqueuemodel.h"
#include "tests/server/playing.h"

namespace zenka {

namespace {

class Payments : public Playing {
protected:
    Payments() {
        root->map<HappyBreakJarModel>(), root->map<LostTreasureModel>(), root->map<PubModel>();
        root->map<BuildModel>(), root->map<BuildQueueModel>();
        jar = root->get<HappyBreakJarModel>(), treasure = root->get<LostTreasureModel>();
        local->player([](Player& player) {
            player.info().set("vipName", "VIP8"), player.info().set("gridCount", 200);
            player.info().set("physicalStrength", 0);
        });
        user->updateVip(8);
        user->setBagCells(200);
        login = enter();
        treasure->setBaseInfo(login["exchangeTimes"]);
    }

    // The player has so many of these, on both sides.
    void own(const std::string& id, int count) {
        local->player([&](Player& player) {
            player.give(id, count);
            player.take(id, player.count(id) - count);
        });
        const int had = static_cast<int>(bag->getBagItemCountByItemId(id));
        if (had > 0) bag->updateItemCountById(id, count - had);
        else if (count > 0) {
            Value given;
            local->player([&](Player& player) { player.take(id, count), given = player.give(id, count); });
            bag->autoInsert(Value::List{given});
        }
    }

    HappyBreakJarModel* jar;
    LostTreasureModel* treasure;
};

}   // namespace

TEST_F(Payments, WhatThePlayerOwnsPaysBeforeHisIngotsDo) {
    auto* const altar = root->get<PubModel>();
    altar->init();
    while (treasure->freeExchangeTimes > 0) treasure->exchange(), answered();
    auto* const tree = root->get<BuildModel>();

    const struct {
        const char* what;
        std::string item;
        int needed, price;
        std::function<void()> act;
    } actions[] = {
        {"ten calls", "1120149", 9, 80, [&] { altar->callHero(*altar->pool(PubVo::EPIC), PubModel::TEN); }},
        {"the jar", HappyBreakJarModel::JAR_ITEM_ID, 1, 10, [&] { jar->start_break_jar(); }},
        {"a dig", LostTreasureModel::EXCHANGE_ITEM, 1, 5, [&] { treasure->exchange(); }},
        {"ten digs", LostTreasureModel::EXCHANGE_ITEM, 10, 5, [&] { treasure->batchExchange(); }},
        {"stamina", UserModel::ADD_PHYSICAL_ITEMID, 1, 20, [&] { user->addPhysFun(UserModel::ADD_PHYSICAL_ITEMID); }},
        {"water", BuildModel::buildItemId, 1, store->getBaseItemInfo(BuildModel::buildItemId)->z_price,
         [&] { tree->useEffectItem(); }},
    };
    answered();
    for (const auto& [what, item, needed, price, act] : actions) {
        for (const int owned : {needed, needed - 1, 0}) {
            own(item, owned);
            const int ingots = user->userVo()->userZMenoy;
            act();
            EXPECT_EQ(answered(), "") << what;
            EXPECT_EQ(ingots - user->userVo()->userZMenoy, (needed - owned) * price) << what << " with " << owned;
            if (item == HappyBreakJarModel::JAR_ITEM_ID) continue;   // its prize may be another hammer
            EXPECT_EQ(bag->getBagItemCountByItemId(item), 0u) << what << " with " << owned;
        }
        expectSameBalance();
    }
}

TEST_F(Payments, NoIngotsGoThatNobodyHasAgreedTo) {
    own(HappyBreakJarModel::JAR_ITEM_ID, 0);
    EXPECT_TRUE(call(RemoteList::START_BREAK_JAR)["f"].has());
    EXPECT_TRUE(call(RemoteList::START_BREAK_JAR, {{"newMoneyType", "11"}, {"omoney", 9}})["f"].has());
    expectSameBalance();
}

// However the answer gets lost: he presses "again", and the server gives it once more. A second purchase is a new one,
// though it has the same words.
TEST_F(Payments, APurchaseWhoseAnswerIsLostIsDoneOnce) {
    using enum server::Trouble;
    for (const auto trouble : {BREAK_OFF, NOTHING, NO_JSON, FAILURE, SILENCE}) {
        own(HappyBreakJarModel::JAR_ITEM_ID, 0);   // the jar may hold one
        const int ingots = user->userVo()->userZMenoy, failures = caller->failures;
        local->trouble("shake!shakeJar", trouble);
        jar->start_break_jar();
        ASSERT_TRUE(until([&] { return !local->hasTrouble(); }));
        times->slow = trouble == SILENCE;   // the client's patience ends once the server has been asked
        ASSERT_TRUE(until([&] { return caller->failures > failures; }));
        times->slow = false;
        service->retryAction();
        EXPECT_EQ(answered(), "");
        EXPECT_EQ(user->userVo()->userZMenoy, ingots - 10);
        expectSameBalance();
    }
    EXPECT_EQ(jar->breakJarTimes, 5);
    trace.clear();   // what was no reply has been noted
}

// The first try reaches the server after the second one, and after other calls.
TEST_F(Payments, APurchaseThatTheRoadHasHeldBackIsDoneOnce) {
    own(HappyBreakJarModel::JAR_ITEM_ID, 0);
    const int ingots = user->userVo()->userZMenoy;
    local->setDelay(2);
    jar->start_break_jar();
    ASSERT_TRUE(until([&] { return local->isHolding(); }));
    local->setDelay(0);
    times->slow = true;   // the client's patience ends
    ASSERT_TRUE(until([&] { return caller->failures == 1; }));
    times->slow = false;
    service->retryAction();
    for (int later = 0; later < 20 && local->isHolding(); ++later) EXPECT_EQ(answered(), "");
    ASSERT_TRUE(until([&] { return local->calls("shake!shakeJar").size() == 2; }));
    EXPECT_EQ(user->userVo()->userZMenoy, ingots - 10);
    expectSameBalance();
}

// The day changes while he looks on: the question names the price that is taken.
TEST_F(Payments, TenDigsCostTheSameAfterMidnight) {
    while (treasure->exchangeTimes > 1) treasure->exchange(), answered();
    own(LostTreasureModel::EXCHANGE_ITEM, 0);
    treasure->exchange(), answered();
    ASSERT_EQ(treasure->exchangeTimes, 0);
    local->setTime(static_cast<double>(time(nullptr)) + 24 * 3600);
    treasure->resetTimes();
    const int ingots = user->userVo()->userZMenoy;
    treasure->batchExchange();
    EXPECT_EQ(answered(), "");
    EXPECT_EQ(user->userVo()->userZMenoy, ingots - 50);
    EXPECT_EQ(treasure->freeExchangeTimes, 2) << "whoever pays for ten still has them";
    expectSameBalance();
}

TEST_F(Payments, ADigBringsWhatIsShownAfterANewLevel) {
    int level = 0;
    local->player([&](Player& player) { player.learn(30'000), level = player.level(); });
    ASSERT_GT(level, user->userVo()->userLv);
    user->updateExp(0, level);
    const double gold = user->userVo()->userMenoy;
    const int shown = treasure->exchangeGainMoney;
    treasure->exchange();
    EXPECT_EQ(answered(), "");
    EXPECT_EQ(user->userVo()->userMenoy, gold + shown);
    EXPECT_EQ(treasure->exchangeGainMoney, shown);
}

TEST_F(Payments, WhoHasJustRisenPaysForAllTenDigs) {
    user->updateVip(1);
    treasure->setBaseInfo({{"leftTimes", 3}, {"exchangeNeedProps", 1}, {"batchNeedProps", 3}});
    user->updateVip(8);
    own(LostTreasureModel::EXCHANGE_ITEM, 0);
    const int ingots = user->userVo()->userZMenoy;
    treasure->batchExchange();
    EXPECT_EQ(answered(), "");
    EXPECT_EQ(user->userVo()->userZMenoy, ingots - 50);
}

}   // namespace zenka
