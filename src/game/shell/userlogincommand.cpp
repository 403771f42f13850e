#include "game/shell/userlogincommand.h"

#include "game/common/activityevent.h"
#include "game/common/initevent.h"
#include "game/common/pageparameters.h"
#include "game/common/sys.h"
#include "game/common/zenkaconfig.h"
#include "game/common/zenkastage.h"
#include "game/companions/heropetmodel.h"
#include "game/events/activitymodel.h"
#include "game/events/giftcentermodel.h"
#include "game/events/happybreakjarmodel.h"
#include "game/events/losttreasuremodel.h"
#include "game/events/openservermodel.h"
#include "game/events/sevengiftmodel.h"
#include "game/player/backpackmodel.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/remote/remotelist.h"
#include "game/tables/staticinfomanager.h"
#include "runtime/device/hostpage.h"
#include "runtime/device/program.h"
#include "runtime/device/settings.h"

namespace zenka {

namespace {

constexpr int LOGIN_ACTIVITY = 1;   // of those that count each day

bool isThere(const Value& value) { return value.has() && value != 0; }

int gradeOf(const std::string& vipName) {   // "VIP12"
    return vipName.size() > 3 ? toInt(readNumber(vipName.substr(3))) : 0;
}

} // namespace

void UserLoginCommand::run() {
    remote->load(RemoteList::USER_LOGIN, params(), bindToTheEnd(&UserLoginCommand::onReply));
}

Value UserLoginCommand::params() const {
    Value params = Value::Map();
    ZenkaConfig* const config = ZenkaConfig::getInstance();

    if (!PageParameters::ifInServer()) {
        const std::string name = std::exchange(SYS::phoneLoginName, "");
        params.set("sessionId", name.empty() ? setting("defaultSessionId") : SYS::sessionCode);
    } else if (const int edition = StaticInfoManager::getInstance()->appID; edition == 0) {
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
    if (reply["f"].has()) return everywhere->raise(InitEvent::INIT_USER_LOGIN_LOST);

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
    UserVo& user = *userModel->userVo();

    if (info["glintLevel"].has()) {
        user.isGlint = info["isGlint"].asInt();
        user.glintLevel = info["glintLevel"].asInt();
    }
    userModel->setSysDataCompareToLocalTime(reply["nowTime"].asNumber());
    userModel->updateName(info["userNickName"].asText(), info["userId"].asInt(), info["userAvatarImageUrl"].asText());
    userModel->updateExp(info["expValue"].asNumber(), info["expLevel"].asInt());
    userModel->updateMenoy(info["userMoney"].asNumber(), UserModel::SET);
    userModel->updateZMenoy(info["userZkMoney"].asInt(), UserModel::SET);
    userModel->updateScore(info["userCoupons"].asInt(), UserModel::SET);
    userModel->updatePower(info["userBuildValue"].asInt(), UserModel::SET);
    userModel->updateUserFame(info["reputation"].asInt(), UserModel::SET);
    userModel->updateVip(gradeOf(info["vipName"].asText()));

    constexpr int CELLS_OF_EVERYBODY = 20;
    user.bagGridCount = info["gridCount"].asInt();
    user.bagExtendCount = user.bagGridCount - CELLS_OF_EVERYBODY;
    if (isThere(info["buyOmoney"])) userModel->updateBuyOZmoney(info["buyOmoney"].asNumber());
    if (isThere(info["vipReward"])) user.vipReward = info["vipReward"].asInt();

    user.physicalLeftTime = toInt(info["surplusSecond"].asNumber() * 1000);
    user.physicalPointTime = program()->loop->times->wall() * 1000;
    user.userBonusStar = info["starSoulCount"].asInt();
    userModel->updatePhysical(info["physicalStrength"].asInt(), UserModel::SET);
    user.buyPhisicalCount = info["buyPhysicalCount"].asInt();
}

void UserLoginCommand::fillProgress(const Value& reply) {
    const Value& info = reply["UserInfo"];
    UserVo& user = *userModel->userVo();
    ZenkaConfig* const config = ZenkaConfig::getInstance();

    user.settaskList(reply["finished"].asText());
    if (info["loginSession"].has()) config->loginSession = info["loginSession"].asText();
    config->userId = info["userId"].asText();
    userModel->updateInfFightWaveId(reply["endlessPs"]["95"].asInt(), UserModel::SET);
}

void UserLoginCommand::tellChannel() {}

void UserLoginCommand::fillDay(const Value& reply) {
    UserVo& user = *userModel->userVo();
    if (const Value& times = reply["exchangeTimes"]; times.has()) lostTreasureModel->setBaseInfo(times);
    if (const Value& box = reply["onlineBox"]; box.has()) {
        user.onlineBoxCD = box["cdTime"].asInt();
        userModel->updateOnlineBoxTep(box["stage"].asInt());
    }
    sevenGiftModel->initData(reply["sevenBoxStatus"]);
    if (const Value& active = reply["activityInfo"]; active.has()) activityModel->initUserActivityInfo(active);
    if (const Value& draws = reply["UserInfo"]["shakeJarCount"]; draws.has()) breakJarModel->breakJarTimes = draws.asInt();
    heroPetModel->addUserPet(reply["petList"]);
    user.newCardStatus = reply["UserInfo"]["newCardStatus"].asInt();
}

void UserLoginCommand::fillTown(const Value&) {}

void UserLoginCommand::fillHeroesAndBag(const Value& reply) {
    heroModel->updateHeroData(reply["HeroList"]);
    if (const Value& skills = reply["heroSkillList"]; !skills.list().empty()) heroModel->initUserSkillList(skills);
    backpackModel->updateDataToVo(reply["UserPackageItemList"]);
}

void UserLoginCommand::startDay(const Value& reply) {
    if (const Value& played = reply["todayTotalLoginTime"]; played.has())
        userModel->userVo()->todayTotalLoginTime = played.asNumber();
    userModel->startClock();
    openServerModel->setFirstGot(reply["firstBuyGiftStatus"].asInt());
    openServerModel->setDailyFirstCharge(reply["dayBuyOmoney"].asInt(), reply["dayBuyStatus"].asInt());
    everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, LOGIN_ACTIVITY, 1);
    giftCenterModel->getInfo();
}

void UserLoginCommand::tellAll() {
    everywhere->raise(InitEvent::INIT_LOGIN_OK);
    here->raise(InitEvent::INIT_TOTEM);
    Core::stage()->raise(InitEvent::INIT_LOGIN_OK);
    everywhere->raise(InitEvent::INIT_TASKINFO);
    here->raise(InitEvent::INIT_USER_FRIEND);
}

} // namespace zenka
