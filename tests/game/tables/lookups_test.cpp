// What features ask the static rows, and what they get for rows that are there and for those that are not.
#include "game/tables/companions.h"
#include "game/tables/events.h"
#include "game/tables/heroes.h"
#include "game/tables/items.h"
#include "game/tables/places.h"
#include "game/tables/shops.h"
#include "game/tables/skills.h"
#include "game/tables/tables.h"
#include "game/tables/town.h"
#include "tests/support/tables.h"

#include <gtest/gtest.h>

namespace zenka {
namespace {

class LookUps : protected Tables, public testing::Test {};

template <class Ask> std::string errorOf(Ask ask) {
    try {
        ask();
        return "";
    } catch (const std::exception& error) {
        return error.what();
    }
}

TEST_F(LookUps, ANumberAndItsTextAreOneKeyAndTheLaterRowCounts) {
    Keyed<int> places;
    const std::pair<Key, int> rows[] = {{"10", 1}, {2, 2}, {"007", 3}, {"2-7", 4}, {7, 5}, {10, 6}, {"-1", 7}, {"", 8}};
    for (const auto& [key, place] : rows) places.put(key, place);

    EXPECT_EQ(places["10"], 6);
    EXPECT_EQ(places[10.0], 6);
    EXPECT_EQ(places["7"], 5);
    EXPECT_EQ(places["007"], 3);
    EXPECT_EQ(places[""], 8);
    EXPECT_EQ(places["3"], 0);
    EXPECT_EQ(places[7.5], 0);
    std::string order;
    for (const auto& [key, place] : places) order += key.text() + " ";
    EXPECT_EQ(order, "-1 2 7 10  007 2-7 ");
}

TEST_F(LookUps, AnItemIsTheFirstKindThatHasItsId) {
    fill(store->gemStaticInfoDic, &GemStaticInfo::item_id, "item_id,item_name\n5,gem\n6,gem six");
    fill(store->materialStaticInfoDic, &MaterialStaticInfo::item_id, "item_id,item_name\n5,wood");
    fill(store->equipStaticInfoDic, &EquipmentStaticInfo::item_id, "item_id,item_name\n9,sword");

    EXPECT_EQ(store->getBaseItemInfo(5)->item_name, "wood");
    EXPECT_EQ(store->getBaseItemInfo("6")->item_name, "gem six");
    EXPECT_EQ(store->getBaseItemInfo("9")->item_name, "sword");
    EXPECT_EQ(errorOf([&] { store->getBaseItemInfo("10"); }), "该道具ID不存在!");
    EXPECT_EQ(store->findBaseItemInfo("10"), nullptr) << "a server's list may name what is newer than the tables";
    EXPECT_EQ(store->itemName("9") + " " + store->itemName("10"), "sword 10");
}

TEST_F(LookUps, WhatAFeatureCannotGoOnWithoutIsAnErrorThatSaysSo) {
    fill(store->buildingInfo.at(1), &BuildingInfo::building_level, "building_level,building_name\n1,tree\n3,tall tree");

    EXPECT_EQ(store->getBuildingStaticData(1)->building_name, "tree");
    EXPECT_EQ(store->getBuildingStaticData(1, 3)->building_name, "tall tree");
    EXPECT_EQ(errorOf([&] { store->getBuildingStaticData(1, 2); }), "该建筑等级不存在");
    EXPECT_EQ(errorOf([&] { store->getBuildingStaticData(2, 2); }), "该建筑类型不存在");
    EXPECT_EQ(errorOf([&] { store->getFairyInfoById("1"); }), "该精灵ID不存在!");
    EXPECT_EQ(errorOf([&] { store->getPetSkinInfoByID(1); }), "该宠物皮肤ID不存在!");
    EXPECT_EQ(errorOf([&] { FuzzletInfo::getPetTrainVoByCount(1); }), "该守护兽数据不存在!");
}

TEST_F(LookUps, LimitsAreMetByTheRowThatIsReached) {
    store->heroSkillSlotArr = rows<HeroSkillSlotInfo>("slot_id,user_level\n1,1\n2,10\n3,20");
    store->fairyHeroSlotArr = rows<FairyHeroSlotInfo>("slot_id,open_level\n1,1\n2,10\n3,20");
    store->addedPropertyNeedDic = rows<TrainPropertyNeedVo>(
        "added_total_value,consume_gold_count,consume_prop_count\n10,100,1\n50,200,2\n100,300,3");
    store->propertyQualityDic = rows<PropertyQualityVo>("id,min_value,max_value\n1,0,9\n2,12,19\n3,20,25");
    store->s_arena_rewardDic = rows<ArenaRewardVO>("begin_rank,end_rank,money\n1,1,9\n2,10,5\n11,-1,1");
    fill(store->HuntingMapDataInfoDic, &HuntingMapDataInfo::map_id, "map_id,smap_num,start_num\n1,6,1\n2,32,7");

    const auto quality = [&](int value) {
        const auto* row = store->getPropertyQualityByPoint(value);
        return row ? row->id : 0;
    };
    const auto region = [&](int stage) {
        const auto* row = store->getHuntingMapDataInfoByLevel(stage);
        return row ? row->map_id : 0;
    };
    const struct {
        const char* what;
        int got, wanted;
    } cases[] = {
        {"skill slots at 0", store->getHeroSkillMaxSlotByUserLv(0), 0},
        {"skill slots at 10", store->getHeroSkillMaxSlotByUserLv(10), 2},
        {"skill slots at 25", store->getHeroSkillMaxSlotByUserLv(25), 3},
        {"fairy slot at 0", store->getFairyMaxSlotByHeroLv(0), 0},
        {"fairy slot at 15", store->getFairyMaxSlotByHeroLv(15), 2},
        {"fairy slot at 30", store->getFairyMaxSlotByHeroLv(30), 3},
        {"gold below the first row", store->getNextTrainNeedStoneByTotalPoint(9, 1), 100},
        {"gold at 49", store->getNextTrainNeedStoneByTotalPoint(49, 1), 100},
        {"stones at 50", store->getNextTrainNeedStoneByTotalPoint(50, 2), 2},
        {"stones at 500", store->getNextTrainNeedStoneByTotalPoint(500, 2), 3},
        {"no such cost", store->getNextTrainNeedStoneByTotalPoint(50, 3), 0},
        {"quality between two", quality(10), 0},
        {"quality of 19", quality(19), 2},
        {"the best quality has no end", quality(1000), 3},
        {"the least of five counts", store->getPropertyQualityByPointArr({30, 15, 40, 22, 20, 1})->id, 2},
        {"arena rank 10", store->getArenaRewardVO(10)->money, 5},
        {"arena rank 5000", store->getArenaRewardVO(5000)->money, 1},
        {"stage 6", region(6), 1},
        {"stage 7", region(7), 2},
        {"stage 39", region(39), 0},
    };
    for (const auto& [what, got, wanted] : cases) EXPECT_EQ(got, wanted) << what;
}

TEST_F(LookUps, AHeroLeadsBackToTheFormThatWasRecruited) {
    fill(store->heroInfoDic, &HeroInfo::hero_id, "hero_id,phase\n1,1\n2,2\n3,3\n8,1\n9,1");
    fill(store->heroRemanieDic, &HeroRemanieInfo::hero_id, "hero_id,next_id\n1,2\n2,3\n8,9\n9,8");
    store->pubRecruitSoulInfo = rows<RecruitSoulVo>("hero_id,soul_id\n1,501\n3,503");

    EXPECT_EQ(store->getFirstPhaseHeroInfo("2")->hero_id, "1");
    EXPECT_EQ(store->getPubRecruitSoulInfoById("2")->soul_id, "501");
    EXPECT_EQ(store->getPubRecruitSoulInfoById("3")->soul_id, "501") << "the last form has no remake of its own";
    EXPECT_EQ(store->getPubRecruitSoulInfoById("77"), nullptr);
    EXPECT_NE(store->getFirstPhaseHeroInfo("8"), nullptr) << "a ring of forms";
    EXPECT_EQ(store->getFirstPhaseHeroInfoList().size(), 3u);
}

TEST_F(LookUps, FightSoulsAddUpAcrossStages) {
    fill(store->fightSoulInfoDic, &FightSoulVo::soul_level,
         "soul_level,stage_level,strength,agile\n"
         "3,2,0,5\n1,1,2,0\n2,1,3,0\n4,2,0,6");
    const auto third = store->getSoulInfoById(3);
    EXPECT_EQ(store->getSoulTotalAttributeByName(third, "strength"), 5);
    EXPECT_EQ(store->getSoulTotalAttributeByName(third, "agile"), 5);
    EXPECT_EQ(store->getSoulTotalAttributeByName(third, "nothing"), 0);
    EXPECT_EQ(store->getMaxSoulInfoByStage(2)->soul_level, 4);
    EXPECT_EQ(store->getSoulPropsTextByStage(2, nullptr), "机敏+11");
    EXPECT_EQ(store->getSoulPropsTextByStage(2, third), "机敏+5");
    EXPECT_EQ(third->attributeText(), "机敏+5");
    EXPECT_EQ(store->getSoulInfoById(0)->attributeText(), "");
}

TEST_F(LookUps, ThePriceKindFollowsThePremiumPrice) {
    const struct { int z_price, c_price, kind; } cases[] = {{0, 0, 3}, {0, 5, 3}, {5, 0, 2}, {5, 5, 1}};
    for (const auto& [z_price, c_price, kind] : cases) {
        const auto item = make<MaterialStaticInfo>();
        item->z_price = z_price;
        item->c_price = c_price;
        store->setMallType(item);
        EXPECT_EQ(item->mall_type, kind) << z_price << " and " << c_price;
    }
}

TEST_F(LookUps, AnEquipmentHasTheHolesOfItsRankAndLevel) {
    fill(store->gemHoleOpenInfoDc, &GemHoleOpenInfo::hole_num, "hole_num,need_stage,need_level\n1,1,9\n2,2,5\n3,2,6");
    const auto sword = make<EquipmentStaticInfo>();
    sword->stage_count = 2;
    sword->equipment_level = 5;
    EXPECT_EQ(sword->gem_hole_num(), 2);
}

TEST_F(LookUps, FairiesKnowWhenTheyAreFull) {
    fill(store->fairyExpInfoDic, &FairyExpInfo::fairy_level, "fairy_level,fairy_quality3\n1,30\n6,600\n12,1200");
    const auto fairy = copyOf(*rows<FairyInfo>("fairy_quality,fairy_level,fairy_attribute_1\n3,5,11").at(0));
    EXPECT_EQ(fairy->exp(), 30);
    EXPECT_EQ(fairy->maxExp(), 600);
    EXPECT_EQ(fairy->fairy_attribute_name(), "防御");
    fairy->fairy_level = 12;
    EXPECT_EQ(fairy->maxExp(), 1200);
}

std::string text(const Gifts& gifts) {
    std::string all;
    for (const auto& gift : gifts)
        all += std::to_string(gift->itemType) + ":" + gift->itemId + "x" + numberText(gift->itemCount) + " ";
    return all;
}

TEST_F(LookUps, RewardListsBecomeGifts) {
    const auto tiers =
        rows<OpenServerRewardInfo>("reward_hero,reward_item,reward_item_num,reward_assets,reward_assets_num\n"
                                   "0,,,\"1,12\",\"500,3\"\n"
                                   "\"7,8\",\"1120001,1120006\",\"2,5\",0,0\n"
                                   ",0,,0,");
    EXPECT_EQ(text(tiers[0]->gifts()), "1:0x500 12:3x1 ");
    EXPECT_EQ(text(tiers[1]->gifts()), "9:7x1 9:8x1 0:1120001x2 0:1120006x5 ");
    EXPECT_EQ(text(tiers[2]->gifts()), "");
    EXPECT_EQ(text(rows<ActiveRewardVo>("reward_assets,reward_assets_num\n12,3").at(0)->gifts()), "12:0x3 ");
}

TEST_F(LookUps, AJarsPrizeIsAnItemOrAnAmount) {
    const auto chips = copyOf(*rows<BreakJarAwardVO>("itemid,itemnum,other,othernum\n0,0,3,40").at(0));
    EXPECT_EQ(chips->awardItemId(), "3");
    EXPECT_EQ(chips->itemName(), "精灵碎片");
    EXPECT_EQ(chips->itemIcon(), "money_fairy.png");
    chips->setAwardItemCount(20);
    EXPECT_EQ(chips->awardItemCount(), 20);
    EXPECT_EQ(chips->itemnum, 0);
}

}   // namespace
}   // namespace zenka
