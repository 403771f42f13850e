// The game login: what the server keeps of a player reaches each feature's model.
#include "game/campaign/handbookmodel.h"
#include "game/campaign/huntinggroundmodel.h"
#include "game/campaign/topfightmodel.h"
#include "game/companions/beastmodel.h"
#include "game/companions/heropetmodel.h"
#include "game/events/activitymodel.h"
#include "game/events/happybreakjarmodel.h"
#include "game/events/losttreasuremodel.h"
#include "game/events/openservermodel.h"
#include "game/events/sevengiftmodel.h"
#include "game/farm/plantmodel.h"
#include "game/player/backpackmodel.h"
#include "game/player/guidermodel.h"
#include "game/player/heromodel.h"
#include "game/player/imageguidermodel.h"
#include "game/player/openmanager.h"
#include "game/player/usermodel.h"
#include "game/shell/userlogincommand.h"
#include "game/tasks/everydaytaskmodel.h"
#include "game/town/buildmodel.h"
#include "game/town/buildqueuemodel.h"
#include "runtime/files/json.h"
#include "tests/game/shell/shell.h"

namespace zenka {
namespace {

std::string shown(double number) { return numberText(number); }
std::string shown(const std::string& text) { return text; }

const char* const STAYS = "stays";

// Where a value of the reply has to arrive, and what stands there when it is there, 0 or empty, or missing. The last two
// come with a second login, so that they meet what the first one has left.
struct Field {
    const char* name;
    std::function<std::string()> read;
    std::string full, zero, missing;
};
template <class Read>
Field field(const char* name, Read read, const char* full, const char* zero, const char* missing) {
    return {name, [read] { return shown(read()); }, full, zero, missing};
}

class Login : public Shell {
protected:
    // No two numbers in it are the same, so none can stand for another.
    const std::string PLAYER = *readFile(ASSETS "/../tests/game/shell/login.json");

    // The same player signs in again. No second passes, so nothing counts down.
    void startAgain(const std::string& loginReply) {
        reply("userlogin!userLogin", loginReply);
        ear->heard = "";
        context->command<UserLoginCommand>(context->here, InitEvent::INIT_USER_LOGIN, {.once = true});
        context->here->raise(InitEvent::INIT_USER_LOGIN);
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(100);
        while (ear->heard.empty() && std::chrono::steady_clock::now() < end) answers->deliver(0.001), loop->turn();
        ASSERT_EQ(ear->heard, "in");
    }

