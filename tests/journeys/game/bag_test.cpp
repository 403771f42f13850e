// The bag: things are looked at, sold one by one and by the tray, chests opened, and there is room to buy.
#include "game/player/backpackmodel.h"
#include "game/player/usermodel.h"
#include "tests/journeys/game/package.h"

namespace zenka {

class TheBag : public PackageJourney {
protected:
    explicit TheBag(ScreenSize screen = usualScreen()) : PackageJourney(screen) {}
    void open() {
        tap("newBtn_btnBag");
        ASSERT_TRUE(reach("btnSellBatch"));
        wait(1.5);
    }
    void scrollTo(int cell) {   // into the middle
        constexpr int COLUMNS = 6, ROW = 97, ABOVE = 2;
        drag("cell7", {0, static_cast<float>(-ROW * (cell / COLUMNS - ABOVE))});
        wait(2);
    }
    static const UserVo& user() { return *model<UserModel>()->userVo(); }
    static unsigned count(const char* id) { return model<BackpackModel>()->getBagItemCountByItemId(id); }
};

class TheWideBag : public TheBag {
protected:
    TheWideBag() : TheBag({1280, 720}) {}
};

TEST_F(TheBag, ThingsAreSoldAndMoreCellsBought) {
    comeHome();
    open();
    picture("open");
    EXPECT_TRUE(shows("攻击")) << "a weapon says what it gives";
    const double gold = user().userMenoy;
    tap("btnSellBatch");
    wait(1);
    tap("cell4"), tap("cell5");
    wait(0.5);
    picture("tray");
    tap("btnSell");
    tap("btnOk");
    EXPECT_TRUE(reach("出售成功"));
    EXPECT_GT(user().userMenoy, gold);
    EXPECT_EQ(server->calls("userPackage!saleItem").size(), 1u);
    wait(2);
    picture("sold");

    const int cells = user().bagGridCount;
    const double ingots = user().userZMenoy;
    scrollTo(cells + 1);
    tap("cell" + std::to_string(cells + 1));
    wait(0.5);
    picture("more");
    tap("btnOk");
    EXPECT_TRUE(until([&] { return user().bagGridCount == cells + 2; }, 10));
    EXPECT_LT(user().userZMenoy, ingots);
}

TEST_F(TheBag, WhatHadNoCellLiesInTheOneThatWasBought) {
    comeHome();
    const int things = static_cast<int>(BackpackModel::instance()->getBagItemsByType(BackpackModel::ALL).size());
    server->player([&](server::Player& player) { player.info().set("gridCount", things - 1); });
    restart();
    comeHome();
    open();
    scrollTo(things - 1);
    const std::string last = "cell" + std::to_string(things - 1);
    tap(last);
    tap("btnOk");
    ASSERT_TRUE(reach("背包变大了"));
    tap(last);
    EXPECT_TRUE(reach("竹匣"));
}

// The server may be newer than the tables of the game.
TEST_F(TheBag, OneUnknownThingHidesNothingElse) {
    comeHome();
    auto& bag = *model<BackpackModel>();
    bag.insetItemIntoBag(
        BackpackModel::makeReward({{"userPackageId", 1}, {"itemId", 777}, {"itemType", 3}, {"itemCount", 6}}));
    const std::size_t things = bag.getBagItemsByType(BackpackModel::ALL).size();
    open();
    EXPECT_TRUE(shows("背包容量：" + std::to_string(things) + "/"));
    picture("unknown");
    tap("btnSellBatch");
    EXPECT_TRUE(reach("tray0"));
}

TEST_F(TheBag, WhoChangesHisMindQuicklySellsNothingTwice) {
    comeHome();
    open();
    tap("btnSellBatch");
    wait(1);
    tap("cell1");
    tap("btnCancelSellBatch"), tap("btnSellBatch");   // before the tray has slid out
    wait(1);
    tap("btnSell");
    EXPECT_TRUE(reach("请选择要出售的物品"));
}

TEST_F(TheBag, AChestsGoldComesToThePurseAndToAFullBagByMail) {
    comeHome();
    open();
    const auto openChest = [&] {
        const auto things = BackpackModel::instance()->getBagItemsByType(BackpackModel::ALL);
        const auto chest = std::ranges::find(things, int(ItemType::CHEST), &BaseItemVo::type);
        ASSERT_NE(chest, things.end());
        tap("cell" + std::to_string(chest - things.begin()));
        tap("btnUse");
    };
    drag("cell19", {0, -290}, 1);
    wait(2);
    const double gold = user().userMenoy;
    openChest();
    EXPECT_TRUE(until([&] { return user().userMenoy == gold + 1000; }));
    wait(2);

    server->player([](server::Player& player) { player.info().set("gridCount", 1); });
    mayDiffer = {"gridCount"};
    openChest();
    EXPECT_TRUE(reach("东西寄到邮件里了"));
    tap("returnButton");
    wait(1);
    tap("newBtn_btnYoujian");
    EXPECT_TRUE(reach("竹匣"));
    wait(1);
    picture("letter");
}

TEST_F(TheBag, WhatIsEarnedWhileItIsFullWaitsInTheMail) {
    comeHome();
    server->player([](server::Player& player) {
        int cells = 0;
        const Value all = player.bag();
        for (const Value& row : all.list())
            if (row["itemType"] != int{ItemType::EQUIPMENT}) row.set("itemCount", 0);
            else if (row["userHeroId"] == -1) ++cells;
        player.info().set("gridCount", cells);
    });
    restart();
    comeHome();
    tap("newBtn_btnGetGift");
    ASSERT_TRUE(reach("每日登录礼包"));
    wait(1);
    tap("btnGet"), tap("btnGet");
    ASSERT_TRUE(until([&] { return !shows("领取奖励"); }));
    picture("gift");
    tap("newBtn_btnYoujian");
    ASSERT_TRUE(reach("背包装不下的"));
    wait(1);
    tap("ResGetBtn");
    EXPECT_TRUE(reach("背包满了，先清一清"));
    picture("letter");
    tap("returnButton");
    tap("btnChat");
    EXPECT_TRUE(reach("寄到邮件里了"));
    wait(2);
    picture("chat");
}

// The panel goes on to the next thing, which has the same button in the same place.
TEST_F(TheBag, ADoubleTapComposesNoOtherGems) {
    comeHome();
    server->player([](server::Player& player) {
        player.state().set("UserPackageItemList", Value::List());
        player.give(1020501, 3), player.give(1020402, 3);
    });
    restart();
    comeHome();
    open();
    tap("btnHecheng"), tap("btnHecheng");
    wait(1);
    picture("composed");
    EXPECT_EQ(count("1020502"), 1u);
    EXPECT_EQ(count("1020402"), 3u);
}

TEST_F(TheBag, TheLastThingLeavesThePanel) {
    constexpr int STONE = 4;   // can only be sold
    comeHome();
    auto& bag = *model<BackpackModel>();
    while (bag.getBagItemsByType(BackpackModel::ALL).size() > 1) {
        const auto things = bag.getBagItemsByType(BackpackModel::ALL);
        const BaseItemVo& item = *(things.front()->type == STONE ? things.back() : things.front());
        bag.updateItemCountById(item.type == ItemType::EQUIPMENT ? item.itemSoleId : item.itemStaticId(), -1000000);
    }
    mayDiffer = {"item ", "piece", "place "};
    open();
    tap("btnSell"), tap("btnOk");
    EXPECT_TRUE(reach("出售成功"));
    EXPECT_TRUE(shows("背包容量：0/"));
    EXPECT_FALSE(shows("btnSell"));
    tap("returnButton");
    wait(1);
    open();
    picture("empty");
    EXPECT_TRUE(shows("bagBg")) << "a beginner's bag looks like any other";
}

TEST_F(TheBag, TheLastSoupLeavesItsCellWhenItIsEaten) {
    comeHome();
    server->player([](server::Player& player) { player.info().set(server::money::STAMINA, 50); });
    restart();
    comeHome();
    auto& bag = *model<BackpackModel>();
    constexpr const char* SOUP = UserModel::ADD_PHYSICAL_ITEMID;
    bag.updateItemCountById(SOUP, 1 - static_cast<int>(count(SOUP)));
    mayDiffer = {"item "};
    open();
    const std::size_t things = bag.getBagItemsByType(BackpackModel::ALL).size();
    ASSERT_TRUE(shows("背包容量：" + std::to_string(things) + "/"));
    tap("addButton", std::to_string(user().physicalValue) + "/");   // more stamina
    ASSERT_TRUE(until([] { return count(SOUP) == 0; }, 5));
    EXPECT_TRUE(reach("用掉了背包里的热汤面×1")) << "nobody has asked him";
    EXPECT_GT(user().physicalValue, 50);
    wait(0.5);
    picture("eaten");
    EXPECT_TRUE(shows("背包容量：" + std::to_string(things - 1) + "/"));
}

TEST_F(TheWideBag, StandsInTheMiddleAndItsTrayComesFromBehindTheFrame) {
    comeHome();
    open();
    picture("open");
    constexpr Point BESIDE{1200, 300};
    const Display* const before = loop->input->met(BESIDE);
    tap("btnSellBatch");
    EXPECT_EQ(loop->input->met(BESIDE), before);
}

}   // namespace zenka
