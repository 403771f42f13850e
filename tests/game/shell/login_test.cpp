// The game login: what the server keeps of a player reaches each feature's model.
#include "game/campaign/handbookmodel.h"
#include "game/campaign/huntinggroundmodel.h"
#include "game/campaign/topfightmodel.h"
#include "game/companions/heropetmodel.h"
#include "game/events/activitymodel.h"
#include "game/events/happybreakjarmodel.h"
#include "game/events/losttreasuremodel.h"
#include "game/events/sevengiftmodel.h"
#include "game/farm/plantmodel.h"
#include "game/player/backpackmodel.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/tasks/everydaytaskmodel.h"
#include "game/town/buildmodel.h"
#include "game/town/buildqueuemodel.h"
#include "game/tutorial/imageguidermodel.h"
#include "tests/game/shell/shell.h"

namespace zenka {
namespace {

using Login = Shell;

// No two numbers in it are the same, so none can stand for another.
constexpr const char* PLAYER = R"({"s": "0", "zkToken": "4000", "nowTime": 1600000000000, "finished": "61,62",
    "UserInfo": {"userNickName": "阿檐", "userId": 1001, "userAvatarImageUrl": "1003", "expValue": 102, "expLevel": 23,
        "userMoney": 104, "userZkMoney": 105, "userCoupons": 106, "userBuildValue": 107, "reputation": 108, "vipName": "VIP9",
        "gridCount": 47, "buyOmoney": 110, "vipReward": 8, "surplusSecond": 111, "starSoulCount": 112, "physicalStrength": 113,
        "buyPhysicalCount": 14, "loginSession": "s115", "newCardStatus": 1, "glintLevel": 16, "isGlint": 17},
    "endlessPs": {"95": 118}, "onlineBox": {"cdTime": 119, "stage": 3}, "todayTotalLoginTime": 120,
    "HeroList": [{"id": 121, "heroId": 1003, "starLevel": 2, "exp": 122, "level": 22, "fieldNum": 4}],
    "UserPackageItemList": [{"userPackageId": 123, "itemId": "1120032", "itemCount": 24, "itemType": 4, "userHeroId": -1, "ps": {}}]})";

TEST_F(Login, EachValueReachesItsPlace) {
    start(PLAYER);
    EXPECT_EQ(ear->heard, "in");

    const UserVo& user = *model<UserModel>().userVo();
    EXPECT_EQ(user.userName, "阿檐");
    const std::vector<double> read = {
        user.userId, user.userExp, double(user.userLv), user.userMenoy, double(user.userZMenoy), double(user.userScore),
        double(user.userPower), double(user.userFame), double(user.vip), double(user.bagGridCount), double(user.bagExtendCount),
        user.buyOZmoney, double(user.vipReward), double(user.physicalLeftTime), double(user.userBonusStar),
        double(user.physicalValue), double(user.buyPhisicalCount), double(user.newCardStatus), double(user.glintLevel),
        double(user.isGlint), double(user.infFightWaveId), double(user.onlineBoxCD), double(user.onlineBoxTep),
        user.todayTotalLoginTime};
    EXPECT_EQ(read, (std::vector<double>{1001, 102, 23, 104, 105, 106, 107, 108, 9, 47, 27, 110, 8, 111000, 112, 113, 14, 1, 16,
                                         17, 118, 119, 3, 120}));
    EXPECT_EQ(user.taskList, (std::vector<std::string>{"61", "62"}));
    EXPECT_EQ(ZenkaConfig::getInstance()->loginSession, "s115");
    EXPECT_EQ(ZenkaConfig::getInstance()->userId, "1001");

    const HeroVo* const hero = model<HeroModel>().getHeroByUserHeroId(121);
    ASSERT_TRUE(hero);
    EXPECT_EQ(hero->fieldNum, 4);
    EXPECT_EQ(BackpackModel::getBagItemCount("1120032"), 24);
}

