// The game login: what the server keeps of a player reaches each feature's model.
#include "game/player/backpackmodel.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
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
