// Merchants, cards, codes and events that no window opens: each model against the server, with a refusal that changes nothing.
#include "game/events/activehallmodel.h"
#include "game/events/activemodel.h"
#include "game/events/cdkview.h"
#include "game/events/lotterymodel.h"
#include "game/events/monthcardview.h"
#include "game/shops/glintmodel.h"
#include "game/shops/perstigemerchantmodel.h"
#include "game/shops/secretshopmodel.h"
#include "tests/server/playing.h"

namespace zenka {

namespace {

class Selling : public Playing {
protected:
    template <class Model> Model* model() { return root->map<Model>(), root->get<Model>(); }

    static constexpr double DAY = 24 * 3600;
    void passDays(int days) { local->setTime(now_ += days * DAY); }
    void changeInfo(std::string_view name, const Value& value) {
        local->player([&](Player& player) { player.info().set(name, value); });
    }

    double now_ = static_cast<double>(time(nullptr));
};

}   // namespace

TEST_F(Selling, ThePrestigeMerchantSellsEachOfHisGoodsOnce) {
    auto* const merchant = model<PerstigeMerchantModel>();
    user->updateUserFame(login["UserInfo"]["reputation"].asInt(), UserModel::SET);
    merchant->init();
    EXPECT_EQ(answered(), "");
    ASSERT_EQ(merchant->data().size(), 11u);
    const int fame = user->userVo()->userFame;
    const Ref<PerstigeMerchantItemVO> goods = merchant->data()[3];
    const int id = goods->id, price = goods->currencyCount;
    merchant->buyItem(id);
    EXPECT_EQ(answered(), "");
    EXPECT_EQ(goods->id, 0);
    EXPECT_EQ(user->userVo()->userFame, fame - price);
    merchant->buyItem(id);
    EXPECT_EQ(answered(), "refused");
    local->player([&](Player& player) { EXPECT_EQ(player.info()["reputation"].asInt(), fame - price); });
    expectSameBalance();

    const int ingots = user->userVo()->userZMenoy;
    merchant->refresh();   // before its time, for a card
    EXPECT_EQ(answered(), "");
    EXPECT_EQ(user->userVo()->userZMenoy, ingots - 10);
    EXPECT_NE(goods->id, 0) << "there is something new";

    now_ += 5 * 3600, local->setTime(now_);
    times->turn(5 * 3600);
    merchant->keepWatch(), merchant->keepWatch();
    EXPECT_EQ(answered(), "");
    EXPECT_EQ(local->calls("reputationStore!refreshStore").size(), 2u) << "new goods are asked for once";
    EXPECT_GT(merchant->remainingTime(), 0);
    expectSameBalance();
}

TEST_F(Selling, WhatHasMovedOnTheShelfCostsItsOwnPrice) {
    constexpr int MUCH = 1'000'000;
    auto* const merchant = model<PerstigeMerchantModel>();
    changeInfo("reputation", MUCH), user->updateUserFame(MUCH, UserModel::SET);
    merchant->init();
    answered();
    for (int time = 0; time < 30; ++time) {
        merchant->refresh();
        merchant->buyItem(merchant->data()[3]->id);   // an old one, now and then also among the new
        answered();
    }
    EXPECT_LT(user->userVo()->userFame, MUCH);
    local->player([&](Player& player) { EXPECT_EQ(player.info()["reputation"].asInt(), user->userVo()->userFame); });
}

TEST_F(Selling, WhoHasBoughtTheWholeShelfHasItAndPaysForAFullOne) {
    auto* const merchant = model<PerstigeMerchantModel>();
    local->player([](Player& player) { player.earn(server::money::FAME, 1'000'000); });
    merchant->init();
    answered();
    const auto shelf = merchant->data().size();
    const auto things = [&] {
        int count = 0;
        local->player([&](Player& player) {
            const Value rows = player.bag();
            for (const Value& row : rows.list()) count += row["itemCount"].asInt();
        });
        return count;
    };
    for (const auto& goods : merchant->data()) {
        const int before = things(), thing = goods->itemID;
        merchant->buyItem(goods->id), answered();
        EXPECT_TRUE(things() > before || thing == 0) << thing << " was paid for";   // 0: shards, for the spirits
    }
    merchant->init();   // the window is opened again
    answered();
    ASSERT_EQ(merchant->data().size(), 0u);
    merchant->refresh();
    EXPECT_EQ(answered(), "");
    EXPECT_EQ(merchant->data().size(), shelf - 1) << "all but the trifle of the day, which he has";
}

TEST_F(Selling, TheSecretShopTakesGoldAndIngots) {
    auto* const shop = model<SecretShopModel>();
    shop->getInfo();
    answered();
    ASSERT_EQ(shop->commList().size(), 8u);
    ASSERT_EQ(shop->specialList().size(), 4u);
    changeInfo("userMoney", 1'000'000), user->updateMenoy(1'000'000, UserModel::SET);
    for (const auto& list : {shop->commList(), shop->specialList()})
        for (const auto& goods : list) {
            shop->buyGoods(*goods);
            EXPECT_EQ(answered(), "") << goods->itemName();
        }
    expectSameBalance();
    shop->buyGoods(*shop->specialList()[0]);
    EXPECT_EQ(answered(), "refused");
    shop->refreshGoods(SecretShopModel::PAID);
    EXPECT_EQ(answered(), "");
    EXPECT_EQ(shop->commList().size(), 8u);
    shop->refreshGoods();
    EXPECT_EQ(answered(), "refused") << "it isn't time yet";
    expectSameBalance();
}

TEST_F(Selling, AMonthCardPaysOnceEachDayAndThenEnds) {
    auto* const card = model<MonthCardModel>();
    card->getInfo();
    answered();
    EXPECT_EQ(card->getState(), MonthCardModel::NONE);
    card->buyMonthCard();
    answered();
    EXPECT_EQ(card->getState(), MonthCardModel::NOT_GET);
    EXPECT_EQ(card->getLastDay(), 30);
    for (int day = 30; day > 0; --day) {
        const int ingots = user->userVo()->userZMenoy;
        card->getReward(), card->getReward();
        answered();
        EXPECT_EQ(user->userVo()->userZMenoy, ingots + 100);
        EXPECT_EQ(card->getState(), MonthCardModel::GETTED);
        passDays(1);
    }
    expectSameBalance();
    card->getInfo();
    answered();
    EXPECT_EQ(card->getState(), MonthCardModel::NONE);
}

TEST_F(Selling, APaymentIsCreditedToWhoeverHasTheTicketAndOnlyAsTheListSays) {
    const std::string name = "kv_" + md5("ticket").substr(0, 12);
    const struct {
        const char *ticket, *order;
        int amount, credited;
    } payments[] = {{"ticket", ",1,2", 6, 60}, {"ticket", ",1,2", 1, 0},  {"another", ",1,2", 6, 0}, {"", ",1,2", 6, 0},
                    {"ticket", ",9,2", 6, 0},  {"ticket", ",1,77", 6, 0}, {"ticket", "", 6, 0}};
    for (const auto& [ticket, order, amount, credited] : payments) {
        const auto ingots = [&] {
            int now = 0;
            local->player([&](Player& player) { now = player.info()["userZkMoney"].asInt(); });
            return now;
        };
        const int before = ingots();
        const auto reader = make<Reader>();
        const auto fetch =
            device->http->send({.url = local->url("/pay"),
                                .body = writeJson({{"ticket", ticket}, {"custom", name + order}, {"amount", amount}})},
                               reader->onReply());
        ASSERT_TRUE(until([&] { return reader->text.has_value(); }));
        EXPECT_EQ(ingots(), before + credited) << ticket << order << " " << amount;
    }
}

TEST_F(Selling, ACodeIsGoodOnce) {
    auto* const codes = model<ExchangeModel>();
    ear->hear(root->everywhere, ExchangeEvent::CDK_EXCHANGE_SUCCESS, "good");
    for (const auto& [code, heard] :
         {std::pair("热汤面管够", "good"), {"热汤面管够", "refused"}, {"热汤", "refused"}}) {
        codes->exchangeCDK(code);
        EXPECT_EQ(answered(), heard) << code;
    }
    codes->request_new_player_awards("星垣新人");
    EXPECT_EQ(answered(), "");
    EXPECT_EQ(user->userVo()->newCardStatus, 1);
    codes->request_new_player_awards("星垣新人");
    EXPECT_EQ(answered(), "refused");
    expectSameBalance();
}

TEST_F(Selling, OnlyTheBadgeBringsItsPresentsAndLowersPrices) {
    auto* const badge = model<GlintModel>();
    ear->hear(root->everywhere, GlintEvent::GLINT_EVERYDAY_UPDATA, "day");
    badge->getGlintEveryDay();
    EXPECT_EQ(answered(), "day");
    expectSameBalance();
    changeInfo("isGlint", 1), changeInfo("glintLevel", 3);
    user->setBadge(1, 3);
    const double gold = user->userVo()->userMenoy;
    badge->getGlintEveryDay(), badge->getGlintEveryDay(), badge->getNewPlayer();
    answered();
    EXPECT_EQ(user->userVo()->userMenoy, gold + 6000 + 20000);

    local->player([](Player& player) { player.take("1120032", player.count("1120032")); });
    bag->updateItemCountById("1120032", -static_cast<int>(bag->getBagItemCountByItemId("1120032")));
    changeInfo("physicalStrength", 0);
    const int ingots = user->userVo()->userZMenoy;
    user->addPhysFun("1120032");
    answered();
    EXPECT_EQ(user->userVo()->userZMenoy, ingots - 16);
    expectSameBalance();
}

TEST_F(Selling, TheLotteryCountsLuckAndPaysTheLuckiestTheDayAfter) {
    auto* const lottery = model<LotteryModel>();
    lottery->initData();
    answered();
    EXPECT_EQ(lottery->lotteryPrizeVec.size(), 8u);
    EXPECT_EQ(lottery->freeCount, 2);
    EXPECT_EQ(lottery->rankId, 0);
    while (lottery->luckyValue == 0 || lottery->freeCount > 0) {
        lottery->startLottery();
        ASSERT_EQ(answered(), "");
        lottery->addPrizeTobag(), lottery->addPrizeTobag();
    }
    expectSameBalance();
    local->player([](Player& player) { player.part("lottery")["last"].set("luck", 99); });

    passDays(1);
    lottery->initData();
    answered();
    EXPECT_EQ(lottery->rankId, 1);
    lottery->startLottery(), lottery->getPrize();
    answered();
    ear->hear(root->everywhere, LotteryEvent::ERROR_SERVER, "no-more");
    lottery->getPrize();
    EXPECT_EQ(answered(), "no-more");
    lottery->addPrizeTobag();
    EXPECT_EQ(lottery->rankId, 0);
    expectSameBalance();
}

TEST_F(Selling, TheFirstWeeksRebateIsPaidOnceWhenItIsOver) {
    auto* const rebate = model<ActiveModel>();
    ear->hear(root->everywhere, ActiveEvent::ERROR_SERVER, "no");
    user->addPhysFun("1120032");
    local->player([](Player& player) { player.pay(server::money::INGOTS, 1000); });
    user->updateZMenoy(-1000);
    rebate->rebInitData(), rebate->rebGetReward();
    EXPECT_EQ(answered().substr(0, 2), "no") << "the week isn't over";
    EXPECT_EQ(rebate->rebData()->rebateTotalOmoney, 100);

    passDays(8);
    const int ingots = user->userVo()->userZMenoy;
    rebate->rebGetReward();
    EXPECT_EQ(answered(), "");
    EXPECT_EQ(user->userVo()->userZMenoy, ingots + 100);
    EXPECT_EQ(rebate->rebData()->status, 1);
    rebate->rebGetReward();
    EXPECT_EQ(answered(), "no");
    expectSameBalance();
}

TEST_F(Selling, TheHallsEventsOpenOneAfterTheOther) {
    auto* const hall = model<ActiveHallModel>();
    ear->hear(root->everywhere, ActiveHallEvent::ERROR_SERVER, "closed");
    local->player([this](Player& player) { passDays(3 - player.day() % 3); });   // the next one begins
    std::string seen;
    for (int turn = 0; turn < 4; ++turn, passDays(3)) {
        hall->initData();
        EXPECT_EQ(answered(), "");
        seen += std::to_string(hall->curActiveId);
        switch (hall->curActiveId) {
        case 1:
            hall->turntableInit(), hall->turntableLottery();
            EXPECT_EQ(answered(), "");
            EXPECT_EQ(hall->turnData->lotteryTimes, 1);
            EXPECT_EQ(hall->turnData->leftLotteryTimes, 0);
            hall->turntableLottery();
            EXPECT_EQ(answered(), "closed") << "no draw is left";
            break;
        case 2:
            hall->offerInit(), hall->offerGetFreeReward(), hall->offerGetReward(1);
            EXPECT_EQ(answered(), "closed") << "nothing was spent for the first gift";
            EXPECT_EQ(hall->offData->freeStatus, 1);
            break;
        case 3:
            hall->rebInit(), hall->rebGetReward();
            EXPECT_EQ(answered(), "closed") << "it isn't the last day";
            EXPECT_EQ(hall->rebData->rebList.size(), 1u);
            break;
        case 4:
            hall->mahInit();
            answered();
            ASSERT_EQ(hall->mahData->cardList.size(), 9u);
            for (int card = 0; card < 9; ++card) {
                hall->mahTurnCard(card);
                ASSERT_EQ(answered(), "") << card;
            }
            hall->mahTurnCard(0);
            EXPECT_EQ(answered(), "closed");
            hall->mahResetCard(ActiveHallModel::FREE), hall->mahResetCard();
            EXPECT_EQ(answered(), "");
            EXPECT_EQ(hall->mahData->leftTimes, 9);
        }
        expectSameBalance();
    }
    std::ranges::sort(seen);
    EXPECT_EQ(seen, "1234");
}

}   // namespace zenka
