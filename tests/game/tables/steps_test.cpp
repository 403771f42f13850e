// From the tables of the package to the store.
#include "csv/tables.h"
#include "game/tables/battlemaps.h"
#include "game/tables/companions.h"
#include "game/tables/events.h"
#include "game/tables/guide.h"
#include "game/tables/heroes.h"
#include "game/tables/items.h"
#include "game/tables/places.h"
#include "game/tables/skills.h"
#include "game/tables/steps.h"
#include "game/tables/town.h"
#include "runtime/files/file.h"
#include "tests/support/tables.h"

#include <gtest/gtest.h>

namespace zenka {
namespace {

class TableSteps : protected Tables, public testing::Test {
protected:
    // One step, with rows of its own.
    void run(const std::string& table, std::string csv) {
        for (std::size_t i = 0; (i = csv.find('\n', i)) != csv.npos; i += 2) csv.insert(i, "\r");
        const auto steps = tableSteps();
        const auto step =
            std::find_if(steps.begin(), steps.end(), [&](const auto& step) { return step.table == table; });
        ASSERT_NE(step, steps.end()) << table;
        step->file(*store, Table(table, csv));
    }
};

TEST_F(TableSteps, ACompiledTableIsItsFile) {
    for (const TableStep& step : tableSteps()) {
        std::string csv = readFile(ASSETS "/tables/" + std::string(step.table) + ".csv").value();
        for (std::size_t i = 0; (i = csv.find('\n', i)) != csv.npos; i += 2) csv.insert(i, "\r");
        static const Table* file;
        const Table read(step.table, csv);
        file = &read;
        step.compiled(
            [](StaticInfoManager&, const Table& compiled) {
                ASSERT_EQ(compiled.size(), file->size()) << compiled.name();
                EXPECT_TRUE(std::ranges::equal(compiled.columns(), file->columns())) << compiled.name();
                for (std::size_t i = 0; i < compiled.size(); ++i)
                    EXPECT_TRUE(std::ranges::equal(compiled.row(i), file->row(i)))
                        << compiled.name() << ", row " << i + 1;
            },
            *store);
    }
}

TEST_F(TableSteps, TheWholeGameFitsTogether) {
    for (const TableStep& step : tableSteps()) step.compiled(step.file, *store);

    EXPECT_EQ(tableSteps().size(), 94u);
    EXPECT_EQ(BattleMapConfigData::battleMapConfigDataMap().size(), 212u);
    EXPECT_EQ(BattleMapConfigData::getBattleMapConfigDataByConfigId(7)->gmoney, 850);
    EXPECT_THROW(BattleMapConfigData::getBattleMapConfigDataByConfigId(135), std::runtime_error);
    EXPECT_EQ(store->getHuntingMapDataInfoByLevel(134)->map_id, 5);
    EXPECT_EQ(store->getHuntingMapDataInfoByLevel(135), nullptr);
    for (const auto& [id, hero] : store->heroInfoDic) {
        EXPECT_NE(hero->heroStarInfo(), nullptr) << id.text();
        const HeroSkillInfo* skill = store->getHeroSkillInfoBySkillID(hero->bigeffectId);
        EXPECT_TRUE(skill && skill->getheroSkillLevelInfoByLevel(1)) << id.text();
    }
    for (const auto& goods : store->limitGoodsInfoArr) EXPECT_NE(goods->itemIco(), "") << goods->id;
    for (const auto& pack : store->dailyGiftPackInfoArr)
        for (const auto& gift : pack->gifts()) EXPECT_NE(gift->itemIco(), "") << pack->packId;
}

TEST_F(TableSteps, NamesAreThreeListsOfTheirOwn) {
    run("randomName", "id,familyName,manName,womanName\n1,阿,檐,\n2,,桐,禾\n3,阿,,");
    EXPECT_EQ(store->randomFamilyInfoArr, (std::vector<std::string>{"阿", "阿"}));
    EXPECT_EQ(store->randomManNameInfoArr, (std::vector<std::string>{"檐", "桐"}));
    EXPECT_EQ(store->randomWomanNameInfoArr, (std::vector<std::string>{"禾"}));
}

TEST_F(TableSteps, RegionsFollowOneAnother) {
    run("Hunting_mapData_inf", "map_id,smap_num\n3,4\n1,10\n2,10");
    EXPECT_EQ(store->HuntingMapDataInfoDic[3]->start_num, 1);
    EXPECT_EQ(store->HuntingMapDataInfoDic[1]->start_num, 5);
    EXPECT_EQ(store->HuntingMapDataInfoDic[2]->start_num, 15);
}

TEST_F(TableSteps, ABeastGainsOverTheRowBefore) {
    run("s_beast_stage_star_lv",
        "beast_id,strength,agile,two_property_type,property_value\n1,45,7,0,9\n2,50,5,3,9\n3,50,5,2,1");
    EXPECT_EQ(store->petInfoDic[1]->addStrength, 45);
    EXPECT_EQ(store->petInfoDic[2]->addStrength, 5);
    EXPECT_EQ(store->petInfoDic[2]->addAgile, -2);
    EXPECT_EQ(store->getPropById(2).size(), 1u);
    EXPECT_TRUE(store->getPropById(1).empty());
}

TEST_F(TableSteps, ThePetsOfATypeGrowWithinItsRange) {
    run("s_pet_grow", "type,grow_value\n1,5\n2,3\n1,9\n1,2\n3,0\n3,4\n4,5\n4,0");
    std::string ranges;
    for (const auto& range : store->petGrowStaticDatas)
        ranges +=
            std::to_string(range->type) + ":" + std::to_string(range->min) + "-" + std::to_string(range->max) + " ";
    EXPECT_EQ(ranges, "1:2-9 2:3-3 3:4-4 4:0-5 ");
}

TEST_F(TableSteps, TheGuideSaysWhichStepIsBroken) {
    try {
        run("guiderList", "flag,step,as_param\n7,1,{}\n8,1,\n9,1,{}");
        FAIL();
    } catch (const DataError& error) {
        EXPECT_STREQ(error.what(), "[guiderList.csv]的参数JSON解析出错，出错位置[flag:8]");
    }
    EXPECT_EQ(store->guiderListInfoDic.size(), 1u);
    run("guiderList", "flag,step,as_code\n10,1,save");
    EXPECT_FALSE(store->guiderListInfoDic[10]->paraObj.has());
}

TEST_F(TableSteps, OfTwoRowsWithOneKeyAMapKeepsTheLaterAndAListBoth) {
    run("s_building", "building_type,building_level,building_name\n1,1,a\n1,2,b\n2,1,c\n1,1,d");
    run("s_vip", "vip_level,item_id,rmb\n0,,5\n0,\"1,2\",5");
    EXPECT_EQ(store->buildingInfo["1"].size(), 2u);
    EXPECT_EQ(store->getBuildingStaticData(1)->building_name, "d");
    EXPECT_EQ(store->vipInfoArr.size(), 2u);
}

}   // namespace
}   // namespace zenka
