// What a player gets while there is no room for it, in the bag or in his strength.
#include "game/mail/mailmodel.h"
#include "game/shops/mallmodel.h"
#include "server/refusal.h"
#include "tests/server/playing.h"

namespace zenka {
namespace {

class NoRoom : public Playing {
protected:
    NoRoom() {
        root->command<BuyItemConsumeCommand>(root->everywhere, ItemConsumeEvent::BUY_ITEMCONSUME_EVENT);
        root->map<MallModel>(), root->map<MailModel>();
        mail = root->get<MailModel>();
        ear->hear(root->everywhere, MailDataEvent::MAIL_PICK_COMPLETE, "taken");
        ear->hear(root->everywhere, MailDataEvent::MAIL_PICK_FAIL, "waits");
    }
    void setCells(int count) {
        local->player([=](Player& player) { player.info().set("gridCount", count); });
        written(user->userVo()).bagGridCount = count;
    }
    void buy(const char* item, int count) {
        auto* const mall = root->get<MallModel>();
        mall->getDataFromServer();
        answered();
        MallItemVo* const goods = mall->getMallItemByItemId(item);
        goods->selectMoneyType = MallItemVo::PREMIUM;
        mall->buy(goods, count);
        EXPECT_EQ(answered(), "") << item;
    }
    std::string takeLetter(const std::string& title) {
        mail->updateFromServer();
        answered();
        const auto letter = std::ranges::find(mail->mailList(), title, [](const auto& each) { return each->title; });
        if (letter == mail->mailList().end()) return "there is none";
        mail->pickItem((*letter)->id);
        return answered();
    }

    MailModel* mail;
};

TEST_F(NoRoom, WhatFindsNoCellWaitsInALetterUntilThereIsOne) {
    constexpr const char *GEM = "1020401", *SOUP = "1120032", *LETTER = "背包装不下的";
    const int cells = static_cast<int>(bag->getBagItemsByType(BackpackModel::ALL).size());
    setCells(cells);
    const unsigned soups = bag->getBagItemCountByItemId(SOUP);
    buy(SOUP, 2);
    EXPECT_EQ(bag->getBagItemCountByItemId(SOUP), soups + 2) << "there is a heap of it";
    buy(GEM, 2);
    EXPECT_EQ(bag->getBagItemCountByItemId(GEM), 0u);
    expectSameBalance();

    EXPECT_EQ(takeLetter(LETTER), "waits");
    setCells(cells + 1);
    EXPECT_EQ(takeLetter(LETTER), "taken");
    EXPECT_EQ(bag->getBagItemCountByItemId(GEM), 2u);
    expectSameBalance();
}

TEST_F(NoRoom, ALetterWithStaminaWaitsUntilHeNeedsIt) {
    const auto setStamina = [&](int less) {
        local->player(
            [=](Player& player) { player.info().set(server::money::STAMINA, server::mostStamina(player) - less); });
    };
    setStamina(9);
    EXPECT_EQ(takeLetter("灯会的请帖"), "waits");
    setStamina(10);
    EXPECT_EQ(takeLetter("灯会的请帖"), "taken");
}

}   // namespace
}   // namespace zenka
