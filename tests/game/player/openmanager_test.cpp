/*
 * Checks when a feature is open and from which VIP grade a benefit is granted. Both helpers look
 * their rows up in the shared tables, so each test fills those before it asks.
 */
#include "game/player/openmanager.h"
#include "game/tables/guide.h"
#include "game/tables/shops.h"
#include "tests/support/tables.h"

#include <gtest/gtest.h>

namespace zenka {

class Opening : protected Tables, public testing::Test {};

TEST_F(Opening, AFeatureOpensByItsTaskOrElseByTheCampaign) {
    for (const Value& row : {Value{{"id", "1001"}, {"levelId", 3}, {"taskId", "0"}},
                             Value{{"id", "1002"}, {"levelId", 3}, {"taskId", "70"}}}) {
        const auto condition = make<OpenListInfo>();
        condition->importData(row);
        store->openListInfoDic.put(condition->id, condition);
    }
    // An empty list and a null one both mean that no task is finished.
    const std::vector<std::string> none, finished{"7", "70"};

    EXPECT_FALSE(OpenManager::checkOpen("1001", &none, 2));
    // Task "0" leaves the level to decide, and reaching it exactly is enough. With a real task
    // only the task counts: level 0 does not hinder and level 99 does not help.
    EXPECT_TRUE(OpenManager::checkOpen("1001", nullptr, 3));
    EXPECT_TRUE(OpenManager::checkOpen("1002", &finished, 0));
    EXPECT_FALSE(OpenManager::checkOpen("1002", &none, 99));
    EXPECT_FALSE(OpenManager::checkOpen("1002", nullptr, 99));
    EXPECT_THROW(OpenManager::checkOpen("1003", &finished, 99), std::runtime_error);
}

TEST_F(Opening, ABenefitBelongsToTheLowestGradeThatHasEnoughOfIt) {
    fill(store->vipInfoDic, &VipInfo::id, "id,levelopen,vip0,vip1,vip2,vip12\n3,30,0,20,40,120\n");

    // Without an amount anything above 0 will do, which rules out grade 0. 21 is more than the 20
    // of grade 1, so grade 2 is needed. No grade has 121, and the answer is 0.
    EXPECT_EQ(VipHelp::needVipGrade(3), 1);
    EXPECT_EQ(VipHelp::needVipGrade(3, 21), 2);
    EXPECT_EQ(VipHelp::needVipGrade(3, 121), 0);
    EXPECT_EQ(VipHelp::getCurVipGradeValue(3, 12), 120);
    EXPECT_EQ(VipHelp::levelRequirements(3), 30);
    EXPECT_EQ(VipHelp::levelRequirements(4), -1);
}

}   // namespace zenka
