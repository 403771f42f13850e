// What windows ask before they act, and what a reply's rewards become.
#include "game/player/herobonus.h"
#include "game/player/progress.h"
#include "tests/game/player/account.h"
#include "tests/support/written.h"

namespace zenka {

TEST_F(Account, ThereIsRoomForWhatTheBagHoldsAndForSeeds) {
    // Here cells is the size of the whole bag, so 3 means full. A full bag still takes 1120001,
    // which joins its stack, and seeds, which need no cell. Pieces of equipment do not share a
    // cell: two of 2102 need 3 + 2 = 5. With only 2 cells the bag is overfull and refuses even
    // what would join a stack, but an empty list still fits.
    const struct {
        int cells;
        std::vector<std::string> ids;
        bool fits;
    } cases[] = {// three cells are taken
                 {3, {"1120001"}, true},
                 {3, {"1120032"}, false},
                 {3, {"2102"}, false},
                 {3, {"1130002"}, true},
                 {3, {"-1", "9"}, true},
                 {2, {"1120001"}, false},
                 {2, {}, true},
                 {4, {"1120032"}, true},
                 {4, {"1120032", "1120055"}, false},
                 {5, {"2102", "2102"}, true},
                 {4, {"2102", "2102"}, false}};
    for (const auto& [cells, ids, fits] : cases) {
        written(user->userVo()).bagGridCount = cells;
        EXPECT_EQ(check->checkBackPackEnough(ids), fits) << cells << " " << testing::PrintToString(ids);
    }
}

// Writes each announcement down as "|" followed by names and counts. The bar shows how many
// announcements there were, even when one of them is empty.
class Hearer : public Object {
public:
    explicit Hearer(Object* everywhere) { listen(everywhere, UserMEvent::GET_ITEM, &Hearer::hear); }
    std::string got;

private:
    void hear(const std::vector<GotItem>& items) {
        got += "|";
        for (const GotItem& item : items) got += " " + item.name + " " + item.count.asText();
    }
};

TEST_F(Account, AllRewardsOfAReplyAreBookedAndThenAnnounced) {
    const auto hearer = make<Hearer>(root->everywhere.get());
    UserVo& vo = written(user->userVo());
    // Stamina that is gained stops at the maximum, so there has to be room for the 5 that follow.
    vo.physicalMax = 200;

    // A loss (reputation -5) and a zero (chip) are booked without being announced as rewards. Soul
    // items come with package id 0, as text or number, and one of them without an itemType; they
    // still have to find their stack or start a new one.
    check->insertItemToBag(readJson(R"({"contribution": 4, "money": 100.5, "reputation": -5, "userExp": 77, "chip": 0,
        "addHero": {"heroId": 1101, "userHeroId": 30, "starLevel": 1},
        "soulItemList": [{"userPackageId": "0", "itemId": "1120001", "itemCount": 2, "itemType": 4},
                         {"userPackageId": 0, "itemId": "1120055", "itemCount": 6}],
        "physicalVal": 5, "zkMoney": 3, "cprice": 2, "omoney": 1000,
        "itembonus": [{"userPackageId": 70, "itemId": "2102", "itemType": 1, "itemCount": 1},
                      {"userPackageId": 71, "itemId": "1120032", "itemType": 4, "itemCount": 9}]})"));
    EXPECT_EQ(hearer->got,
              "| 公会贡献 4 金币 100.5 经验值 77 archer 1 wood 2 star stone 6 体力 5 元宝 3 银锭 2 hat 1 stamina 9");
    // The fraction is announced but not kept: 100.5 becomes 100.
    EXPECT_EQ(vo.userMenoy, 100);
    EXPECT_EQ(vo.userExp, 77);
    // Only zkMoney counts here; the omoney of 1000 in the same reply is neither booked nor
    // announced.
    EXPECT_EQ(vo.userZMenoy, 3);
    EXPECT_EQ(heroes->getHeroByUserHeroId(30)->star_level(), 1);
    EXPECT_EQ(count("1120001"), 5);
    EXPECT_EQ(count("1120055"), 6) << "a stack that the bag did not hold is new, not lost";
    EXPECT_EQ(piece("70").itemStaticId(), "2102");

    hearer->got = "";
    const Value other = readJson(R"({"omoney": 1, "zkMoney": 50, "items": [],
                                     "item": [{"userPackageId": 72, "itemId": "1120001", "itemType": 4, "itemCount": 1}]})");
    // This variant reads the premium currency from omoney instead and passes over zkMoney, so the
    // two methods cannot be exchanged. The empty "items" does not hide the filled "item".
    check->insertItemToBag1(other);
    EXPECT_EQ(hearer->got, "| 元宝 1 wood 1");
    // A reply without rewards is announced all the same, which leaves a bare bar.
    check->insertItemToBag(readJson("{}"));
    EXPECT_EQ(hearer->got, "| 元宝 1 wood 1|");
}

TEST_F(Account, TheStarAltarRisesWithEnoughStonesAndWhenItsNeighbourIsFarEnough) {
    class Altars : public Object, public ITotemBonus {
    public:
        // How far the second altar has come. 11 is one short of what row 2 waits for and 12 is
        // enough.
        int second = 0;

    private:
        double getTotemVoAttribute(int, const std::string&) const override { return 0; }
        int reached(int starNumber) const override { return starNumber == 2 ? second : 0; }
    };
    // Being alive is enough for the altars to be asked; nobody hands them to the check.
    const auto altars = make<Altars>();
    // The next step of row 1 costs 3 stones; row 2 ends a grade and waits for point 1 of the second altar's grade 1.
    const auto stones = [&](int count) { bag->updateItemCountById("1120055", count); };
    // Two stones are one short of the price of 3. The third makes it exact, and exact is enough.
    bag->autoInsert(readJson(R"([{"userPackageId": 80, "itemId": "1120055", "itemType": 4, "itemCount": 2}])"));

    EXPECT_EQ(check->checkTotemCanClick(1), CheckModel::NOT_YET);
    stones(1);
    EXPECT_EQ(check->checkTotemCanClick(1), CheckModel::POINT);
    altars->second = 11;
    EXPECT_EQ(check->checkTotemCanClick(2), CheckModel::NOT_YET);
    altars->second = 12;
    EXPECT_EQ(check->checkTotemCanClick(2), CheckModel::GRADE);
    // Stones and neighbour are the same as for row 2 just before, so only the row's place at the
    // end decides.
    EXPECT_EQ(check->checkTotemCanClick(3), CheckModel::NOT_YET) << "the last row of the altar";
}

}   // namespace zenka