    std::vector<Field> fields() {
        const UserVo& user = *model<UserModel>().userVo();
        const HuntingGroundModel& campaign = model<HuntingGroundModel>();
        const LostTreasureModel& treasure = model<LostTreasureModel>();
        const SevenGiftModel& seven = model<SevenGiftModel>();
        const ActivityModel& activity = model<ActivityModel>();
        const OpenServerModel& launch = model<OpenServerModel>();
        const EveryDayTaskModel& daily = model<EveryDayTaskModel>();
        const BuildModel& town = model<BuildModel>();
        const HeroModel& heroes = model<HeroModel>();
        const ZenkaConfig& config = *ZenkaConfig::getInstance();
        return {
            field(
                "glintLevel", [&] { return user.glintLevel; }, "16", "0", STAYS),
            field(
                "isGlint", [&] { return user.isGlint; }, "17", "0", STAYS),
            field(
                "nowTime", [&] { return std::floor(user.userLoginTime / 1e6); }, "1600000", "0", STAYS),
            field(
                "userNickName", [&] { return user.userName; }, "阿檐", "", ""),
            field(
                "userId", [&] { return user.userId; }, "1001", "0", "0"),
            field(
                "userId of the calls", [&] { return config.userId; }, "1001", "0", ""),
            field(
                "userAvatarImageUrl", [&] { return user.userPic; }, "1003", STAYS, STAYS),
            field(
                "expValue", [&] { return user.userExp; }, "102", "0", "0"),
            field(
                "expLevel", [&] { return user.userLv; }, "23", "0", "0"),
            field(
                "userMoney", [&] { return user.userMenoy; }, "104", STAYS, STAYS),
            field(
                "userZkMoney", [&] { return user.userZMenoy; }, "105", "0", "0"),
            field(
                "userCoupons", [&] { return user.userScore; }, "106", "0", "0"),
            field(
                "userBuildValue", [&] { return user.userPower; }, "107", STAYS, STAYS),
            field(
                "reputation", [&] { return user.userFame; }, "108", STAYS, STAYS),
            field(
                "vipName", [&] { return user.vip; }, "9", "0", "0"),
            field(
                "gridCount", [&] { return user.bagGridCount; }, "47", "0", "0"),
            field(
                "buyOmoney", [&] { return user.buyOZmoney; }, "110", STAYS, STAYS),
            field(
                "vipReward", [&] { return user.vipReward; }, "8", STAYS, STAYS),
            field(
                "surplusSecond", [&] { return user.physicalLeftTime; }, "111000", "0", "0"),
            field(
                "starSoulCount", [&] { return user.userBonusStar; }, "112", "0", "0"),
            field(
                "physicalStrength", [&] { return user.physicalValue; }, "113", "0", "0"),
            field(
                "buyPhysicalCount", [&] { return user.buyPhisicalCount; }, "14", "0", "0"),
            field(
                "seeMonster", [&] { return model<HandBookModel>().isExists(9); }, "1", STAYS, STAYS),
            field(
                "finished", [&] { return double(user.taskList.size()); }, "2", "0", "0"),
            field(
                "loginSession", [&] { return config.loginSession; }, "s115", "", STAYS),
            field(
                "beastId", [&] { return model<BeastModel>().petID; }, "15", "0", STAYS),
            field(
                "huntInfo", [&] { return campaign.huntInfo; }, "42", "1", "1"),
            field(
                "huntInfo, passed", [&] { return campaign.userWave(); }, "41", "0", "0"),
            field(
                "curWaveId", [&] { return campaign.curWaveId(); }, "18", "0", "0"),
            field(
                "endlessPs", [&] { return user.infFightWaveId; }, "118", "0", "0"),
            field(
                "everydayTask", [&] { return daily.getTaskVO(2)->progress(); }, "25", "0", STAYS),
            field(
                "everydayTask, claimed", [&] { return daily.getTaskVO(2)->completed; }, "1", "1", STAYS),
            field(
                "leftTimes", [&] { return treasure.exchangeTimes; }, "132", "0", STAYS),
            field(
                "leftFreeTimes", [&] { return treasure.freeExchangeTimes; }, "133", "0", STAYS),
            field(
                "exchangeNeedProps", [&] { return treasure.exchangeNeedProps; }, "134", "0", STAYS),
            field(
                "exchangeGainMoney", [&] { return treasure.exchangeGainMoney; }, "135", "0", STAYS),
            field(
                "batchNeedProps", [&] { return treasure.batchNeedProps; }, "136", "0", STAYS),
            field(
                "batchGainMoney", [&] { return treasure.batchGainMoney; }, "137", "0", STAYS),
            field(
                "cdTime", [&] { return user.onlineBoxCD; }, "119", "0", STAYS),
            field(
                "stage", [&] { return user.onlineBoxTep; }, "3", "0", STAYS),
            field(
                "maxBoxId", [&] { return seven.maxBoxId(); }, "5", "0", STAYS),
            field(
                "hasBoxIds", [&] { return double(seven.hasBoxIds().size()); }, "2", "0", STAYS),
            field(
                "boxList", [&] { return double(seven.sevenGiftList().size()); }, "1", "0", STAYS),
            field(
                "userActivityValue", [&] { return activity.userPoint(); }, "138", "0", STAYS),
            field(
                "hasRewardId", [&] { return activity.gotBox(); }, "1", "0", STAYS),
            field(
                "allActivityIdCount",
                [&] {
                    return (*std::ranges::find(activity.userActivityData(), 4,
                                               [](const auto& row) { return row->activity_id; }))
                        ->progress;
                },
                "2", "0", STAYS),
            field(
                "shakeJarCount", [&] { return model<HappyBreakJarModel>().breakJarTimes; }, "131", "0", STAYS),
            field(
                "newCardStatus", [&] { return user.newCardStatus; }, "1", "0", "0"),
            field(
                "guideStep", [&] { return GuiderModel::isFinished(7); }, "1", "0", "0"),
            field(
                "pictureFlag", [&] { return model<ImageGuiderModel>().checkOpen(2); }, "1", "0", "0"),
            field(
                "BuildingList", [&] { return double(town.buildVect().size()); }, "3", STAYS, STAYS),
            field(
                "star souls of the altar", [&] { return user.userStarSoul3; }, "146", STAYS, STAYS),
            field(
                "clearCount", [&] { return model<BuildQueueModel>().vo()->clearCount; }, "6", "0", "0"),
            field(
                "HeroList", [&] { return double(heroes.starArr().size()); }, "3", "0", STAYS),
            field(
                "heroSkillList", [&] { return double(heroes.heroSkillList().size()); }, "1", STAYS, STAYS),
            field(
                "petList", [&] { return double(model<HeroPetModel>().userPetsData().size()); }, "2", STAYS, STAYS),
            field(
                "UserPackageItemList", [&] { return BackpackModel::getBagItemCount("1120032"); }, "24", STAYS, STAYS),
            field(
                "treeItemLeftTime", [&] { return town.buildItemCd; }, "151", "0", "0"),
            field(
                "productMoneyTime", [&] { return town.getRewardTime; }, "152", "0", "0"),
            field(
                "todayTotalLoginTime", [&] { return user.todayTotalLoginTime; }, "120", "0", STAYS),
            field(
                "elitepoint", [&] { return model<TopFightModel>().getTopFightVO(10002)->v; }, "154", "0", STAYS),
            field(
                "firstBuyGiftStatus", [&] { return launch.firstChargeData()->isGot; }, "1", "0", "0"),
            field(
                "dayBuyOmoney", [&] { return user.dailyChargeOmoney; }, "153", "0", "0"),
            field(
                "dayBuyStatus", [&] { return launch.dailyChargeData()->isGot; }, "1", "0", "0"),
        };
    }
};

// Numbers are 0, texts and lists empty.
Value emptied(const Value& value) {
    if (value.kind() == Value::LIST) return Value::List();
    if (value.kind() == Value::TEXT) return "";
    if (value.kind() != Value::MAP) return 0;
    Value map = Value::Map();
    for (const auto& [name, entry] : value.map()) map.set(name, emptied(entry));
    return map;
}

TEST_F(Login, EachValueReachesItsPlace) {
    start(PLAYER);
    ASSERT_EQ(ear->heard, "in");
    for (const Field& field : fields()) EXPECT_EQ(field.read(), field.full) << field.name;
    EXPECT_TRUE(GuiderModel::ifRunGuider);
    EXPECT_TRUE(OpenManager::openManage);
}

struct Form {
    const char* name;
    std::string Field::*expected;
};
class LoginAgain : public Login, public testing::WithParamInterface<Form> {};
INSTANTIATE_TEST_SUITE_P(, LoginAgain, testing::Values(Form{"Zero", &Field::zero}, Form{"Missing", &Field::missing}),
                         [](const auto& form) { return form.param.name; });

TEST_P(LoginAgain, WhatIsZeroCountsAndWhatIsMissingStays) {
    start(PLAYER);
    Value next = GetParam().expected == &Field::zero ? emptied(readJson(PLAYER)) : Value::Map();
    next.set("s", "0");
    next.set("zkToken", "4000");
    startAgain(writeJson(next));
    for (const Field& field : fields()) {
        const std::string& expected = field.*GetParam().expected;
        EXPECT_EQ(field.read(), expected == STAYS ? field.full : expected) << field.name;
    }
}

// Of each list the first row has everything, the second one has zeros, and the last one lacks what can be missing.
TEST_F(Login, EachRowOfAListIsReadByItself) {
    start(PLAYER);

    const auto building = [&](int type) {
        const BuildVo& row = *model<BuildModel>().getBuildVo(type);
        return std::vector{row.userBuildingId, row.buildLevel, row.buildRemainTime, row.totalTime, row.buildState};
    };
    EXPECT_EQ(building(4), (std::vector{141, 3, 142, 143, 1}));
    EXPECT_EQ(building(1), (std::vector{147, 0, 0, 0, 0}));
    EXPECT_EQ(building(2), (std::vector{148, 0, 0, 0, 0}));

    const auto queue = [&](int id) {
        const OneQueueVo& row = *model<BuildQueueModel>().getQueueById(id);
        return std::vector<double>{row.openTime(), row.time(), double(row.isLock())};
    };
    EXPECT_EQ(queue(1), (std::vector<double>{156, 157, 1}));
    EXPECT_EQ(queue(2), (std::vector<double>{0, 0, 0}));
    EXPECT_EQ(queue(3), (std::vector<double>{0, 0, 0}));

    const auto earth = [&](int index) {
        const FieldVo& row = *model<PlantModel>().getOneFieldByIndex(index);
        return std::vector{row.style(), row.plantId, row.seedId, row.fertilizeId()};
    };
    EXPECT_EQ(earth(2), (std::vector<int>{FieldVo::GROWING, 149, 158, 1120032}));
    EXPECT_EQ(model<PlantModel>().getOneFieldByIndex(2)->timeMature(), 150);
    EXPECT_EQ(earth(3), (std::vector<int>{FieldVo::EMPTY, 0, 0, 0}));
    EXPECT_EQ(earth(4), (std::vector<int>{FieldVo::LOCKED, 0, 0, 0})) << "its state was not told";

    const HeroModel& heroes = model<HeroModel>();
    const HeroVo& lead = *heroes.getHeroByUserHeroId(121);
    EXPECT_EQ((std::vector<double>{double(lead.hero_id()), lead.star_level(), double(lead.exp), double(lead.level),
                                   double(lead.fieldNum)}),
              (std::vector<double>{1003, 2, 122, 22, 4}));
    EXPECT_EQ(lead.hero_name(), "阿檐");
    EXPECT_EQ(lead.addPoint, (std::array{31, 32, 33, 34, 35}));
    EXPECT_EQ(lead.heroMedalStaticArr[1][5], 7);
    EXPECT_EQ(lead.getAllMedalNum(), 36);
    EXPECT_EQ(lead.heroFairyInfo[7]->curExp(), 36);
    EXPECT_EQ(lead.heroFightSoulInfo->soul_level, 3);
    EXPECT_EQ(lead.heroInfo()->soulCount(), 49);
    for (const int id : {123, 124}) {
        const HeroVo& plain = *heroes.getHeroByUserHeroId(id);
        EXPECT_EQ(plain.totalPoint() + plain.getAllMedalNum() + plain.fieldNum + plain.star_level(), 0) << id;
        EXPECT_EQ(plain.heroFightSoulInfo->soul_level, 0) << id;
    }
    const UserSkillVO& skill = *heroes.heroSkillList().front();
    EXPECT_EQ((std::vector<int>{skill.skill_id, skill.skill_level, skill.skill_fieldNum}), (std::vector{1, 37, 5}));

    const HeroPetVO& pet = *model<HeroPetModel>().userPetsData().front();
    EXPECT_EQ((std::vector{pet.userPetId, pet.pet_current_Lv(), pet.pet_current_Exp, pet.userHeroId,
                           pet.currentGrowValue, pet.strength, pet.agile, pet.wisdom, pet.brave, pet.physique,
                           pet.openSecondSkillCount, pet.raceSkillOpen}),
              (std::vector{139, 14, 38, 121, 39, 51, 52, 53, 54, 55, 1, 1}));
    EXPECT_FALSE(model<HeroPetModel>().userPetsData().back()->isWorn());

    const auto piece = [](const char* id) -> const EquipmentVo& {
        return dynamic_cast<const EquipmentVo&>(*BackpackModel::getBagItemVo(id));
    };
    EXPECT_EQ(piece("161").userHeroId, 121);
    EXPECT_EQ(piece("161").starlevel, 12);
    EXPECT_EQ(piece("161").equipHoleObj, (std::map<std::string, std::string>{{"1", "1020501"}, {"3", "1020502"}}));
    EXPECT_EQ(std::ranges::count(lead.heroEquip, "161"), 1);
    for (const char* id : {"162", "163"}) {
        EXPECT_EQ(piece(id).equipmentStatus + piece(id).userHeroId + piece(id).starlevel, 0) << id;
        EXPECT_TRUE(piece(id).equipHoleObj.empty()) << id;
    }
    EXPECT_EQ(BackpackModel::getBagItemCount("1120053"), 0u);
}

// Models live in the root context, and what they raise among themselves is heard by windows and commands.
TEST_F(Login, TheMainModuleSharesTheModelsEvents) {
    start(PLAYER);
    EXPECT_TRUE(until([this] { return !answers->awaited(); }));
    ear->heard = "";
    ear->hear(context->everywhere, InitEvent::INIT_USER_LOGIN_COMPLETE, "altar");
    context->here->raise(InitEvent::INIT_TOTEM);
    EXPECT_TRUE(until([this] { return ear->heard == "altar"; })) << ear->heard;
}

TEST_F(Login, ARefusedPlayerIsToldAndNothingIsTaken) {
    start(R"({"s": "0", "f": "1001", "UserInfo": {"userId": 9, "expLevel": 8}})");
    EXPECT_EQ(ear->heard, "refused");
    EXPECT_EQ(model<UserModel>().userVo()->userLv, 0);
    EXPECT_TRUE(dynamic_cast<AlertPanel*>(root->children().back().get()));
}

}   // namespace
}   // namespace zenka
