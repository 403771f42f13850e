// Buying in the mall: both sides book the same price.
#include "game/shops/mallmodel.h"
#include "tests/server/playing.h"

namespace zenka {
namespace {

TEST_F(Playing, TheMallTakesWhatItAsksFor) {
    root->command<BuyItemConsumeCommand>(root->everywhere, ItemConsumeEvent::BUY_ITEMCONSUME_EVENT);
    root->map<MallModel>();
    auto* const mall = root->get<MallModel>();
    ear->hear(root->everywhere, MallEvent::MALL_BUY_COMPELTE, "bought");
    local->player([](Player& player) { player.info().set("userMoney", 1000), player.info().set("userZkMoney", 100); });
    user->updateMenoy(1000, UserModel::SET), user->updateZMenoy(100, UserModel::SET);
    mall->getDataFromServer();
    answered();

    const struct {
        const char* item;
        int money, count;
        const char* heard;
        double gold;
        int ingots;
    } purchases[] = {{"1050004", MallItemVo::GOLD, 3, "bought", 910, 100},
                     {"1120032", MallItemVo::PREMIUM, 2, "bought", 910, 60},
                     {"1020501", MallItemVo::GOLD, 1, "refused", 910, 60},   // a gem has no price in gold
                     {"1900002", MallItemVo::PREMIUM, 1, "", 910, 60}};      // too dear: it isn't asked for
    for (const auto& [item, money, count, heard, gold, ingots] : purchases) {
        MallItemVo* const goods = mall->getMallItemByItemId(item);
        ASSERT_TRUE(goods) << item;
        goods->selectMoneyType = money;
        mall->buy(goods, count);
        EXPECT_EQ(answered(), heard) << item;
        EXPECT_EQ(user->userVo()->userMenoy, gold) << item;
        EXPECT_EQ(user->userVo()->userZMenoy, ingots) << item;
    }
    expectSameBalance();
}

}   // namespace
}   // namespace zenka