TEST_F(Login, EachFeatureGetsItsPart) {
    start(R"({"s": "0", "nowTime": 1600000000000, "userWave": {"curWaveId": 2},
        "UserInfo": {"userId": 1001, "expLevel": 23, "vipName": "VIP3", "seeMonster": "3,9", "huntInfo": 41, "shakeJarCount": 131,
            "guideStep": "", "pictureFlag": 4},
        "everydayTask": {"2": "3,0"}, "exchangeTimes": {"leftTimes": 132, "leftFreeTimes": 133, "exchangeNeedProps": 134,
            "exchangeGainMoney": 135, "batchNeedProps": 136, "batchGainMoney": 137},
        "sevenBoxStatus": {"maxBoxId": 5, "hasBoxIds": "1,2", "boxList": []},
        "activityInfo": {"allActivityIdCount": {}, "userActivityValue": 138, "hasRewardId": 1},
        "petList": [{"petId": 2, "userPetId": 139, "petLevel": 14, "userHeroId": -1}],
        "BuildingList": [{"id": 141, "type": 4, "level": 3, "leftTime": 142, "totalTime": 143, "state": 1, "ps": {"71": [144, 145, 146]}},
            {"id": 147, "type": 1, "level": 2, "leftTime": 0, "totalTime": 0, "state": 0}],
        "queueObject": {"clearCount": 6, "queueList": [{"queueId": 0, "queueCdTime": 148, "queueStat": 1}]},
        "plantInfo": {"plant": [{"earthId": 2, "plantId": 149, "starlightId": 0, "plantStatus": 1, "seedId": 1130006, "plantEndTime": 150}]},
        "treeItemLeftTime": 151, "productMoneyTime": 152, "dayBuyOmoney": 153,
        "elitepoint": {"pointid": 1, "pointlist": {"10002": {"b": 1, "v": 154}}, "charterlist": {}}})");

    const UserVo& user = *model<UserModel>().userVo();
    EXPECT_EQ((std::vector{user.userStarSoul1, user.userStarSoul2, user.userStarSoul3}), (std::vector{144, 145, 146}));
    EXPECT_EQ(user.dailyChargeOmoney, 153);

    const auto& campaign = model<HuntingGroundModel>();
    EXPECT_EQ((std::vector{campaign.huntInfo, campaign.userWave(), campaign.curWaveId()}), (std::vector{42, 41, 2}));
    EXPECT_TRUE(model<HandBookModel>().isExists(9));
    EXPECT_EQ(TopFightModel::getTopFightVO(10002)->v, 154);

    const BuildModel& town = model<BuildModel>();
    const BuildVo& altar = *town.getBuildVo(BuildVo::HERO_ALTAR);
    EXPECT_EQ((std::vector{altar.userBuildingId, altar.buildLevel, altar.buildRemainTime, altar.totalTime, altar.buildState}),
              (std::vector{141, 3, 142, 143, 1}));
    EXPECT_EQ((std::vector{town.buildLevel(BuildVo::LIFE_TREE), town.buildItemCd, town.getRewardTime}), (std::vector{2, 151, 152}));
    EXPECT_EQ(model<BuildQueueModel>().vo()->clearCount, 6);
    EXPECT_EQ(model<BuildQueueModel>().getQueueById(0)->time(), 148);
    EXPECT_EQ(model<PlantModel>().getOneFieldByIndex(2)->plantId, 149);

    const LostTreasureModel& treasure = model<LostTreasureModel>();
    EXPECT_EQ((std::vector{treasure.exchangeTimes, treasure.freeExchangeTimes, treasure.exchangeNeedProps, treasure.exchangeGainMoney,
                           treasure.batchNeedProps, treasure.batchGainMoney}), (std::vector{132, 133, 134, 135, 136, 137}));
    EXPECT_EQ(model<EveryDayTaskModel>().getTaskVO(2)->progress(), 3);
    EXPECT_EQ(model<SevenGiftModel>().hasBoxIds(), (std::vector{1, 2}));
    EXPECT_GE(model<ActivityModel>().userPoint(), 138);   // the login counts, too
    EXPECT_EQ(model<HappyBreakJarModel>().breakJarTimes, 131);
    EXPECT_EQ(model<HeroPetModel>().userPetsData().front()->userPetId, 139);
    EXPECT_TRUE(model<ImageGuiderModel>().checkOpen(2));
    EXPECT_FALSE(model<ImageGuiderModel>().checkOpen(1));
}

TEST_F(Login, WhatIsMissingStaysAndWhatIsZeroCounts) {
    start(R"({"s": "0", "UserInfo": {"userId": 9, "vipName": "VIP", "buyOmoney": 0, "expLevel": 1}, "todayTotalLoginTime": 0})");
    const UserVo& user = *model<UserModel>().userVo();
    EXPECT_EQ(user.todayTotalLoginTime, 0);
    EXPECT_EQ(user.vip, 0);
    EXPECT_EQ(user.onlineBoxCD, 0);
    EXPECT_EQ(ZenkaConfig::getInstance()->loginSession, "");
    EXPECT_TRUE(model<HeroModel>().starArr().empty());
}

TEST_F(Login, ARefusedPlayerIsToldAndNothingIsTaken) {
    start(R"({"s": "0", "f": "1001", "UserInfo": {"userId": 9, "expLevel": 8}})");
    EXPECT_EQ(ear->heard, "refused");
    EXPECT_EQ(model<UserModel>().userVo()->userLv, 0);
    EXPECT_TRUE(dynamic_cast<AlertPanel*>(root->children().back().get()));
}

} // namespace
} // namespace zenka
