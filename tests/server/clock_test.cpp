// A server's clock that is set back: what the client counts stays right, and the day begins once.
#include "game/common/initevent.h"
#include "game/shops/mallmodel.h"
#include "game/workshop/factorymodel.h"
#include "tests/server/playing.h"

namespace zenka {

namespace {

class ClockSetBack : public Playing {
protected:
    ClockSetBack() {
        root->map<MallModel>(), root->map<FactoryModel>();
        user->setSysDataCompareToLocalTime(login["nowTime"].asNumber());
        user->startClock();
    }
    void setAhead(double seconds) { local->setTime(login["nowTime"].asNumber() / 1000 + seconds); }
};

}   // namespace

TEST_F(ClockSetBack, BeginsNoSecondDay) {
    ear->hear(root->everywhere, InitEvent::NEW_DAY, "day");
    setAhead(24 * 3600);
    EXPECT_EQ(answered(), "day");
    setAhead(1);
    EXPECT_EQ(answered() + answered() + answered(), "");
}

TEST_F(ClockSetBack, LeavesThePurseAsItIs) {
    const auto& pieces = bag->getHeroEquipMent();
    const auto piece = std::ranges::find(pieces, "1", &EquipmentVo::equipType);
    ASSERT_NE(piece, pieces.end());
    local->player([&](Player& player) { player.piece((*piece)->itemSoleId).set("itemId", 2110101); });
    (*piece)->setItemStaticId("2110101");
    for (const double ahead : {100, 98, 3600}) {
        setAhead(ahead);
        root->get<FactoryModel>()->sendQianghua(**piece);
        EXPECT_EQ(answered(), "");
    }
    expectSameBalance();
}

}   // namespace zenka
