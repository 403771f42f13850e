// The bag: what lies in it, what room it has, and what the server's answers change.
#include "tests/game/player/account.h"

namespace zenka {

// Joins the static ids in list order, a space after each, so that one comparison checks contents
// and order together. An empty list gives "".
std::string namesOf(const BackpackModel::Items& items) {
    std::string names;
    for (const BaseItemVo* item : items) names += item->itemStaticId() + " ";
    return names;
}

TEST_F(Account, TheLoginFillsTheBagAndDressesTheHeroes) {
    EXPECT_EQ(heroes->getMainHeroVo()->heroEquip[0], "31");
    EXPECT_EQ(piece("31").equipHoleObj.size(), 2u);
    EXPECT_EQ(piece("31").starlevel, 3);
    EXPECT_EQ(piece("31").getAttributeBase(EquipmentVo::STRENGTH, 4), 126);
    EXPECT_EQ(piece("32").userHeroId, 0);

    // ALL leaves out the worn 2101 and also the seeds 1130001. Passing true brings back what is
    // worn, but still not the seeds, which are asked for by their own type.
    EXPECT_EQ(namesOf(bag->getBagItemsByType(BackpackModel::ALL)), "2102 1140001 1120001 ")
        << "worn things take no cell";
    EXPECT_EQ(namesOf(bag->getBagItemsByType(BackpackModel::ALL, true)), "2101 2102 1140001 1120001 ");
    EXPECT_EQ(namesOf(bag->getBagItemsByType(BackpackModel::SEEDS)), "1130001 ");
    // These are the free cells, not the taken ones: emptying one stack in the next test raises the
    // number to 4.
    EXPECT_EQ(bag->isKongNum(), 3);
}

TEST_F(Account, AStackGrowsShrinksAndComesBackAndSaysSo) {
    const auto ear = make<Ear>();
    ear->hear(root->everywhere, BackpackDataEvent::ADD_ITEM_TO_BAG_VIEW, "new");
    ear->hear(root->everywhere, BackpackDataEvent::INSERT_SUCCESS, "there");
    ear->hear(root->everywhere, BackpackDataEvent::DELETE_EQUIP_ON_BAG, "gone");

    // The stack holds 3, so taking 5 stops at 0 instead of going below it, and its cell becomes
    // free.
    bag->updateItemCountById("1120001", -5);
    EXPECT_EQ(count("1120001"), 0);
    EXPECT_EQ(bag->isKongNum(), 4);
    // The reply speaks of package 99, but the stack is found by its itemId: it keeps sole id 33
    // and counts 0 + 2.
    bag->autoInsert(readJson(R"([{"userPackageId": 99, "itemId": "1120001", "itemType": 4, "itemCount": 2}])"));
    EXPECT_EQ(count("1120001"), 2);
    EXPECT_EQ(bag->getBagItemVo("1120001")->itemSoleId, "33") << "it is the same stack as before";

    // Equipment is addressed by its sole id here, the stack above by its static id. Taking one
    // away removes piece 32 from the bag, and an id that no item has is put up with.
    bag->updateItemCountById("32", 1);
    bag->updateItemCountById("32", -1);
    bag->updateItemCountById("nothing", 5);
    EXPECT_EQ(bag->getBagItemVo("32"), nullptr);
    // The words pile up over all the calls, so this one string fixes both the order and the number
    // of the events. "gone" comes once, after "new", so emptying the stack of 1120001 did not
    // cause it.
    EXPECT_EQ(ear->heard, "there new there there gone there");
}

TEST_F(Account, SeedsThatRanOutComeBackToThePlantingBoard) {
    bag->updateItemCountById("1130001", -5);
    EXPECT_EQ(namesOf(bag->getSeedData()), "");

    // Both seeds come with new package ids, and 1130001 is delivered first. The order expected
    // below is therefore the board's own sorting and not the order of arrival.
    bag->autoInsert(readJson(R"([{"userPackageId": 98, "itemId": "1130001", "itemType": 5, "itemCount": 3},
                                 {"userPackageId": 99, "itemId": "1130002", "itemType": 5, "itemCount": 1}])"));
    EXPECT_EQ(namesOf(bag->getSeedData()), "1130002 1130001 ") << "what ripens sooner comes first";
    EXPECT_EQ(count("1130001"), 3);
}

TEST_F(Account, EquipmentOfTheLineUpIsShownFirst) {
    // Hero 11 wears 31, 43, 44 and 45, hero 21 wears 42, and nobody wears 41 and 32, whether that
    // is written as -1 or 0. Within one wearer 2103 stands before 2102, so 44 precedes 43 although
    // it arrived later. Piece 45 is not in the result.
    bag->updateDataToVo(readJson(R"([
        {"userPackageId": 41, "itemId": "2103", "itemType": 1, "userHeroId": -1},
        {"userPackageId": 42, "itemId": "2102", "itemType": 1, "userHeroId": 21},
        {"userPackageId": 43, "itemId": "2102", "itemType": 1, "userHeroId": 11},
        {"userPackageId": 44, "itemId": "2103", "itemType": 1, "userHeroId": 11},
        {"userPackageId": 45, "itemId": "2106", "itemType": 1, "userHeroId": 11}])"));
    std::string order;
    for (const EquipmentVo* piece : bag->getAllEquipmentData()) order += piece->itemSoleId + " ";
    EXPECT_EQ(order, "31 44 43 42 41 32 ");
}

// Commands, and nothing changes when the server refuses

TEST_F(Account, TheServerChoosesAHerosBestEquipment) {
    // The request is made twice because the refusal uses up the first one. Nothing is booked when
    // it is sent, so a refusal has nothing to take back.
    bag->oneKeyExchangeEquipment(11);
    expectRefusal(RemoteList::ONE_KEY_EXCHANGE_EQUIPMENT);
    EXPECT_EQ(piece("31").equipmentStatus, 1);

    bag->oneKeyExchangeEquipment(11);
    // Ids may come as numbers or as text. The bag has no piece 999, and that must not keep 32 from
    // being put on.
    server->reply(RemoteList::ONE_KEY_EXCHANGE_EQUIPMENT,
                  R"({"userHeroId": 11, "wearEquip": [32, 999], "takeOffEquip": ["31"]})");
    // Wearing is recorded on both sides, in the hero's slot and in the piece's userHeroId, and the
    // two have to agree.
    EXPECT_EQ(heroes->getMainHeroVo()->heroEquip[1], "32");
    EXPECT_EQ(piece("32").userHeroId, 11);
    EXPECT_EQ(piece("31").equipmentStatus, 0);
}

TEST_F(Account, TheServerChoosesAPiecesBestGems) {
    bag->oneKeyExchangeGem("31");
    expectRefusal(RemoteList::ONE_KEY_EXCHANGE_GEM);
    EXPECT_EQ(piece("31").equipHoleObj.size(), 2u);

    bag->oneKeyExchangeGem("31");
    // The pair "2,1140001" means hole 2 and its gem; the key 1002 does not show in the result. The
    // new pairs replace the old map as a whole, so a hole that the reply does not name ends up
    // empty.
    server->reply(RemoteList::ONE_KEY_EXCHANGE_GEM, R"({"ePackageId": 31, "ps": {"1002": "2,1140001"},
        "delList": [{"itemId": "1140001", "itemCount": 1}],
        "addList": [{"userPackageId": 50, "itemId": "1140002", "itemCount": 2, "itemType": 2}]})");
    EXPECT_EQ(piece("31").equipHoleObj, (std::map<std::string, std::string>{{"2", "1140001"}}));
    EXPECT_EQ(count("1140001"), 3);
    EXPECT_EQ(count("1140002"), 2);
    EXPECT_EQ(namesOf(bag->getBagItemsByType(BackpackModel::GEMS)), "1140001 1140002 ");
}

