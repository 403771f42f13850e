// The bag: things are looked at, sold one by one and by the tray, chests opened, and there is room to buy.
#include "game/common/wiringhelper.h"
#include "game/player/backpackmodel.h"
#include "game/player/usermodel.h"
#include "tests/journeys/game/package.h"

namespace zenka {

class TheBag : public PackageJourney {
protected:
    explicit TheBag(ScreenSize screen = {}) : PackageJourney(screen) {}
    void open() {
        tap("newBtn_btnBag");
        ASSERT_TRUE(reach("btnSellBatch"));
        wait(1.5);
    }
    static const UserVo& user() { return *WiringHelper::getInstance()->getModel<UserModel>()->userVo(); }
    static unsigned count(const char* id) {
        return WiringHelper::getInstance()->getModel<BackpackModel>()->getBagItemCountByItemId(id);
    }
};

class TheWideBag : public TheBag {
protected:
    TheWideBag() : TheBag({1280, 720}) {}
};

TEST_F(TheBag, ThingsAreSoldAndMoreCellsBought) {
    comeHome();
    open();
    picture("open");
    const double gold = user().userMenoy;
    tap("btnSellBatch");
    wait(1);
    tap("cell1"), tap("cell2");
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
    drag("cell7", {0, -3000});
    wait(2);
    tap("cell" + std::to_string(cells + 1));
    wait(0.5);
    picture("more");
    tap("btnOk");
    EXPECT_TRUE(until([&] { return user().bagGridCount == cells + 2; }, 10));
    EXPECT_LT(user().userZMenoy, ingots);
}

TEST_F(TheWideBag, StandsInTheMiddle) {
    comeHome();
    open();
    picture("open");
}

}   // namespace zenka
