#include "game/shell/userlogincommand.h"

#include "game/campaign/handbookmodel.h"
#include "game/campaign/huntinggroundmodel.h"
#include "game/campaign/topfightmodel.h"
#include "game/common/activityevent.h"
#include "game/common/initevent.h"
#include "game/common/pageparameters.h"
#include "game/common/platformconfig.h"
#include "game/common/sys.h"
#include "game/common/zenkaconfig.h"
#include "game/common/zenkastage.h"
#include "game/companions/beastmodel.h"
#include "game/companions/heropetmodel.h"
#include "game/events/activitymodel.h"
#include "game/events/giftcentermodel.h"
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
#include "game/remote/remotelist.h"
#include "game/spending/jsandas.h"
#include "game/tables/staticinfomanager.h"
#include "game/tasks/everydaytaskmodel.h"
#include "game/town/buildmodel.h"
#include "game/town/buildqueuemodel.h"
#include "runtime/device/hostpage.h"
#include "runtime/device/program.h"
#include "runtime/device/settings.h"

namespace zenka {

namespace {

bool isThere(const Value& value) { return value.has() && value != 0; }

double amount(const Value& value) { return value.has() ? value.asNumber() : 0; }   // a missing one is no number

int gradeOf(const std::string& vipName) {   // "VIP12"
    return vipName.size() > 3 ? toInt(readNumber(vipName.substr(3))) : 0;
}

}   // namespace

void UserLoginCommand::run() {
    remote->load(RemoteList::USER_LOGIN, params(), bindToTheEnd(&UserLoginCommand::onReply));
}

Value UserLoginCommand::params() const {
    Value params = Value::Map();
    ZenkaConfig* const config = ZenkaConfig::getInstance();

    if (!PageParameters::ifInServer()) {
        const std::string name = std::exchange(SYS::phoneLoginName, "");
        params.set("sessionId", name.empty() ? setting("defaultSessionId") : SYS::sessionCode);
    } else if (const int edition = StaticInfoManager::getInstance()->appID; edition == StaticInfoManager::OWN) {
        params.set("sessionId", PageParameters::sessionId());
    } else if (edition == StaticInfoManager::SOCIAL_PLATFORM || edition == StaticInfoManager::WEB_PORTAL) {
        const Value page = hostPage() ? hostPage()->call("setValue", {1}) : Value();
        if (page.has()) params = page;
        else params.set("sessionId", PageParameters::sessionId());
        if (edition == StaticInfoManager::WEB_PORTAL) {
            config->norvik_gid = params["gid"].asInt();
            config->norvik_serverId = params["server_id"].asText();
        }
    }

    params.set("userId", config->userId);
    params.set("time", config->time);
    params.set("serverId", config->serverId);
    params.set("pf", config->pf);
    params.set("sign", config->sign);
    return params;
}

void UserLoginCommand::onReply(const Value& reply) {
    if (refusal(reply)) return everywhere->raise(InitEvent::INIT_USER_LOGIN_LOST);

    fillPlayer(reply);
    fillProgress(reply);
    tellChannel();
    fillDay(reply);
    fillTown(reply);
    fillHeroesAndBag(reply);
    startDay(reply);
    tellAll();
}

void UserLoginCommand::fillPlayer(const Value& reply) {
    const Value& info = reply["UserInfo"];

    if (info["glintLevel"].has()) userModel->setBadge(info["isGlint"].asInt(), info["glintLevel"].asInt());
    if (reply["nowTime"].has()) userModel->setSysDataCompareToLocalTime(reply["nowTime"].asNumber());
    userModel->updateName(info["userNickName"].asText(), info["userId"].asInt(), info["userAvatarImageUrl"].asText());
    userModel->updateExp(amount(info["expValue"]), info["expLevel"].asInt());
    userModel->updateMenoy(amount(info["userMoney"]), UserModel::SET);
    userModel->updateZMenoy(info["userZkMoney"].asInt(), UserModel::SET);
    userModel->updateScore(info["userCoupons"].asInt(), UserModel::SET);
    userModel->updatePower(info["userBuildValue"].asInt(), UserModel::SET);
    userModel->updateUserFame(info["reputation"].asInt(), UserModel::SET);
    userModel->updateVip(gradeOf(info["vipName"].asText()));

    userModel->setBagCells(info["gridCount"].asInt());
    if (isThere(info["buyOmoney"])) userModel->updateBuyOZmoney(info["buyOmoney"].asNumber());
    if (isThere(info["vipReward"])) userModel->setVipReward(info["vipReward"].asInt());

    userModel->setNextStamina(amount(info["surplusSecond"]));
    userModel->updateBonusStar(info["starSoulCount"].asInt(), UserModel::SET);
    userModel->updatePhysical(info["physicalStrength"].asInt(), UserModel::SET);
    userModel->setBoughtStamina(info["buyPhysicalCount"].asInt());
}

void UserLoginCommand::fillProgress(const Value& reply) {
    const Value& info = reply["UserInfo"];
    ZenkaConfig* const config = ZenkaConfig::getInstance();

    handBookModel->initData(info["seeMonster"].asText());
    userModel->setFinishedTasks(reply["finished"].asText());
    if (info["loginSession"].has()) config->loginSession = info["loginSession"].asText();
    config->userId = info["userId"].asText();
    if (const Value& beast = reply["beastId"]; beast.has()) beastModel->petID = beast.asInt();
    huntingGroundModel->setProgress(info["huntInfo"], reply["userWave"]["curWaveId"].asInt());
    userModel->updateInfFightWaveId(reply["endlessPs"]["95"].asInt(), UserModel::SET);
}

void UserLoginCommand::tellChannel() const {
    if (!PlatformConfig::hasRunner()) return;
    const UserVo& user = *userModel->userVo();
    const ZenkaConfig& config = *ZenkaConfig::getInstance();
    PlatformConfig::getPlatformRunner()->getPlatformMain()->submitData({{"roleId", user.userId},
                                                                        {"roleName", user.userName},
                                                                        {"roleLevel", int(user.userLv)},
                                                                        {"serverId", config.serverId},
                                                                        {"serverName", config.serverName}});
}

void UserLoginCommand::fillDay(const Value& reply) {
    const Value& info = reply["UserInfo"];

    if (const Value& tasks = reply["everydayTask"]; tasks.has()) everyDayTaskModel->update(tasks);
    if (const Value& digs = reply["exchangeTimes"]; digs.has()) lostTreasureModel->setBaseInfo(digs);
    if (const Value& box = reply["onlineBox"]; box.has()) {
        userModel->setOnlineBoxCD(box["cdTime"].asInt());
        userModel->updateOnlineBoxTep(box["stage"].asInt());
    }
    if (const Value& boxes = reply["sevenBoxStatus"]; boxes.has()) sevenGiftModel->initData(boxes);
    if (const Value& activity = reply["activityInfo"]; activity.has()) activityModel->initUserActivityInfo(activity);
    if (const Value& draws = info["shakeJarCount"]; draws.has()) breakJarModel->breakJarTimes = draws.asInt();
    if (const Value& pets = reply["petList"]; pets.has()) heroPetModel->addUserPet(pets);
    userModel->setNewCardStatus(info["newCardStatus"].asInt());

    GuiderModel::setStepFinishArr(info["guideStep"].asText());
    GuiderModel::ifRunGuider = true;
    OpenManager::openManage = true;
}

void UserLoginCommand::fillTown(const Value& reply) {
    addBuildings(reply["BuildingList"]);
    buildQueueModel->updateData(reply["queueObject"]);
    plantModel->getDataOver(reply["plantInfo"]);
}

void UserLoginCommand::addBuildings(const Value& list) {
    const std::size_t count = list.list().size();
    for (std::size_t i = 0; i < count; ++i) {
        const Value& row = list.list()[i];
        const auto building = make<BuildVo>();
        building->userBuildingId = row["id"].asInt();
        building->buildType = row["type"].asInt();
        building->buildLevel = row["level"].asInt();
        building->buildRemainTime = row["leftTime"].asInt();
        building->totalTime = row["totalTime"].asInt();
        building->buildState = row["state"].asInt();
        building->buildPs = row["ps"];
        building->getDataTime = toInt(program()->loop->times->server());
        buildModel->addBuildVo(building, i + 1 == count);
    }
}

void UserLoginCommand::fillHeroesAndBag(const Value& reply) {
    heroModel->updateHeroData(reply["HeroList"]);
    if (const Value& skills = reply["heroSkillList"]; !skills.list().empty()) heroModel->initUserSkillList(skills);
    backpackModel->updateDataToVo(reply["UserPackageItemList"]);
}

void UserLoginCommand::startDay(const Value& reply) {
    constexpr const char* STAR_SOULS = "71";
    buildModel->buildItemCd = reply["treeItemLeftTime"].asInt();
    const BuildVo* const altar = buildModel->getBuildVo(BuildVo::HERO_ALTAR);
    userModel->setStarSoul(altar ? altar->buildPs[STAR_SOULS] : Value());
    buildModel->getRewardTime = reply["productMoneyTime"].asInt();
    if (const Value& played = reply["todayTotalLoginTime"]; played.has())
        userModel->setTodayTotalLoginTime(played.asNumber());
    buildModel->addTimer();
    userModel->startClock();

    if (const Value& stages = reply["elitepoint"]; stages.has()) topFightModel->parsePassPointType(stages);
    openServerModel->setFirstGot(reply["firstBuyGiftStatus"].asInt());
    openServerModel->setDailyFirstCharge(amount(reply["dayBuyOmoney"]), reply["dayBuyStatus"].asInt());
    constexpr int LOGIN = 1;
    everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, LOGIN, 1);

    huntingGroundModel->init();
    imageGuiderModel->updateFlag(reply["UserInfo"]["pictureFlag"].asUnsigned());
    giftCenterModel->getInfo();
}

void UserLoginCommand::tellAll() {
    everywhere->raise(InitEvent::INIT_LOGIN_OK);
    here->raise(InitEvent::INIT_TOTEM);
    Core::stage()->raise(InitEvent::INIT_LOGIN_OK);
    everywhere->raise(InitEvent::INIT_TASKINFO);
    here->raise(InitEvent::INIT_USER_FRIEND);
}

}   // namespace zenka
