// The workshop's six deeds: what the client takes away for one is what the server has taken, and a refusal changes nothing.
#include "game/shops/mallmodel.h"
#include "game/tables/staticinfomanager.h"
#include "game/workshop/factorymodel.h"
#include "tests/server/playing.h"

namespace zenka {

namespace {

class AtTheWorkshop : public Playing {
protected:
    AtTheWorkshop() {
        root->map<MallModel>(), root->map<FactoryModel>();
        factory = root->get<FactoryModel>();
        for (EquipmentVo* each : bag->getHeroEquipMent())
            if (each->equipType() == "1") piece = each;
    }
    // The server's piece becomes this one, and so does the client's.
    void becomes(const char* id) {
        local->player([&](Player& player) { player.piece(piece->itemSoleId).set("itemId", Value(id).asInt()); });
        piece->setItemStaticId(id);
    }
    void give(const char* id, int count) {
        local->player([&](Player& player) {
            const Value row = player.give(id, count);
            bag->insetItemIntoBag(BackpackModel::makeReward(row));
        });
    }

    FactoryModel* factory;
    EquipmentVo* piece = nullptr;
};

}   // namespace

TEST_F(AtTheWorkshop, LevelsRanksAndGildingCostTheSameOnBothSides) {
    ASSERT_TRUE(piece);
    becomes("2110104");
    factory->sendQianghua(*piece);
    EXPECT_EQ(answered(), "");
    EXPECT_EQ(piece->itemStaticId(), "2110105");
    expectSameBalance();

    factory->sendQianghua(*piece);   // it has all levels of its rank
    EXPECT_NE(answered(), "");
    EXPECT_EQ(piece->itemStaticId(), "2110105");

    give("1030002", 12);
    factory->sendShengjie(*piece);
    EXPECT_EQ(answered(), "");
    EXPECT_EQ(piece->itemStaticId(), "2110200");
    expectSameBalance();

    give("1030020", 2);
    factory->sendDujin(*piece);
    EXPECT_EQ(answered(), "");
    EXPECT_EQ(piece->starlevel, 1);
    expectSameBalance();
}

TEST_F(AtTheWorkshop, AGemGoesInGetsBetterAndComesBack) {
    ASSERT_TRUE(piece);
    becomes("2110105");
    give("1020501", 3);
    const auto gem = [&] { return dynamic_cast<BagItemVo*>(bag->getBagItemVoByItemId("1020501")); };
    piece->equipHoleObj.clear();
    local->player([&](Player& player) { player.piece(piece->itemSoleId).set("ps", Value::Map()); });

    factory->sendXiangQian(*piece, 2, *gem());   // it does not fit
    EXPECT_NE(answered(), "");
    EXPECT_TRUE(piece->equipHoleObj.empty());
    factory->sendXiangQian(*piece, 1, *gem());
    EXPECT_EQ(answered(), "");
    factory->sendShengjiBaoshi(*piece, 1);
    EXPECT_EQ(answered(), "");
    EXPECT_EQ(piece->equipHoleObj["1"], "1020502");
    expectSameBalance();
    factory->sendXieChu(*piece, 1);
    EXPECT_EQ(answered(), "");
    EXPECT_TRUE(piece->equipHoleObj.empty());
    expectSameBalance();
}

TEST_F(AtTheWorkshop, APieceIsPutOnInPlaceOfAnother) {
    ASSERT_TRUE(piece);
    give("2110100", 1);
    EquipmentVo* const spare = bag->getEquipByType(1).back();
    const int hero = piece->userHeroId;
    factory->sendTakeOnEquip(hero, *spare);
    EXPECT_EQ(answered(), "");
    EXPECT_EQ(heroes->getHeroByUserHeroId(hero)->heroEquip[0], spare->itemSoleId);
    EXPECT_EQ(spare->userHeroId, hero);
    EXPECT_EQ(piece->userHeroId, 0);
    local->player([&](Player& player) {
        EXPECT_EQ(player.piece(spare->itemSoleId)["userHeroId"], hero);
        EXPECT_EQ(player.piece(piece->itemSoleId)["userHeroId"], -1);
    });
}

TEST_F(AtTheWorkshop, WhatIsNeededIsBoughtForGold) {
    constexpr const char* SEED = "1050004";   // the mall has no equipment today
    root->get<MallModel>()->getDataFromServer();
    answered();
    const unsigned before = bag->getBagItemCountByItemId(SEED);
    factory->sendBuyEquip(1050004);
    EXPECT_EQ(answered(), "");
    EXPECT_EQ(bag->getBagItemCountByItemId(SEED), before + 1);
    expectSameBalance();
}

}   // namespace zenka
