// The bag's commands from the client's model to the server's books: both agree afterwards, and a refusal changes neither.
#include "game/tables/items.h"
#include "game/tables/lists.h"
#include "tests/server/playing.h"

namespace zenka {
namespace {

class Bag : public Playing {
protected:
    // What the windows do with the replies that are theirs.
    class Window : public Object {
    public:
        Value reply;
        Callback<const Value&> onReply() { return bind(&Window::take); }

    private:
        void take(const Value& answer) { reply = answer; }
    };

    // Everything that could have changed, here and there.
    std::string books() {
        const UserVo& vo = *user->userVo();
        std::string all =
            numberText(vo.userMenoy) + " " + numberText(vo.userZMenoy) + " " + std::to_string(vo.bagGridCount);
        for (const BaseItemVo* item : bag->getBagItemsByType(BackpackModel::ALL, true)) {
            all += " " + item->itemStaticId();
            if (const auto* piece = dynamic_cast<const EquipmentVo*>(item)) {
                all += "@" + std::to_string(piece->userHeroId);
                for (const auto& [hole, gem] : piece->equipHoleObj) all += "+" + gem;
            } else {
                all += "x" + std::to_string(bag->getBagItemCountByItemId(item->itemStaticId()));
            }
        }
        local->player([&](Player& player) { all += writeJson(player.bag()) + writeJson(player.info()); });
        return all;
    }
    // Who wears what with which gems
    void expectSameEquipment() {
        local->player([&](Player& player) {
            const Value rows = player.bag();
            for (const Value& row : rows.list()) {
                if (row["itemType"] != int(ItemType::EQUIPMENT)) continue;
                const std::string id = row["userPackageId"].asText();
                const auto* const piece = dynamic_cast<const EquipmentVo*>(BackpackModel::getBagItemVo(id));
                ASSERT_TRUE(piece) << id;
                EXPECT_EQ(piece->equipmentStatus ? piece->userHeroId : -1, row["userHeroId"].asInt()) << id;
                EXPECT_EQ(std::ssize(piece->equipHoleObj), std::ssize(splitList(row["ps"]["1002"].asText(), ';')))
                    << id;
                if (const HeroVo* hero = heroes->getHeroByUserHeroId(row["userHeroId"].asInt())) {
                    EXPECT_EQ(std::ranges::count(hero->heroEquip, id), 1) << id;
                }
            }
        });
    }
    std::string placeOf(const char* itemId) {   // of a stack or of a piece that nobody wears
        for (const BaseItemVo* item : bag->getBagItemsByType(BackpackModel::ALL))
            if (item->itemStaticId() == itemId) return item->itemSoleId;
        return "";
    }
};

TEST_F(Bag, OneTapDressesAHeroInTheBestAndSetsTheBestGems) {
    const HeroVo& hero = *heroes->getChangZhangHeroArr().back();
    std::string before = books();
    bag->oneKeyExchangeEquipment(99999);
    EXPECT_EQ(answered(), "refused");
    bag->oneKeyExchangeGem("99999");
    EXPECT_EQ(answered(), "refused");
    EXPECT_EQ(books(), before);

    const std::string sword = hero.heroEquip[0];
    bag->oneKeyExchangeEquipment(hero.userHeroId);
    EXPECT_EQ(answered(), "");
    EXPECT_NE(hero.heroEquip[0], sword);
    expectSameEquipment();

    const int gems = static_cast<int>(bag->getBagItemCountByItemId("1020501"));
    bag->oneKeyExchangeGem(hero.heroEquip[0]);
    EXPECT_EQ(answered(), "");
    EXPECT_EQ(bag->getBagItemCountByItemId("1020501"), gems - 1u);
    expectSameEquipment();
    expectSameBalance();

    before = books();
    bag->oneKeyExchangeGem(hero.heroEquip[0]);
    EXPECT_EQ(answered(), "");
    EXPECT_EQ(books(), before) << "there is nothing better";
}

// Nobody can open the wardrobe of a hero who isn't in the line-up.
TEST_F(Bag, WhoTakesAnothersPlaceCanHaveHisClothesToo) {
    HeroVo& before = *heroes->getChangZhangHeroArr().back();
    HeroVo& next =
        **std::ranges::find_if(heroes->starArr(), [](const auto& hero) { return hero->heroEquip[4].empty(); });
    const std::string necklace = before.heroEquip[4];
    ASSERT_NE(necklace, "");
    local->player([&](Player& player) {
        player.hero(next.userHeroId).set("fieldNum", player.hero(before.userHeroId)["fieldNum"]);
    });
    bag->oneKeyExchangeEquipment(next.userHeroId);
    EXPECT_EQ(answered(), "");
    EXPECT_NE(next.heroEquip[4], necklace) << "somebody who fights beside him wears it";

    local->player([&](Player& player) { player.hero(before.userHeroId).set("fieldNum", 0); });
    bag->oneKeyExchangeEquipment(next.userHeroId);
    EXPECT_EQ(answered(), "");
    EXPECT_EQ(next.heroEquip[4], necklace);
    EXPECT_EQ(before.heroEquip[4], "");
    expectSameEquipment();
}

TEST_F(Bag, ThreeGemsBecomeOneAndMissingOnesAreBought) {
    const auto params = [&](int own) {
        return Value{{"userId", user->userVo()->userId},
                     {"packageId", placeOf("1020501")},
                     {"itemID", "1020501"},
                     {"useCount", own}};
    };
    const std::string before = books();
    bag->sendGemHecheng(params(2));
    EXPECT_EQ(answered(), "refused");
    EXPECT_EQ(books(), before);

    bag->sendGemHecheng(params(3));
    EXPECT_EQ(answered(), "");
    EXPECT_EQ(bag->getBagItemCountByItemId("1020502"), 1u);

    const int ingots = user->userVo()->userZMenoy;
    const Value paid = params(1);
    paid.set("pay_item_count", 2);
    bag->sendGemHechengPay(paid);
    EXPECT_EQ(answered(), "");
    EXPECT_EQ(bag->getBagItemCountByItemId("1020502"), 2u);
    EXPECT_EQ(bag->getBagItemCountByItemId("1020501"), 0u);
    EXPECT_EQ(user->userVo()->userZMenoy, ingots - 2 * store->getBaseItemInfo("1020501")->z_price);
    expectSameBalance();
}

TEST_F(Bag, WhatIsSoldUsedAndExtendedIsBookedAsTheServerSays) {
    const auto window = make<Window>();
    Value wings;
    local->player([&](Player& player) { wings = player.give(2160100); });
    bag->autoInsert(Value::List{wings});
    const std::string before = books(), soups = placeOf("1120032"), pair = wings["userPackageId"].asText();
    bag->sendSellBagItem(soups + ",99", window->onReply());
    answered();
    EXPECT_TRUE(window->reply["f"].has());
    bag->useBagItems(window->onReply(), soups);
    answered();
    EXPECT_TRUE(window->reply["f"].has()) << "soup is no chest";
    EXPECT_EQ(books(), before);

    bag->sendSellBagItem(soups + ",2;" + pair + ",1", window->onReply());
    answered();
    bag->updateItemCountById("1120032", -2);
    bag->updateItemCountById(pair, -1);
    user->updateMenoy(window->reply["tprice"].asNumber());
    expectSameBalance();

    std::string chest;
    for (const BaseItemVo* item : bag->getBagItemsByType(BackpackModel::ALL))
        if (item->type == ItemType::CHEST) chest = item->itemStaticId();
    ASSERT_NE(chest, "");
    const unsigned chests = bag->getBagItemCountByItemId(chest);
    bag->useBagItems(window->onReply(), placeOf(chest.c_str()));
    answered();
    ASSERT_FALSE(window->reply["f"].has()) << writeJson(window->reply);
    bag->updateItemCountById(chest, -1);
    bag->autoInsert(window->reply["addPackageList"]);
    EXPECT_GE(bag->getBagItemCountByItemId(chest), chests - 1);
    local->player(
        [&](Player& player) { EXPECT_EQ(player.count(chest), static_cast<int>(bag->getBagItemCountByItemId(chest))); });

    constexpr int OF_EVERYBODY = 20;
    const int cells = user->userVo()->bagGridCount;
    const BagExtendInfo& step = *store->bagExtendStaticInfoDic[cells - OF_EVERYBODY + 1];
    bag->sendEnlargeBag(window->onReply(), step, {{"count", 1}});
    answered();
    ASSERT_FALSE(window->reply["f"].has()) << writeJson(window->reply);
    EXPECT_GT(window->reply["payOmoney"].asInt(), 0);
    local->player([&](Player& player) { EXPECT_EQ(player.info()["gridCount"].asInt(), cells + step.add_grid); });
}

}   // namespace
}   // namespace zenka