TEST_F(Account, GemsBecomeABetterOne) {
    user->updateZMenoy(100, UserModel::SET);
    const Value params{{"packageId", 35}, {"itemID", "1140001"}, {"useCount", 3}};
    bag->sendGemHecheng(params);
    expectRefusal(RemoteList::GEM_HECHENG_ITEMS);
    EXPECT_EQ(count("1140001"), 4);

    bag->sendGemHecheng(params);
    // The reply does not say which gems were used up. The 3 come from the useCount of the request,
    // 4 - 3 = 1, while the price of 5 is taken from the reply.
    server->reply(RemoteList::GEM_HECHENG_ITEMS, R"({"payOmoney": 5, "addPackageList":
        [{"userPackageId": 51, "itemId": "1140002", "itemCount": 1, "itemType": 2}]})");
    EXPECT_EQ(count("1140001"), 1);
    EXPECT_EQ(count("1140002"), 1);
    EXPECT_EQ(user->userVo()->userZMenoy, 95);
}

TEST_F(Account, WhoeverSellsGetsTheAnswerAndAppliesIt) {
    const auto ear = make<Ear>();
    ear->hear(root->everywhere, BackpackDataEvent::BACKPACKUPDATA, "changed");
    const auto seller = make<Asker>();

    // With an answer of its own the seller gets even a refusal, and the bag announces nothing.
    bag->sendSellBagItem("33,1", seller->answer());
    server->reply(RemoteList::SYS_SELL_ITEM, R"({"f": 1})");
    EXPECT_EQ(seller->answers, 1);
    EXPECT_EQ(ear->heard, "");

    // Without one the bag applies the reply itself and announces the change. A reply that has no
    // "f" counts as agreement.
    bag->sendSellBagItem("33,1");
    EXPECT_EQ(server->sent["itemInfo"].asText(), "33,1");
    server->reply(RemoteList::SYS_SELL_ITEM, "{}");
    EXPECT_EQ(ear->heard, "changed");
}

}   // namespace zenka
