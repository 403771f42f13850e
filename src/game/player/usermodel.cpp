#include "game/player/usermodel.h"

#include "game/common/activityevent.h"
#include "game/common/feedevent.h"
#include "game/common/huntinggroundevent.h"
#include "game/common/initevent.h"
#include "game/common/itemconsumeevent.h"
#include "game/common/stagemessageevent.h"
#include "game/common/staminarules.h"
#include "game/common/taskevents.h"
#include "game/common/topfightdataevent.h"
#include "game/common/usermevent.h"
#include "game/player/backpackmodel.h"
#include "game/player/openmanager.h"
#include "game/remote/remotelist.h"
#include "game/resources/languagemanager.h"
#include "game/tables/staticinfomanager.h"
#include "runtime/device/program.h"

#include <cmath>

namespace zenka {

namespace {

constexpr double HOUR = 3600;
constexpr int REFILL_TIME = StaminaRules::REFILL_SECONDS * 1000;
constexpr int CELLS_OF_EVERYBODY = 20;

std::int64_t dayOf(double milliseconds) {   // on the device's calendar
    const std::tm date = program()->loop->times->date(milliseconds / 1000);
    return std::int64_t{date.tm_year} * 366 + date.tm_yday;
}

// Wraps instead of overflowing.
int changed(int value, int amount, UserModel::Change change) {
    return change == UserModel::SET ? amount : toInt(static_cast<double>(value) + amount);
}

}   // namespace

void UserModel::updateName(const std::string& name, double id, const std::string& picture) {
    userVo_->userName = name;
    userVo_->userId = id;
    if (!picture.empty()) {
        userVo_->userPic = picture;
        if (const auto up = picture.find("../"); up != picture.npos) userVo_->userPic.erase(up, 3);
    }
    everywhere->raise(UserMEvent::UPDATE_USER_NAME_PIC, *userVo_);
}

void UserModel::updateExp(double exp, int level, const Value& levelUp) {
    const int before = userVo_->userLv;
    userPrevData_ = {before, userVo_->physicalValue, before + 5};

    userVo_->userExp = exp;
    if (level != -1) userVo_->userLv = level;
    if (levelUp.has()) {
        updatePhysicalMax();
        everywhere->raise(UserMEvent::USER_LV_UP, *userVo_);
        const int reached = userVo_->userLv;
        if (reached >= 15 && reached % 5 == 0) everywhere->raise(FeedEvent::FEED_SEND, "8");
        if (levelUp["nextTaskInfo"].has()) everywhere->raise(TaskServiceEvent::NEXT_TASKS, levelUp);
    }
    everywhere->raise(UserMEvent::UPDATE_USER_EXP, *userVo_);
}

void UserModel::updateMenoy(double amount, Change change) {
    if (amount == 0) return;

    userVo_->userMenoy = std::max(0.0, change == SET ? amount : userVo_->userMenoy + amount);
    everywhere->raise(UserMEvent::UPDATE_USER_MENOY, *userVo_);
}

void UserModel::updateZMenoy(int amount, Change change) {
    userVo_->userZMenoy = std::max(0, changed(userVo_->userZMenoy, amount, change));
    everywhere->raise(UserMEvent::UPDATE_USER_ZMENOY, *userVo_);
}

void UserModel::updateScore(int amount, Change change) {
    userVo_->userScore = changed(userVo_->userScore, amount, change);
    everywhere->raise(UserMEvent::UPDATE_USER_SCORE, *userVo_);
}

void UserModel::takePayment(const Value& reply) {
    if (const int ingots = reply["payOmoney"].asInt(); ingots > 0) {
        updateZMenoy(-ingots);
        if (!StaticInfoManager::getInstance()->isConusemrTs)   // he did not want to be asked
            everywhere->raise(StageMessageEvent::SEND_MESSAGE, _lang("item_conusmer_paid", {{"num", ingots}}));
    }
    if (const int coupons = reply["payCprice"].asInt(); coupons > 0) updateScore(-coupons);
    for (const Value& paid : reply["payItems"].list()) {   // nobody has asked him
        const std::string id = paid["itemId"].asText();
        if (BackpackModel* bag = BackpackModel::instance()) bag->updateItemCountById(id, -paid["itemCount"].asInt());
        everywhere->raise(StageMessageEvent::SEND_MESSAGE,
                          _lang("item_conusmer_used", {{"itemname", StaticInfoManager::getInstance()->itemName(id)},
                                                       {"count", paid["itemCount"]}}));
    }
}

int UserModel::priceOf(int ingots) const { return userVo_->isGlint > 0 ? toInt(std::floor(ingots * 4.0 / 5)) : ingots; }

void UserModel::updateUserFame(int amount, Change change) {
    if (amount == 0) return;
    userVo_->userFame = changed(userVo_->userFame, amount, change);
    everywhere->raise(UserMEvent::UPDATE_User_Fame);
}

void UserModel::updateBonusStar(int amount, Change change) {
    userVo_->userBonusStar = changed(userVo_->userBonusStar, amount, change);
    everywhere->raise(UserMEvent::UPDATE_USER_BONUSSTAR, *userVo_);
}

void UserModel::updatePower(int amount, Change change) {
    if (amount == 0) return;
    userVo_->userPower = changed(userVo_->userPower, amount, change);
    everywhere->raise(UserMEvent::UPDATE_USER_POWER, *userVo_);
}

void UserModel::updateFactionContribution(int amount, Change change) {
    if (amount == 0) return;
    userVo_->factionContribution = (change == SET ? 0 : userVo_->factionContribution) + static_cast<unsigned>(amount);
    everywhere->raise(UserMEvent::UPDATE_USER_FACTION_CONTRIBUTION, *userVo_);
}

void UserModel::updateVip(int grade) {
    userVo_->vip = grade;
    updatePhysicalMax();
    everywhere->raise(UserMEvent::UPDATE_USER_VIP, *userVo_);
}

void UserModel::updateBuyOZmoney(double amount) {
    userVo_->buyOZmoney = amount;
    everywhere->raise(UserMEvent::UPDATE_USER_buyOZmoney, *userVo_);
}

void UserModel::updateDailyChargeOmoney(double amount, Change change) {
    userVo_->dailyChargeOmoney = amount + (change == SET ? 0 : userVo_->dailyChargeOmoney);
    everywhere->raise(UserMEvent::UPDATE_DAILY_CHARGE_OMONEY);
}

void UserModel::setStarSoul(const Value& counts) {
    const auto count = [&](std::size_t i) { return i < counts.list().size() ? counts.list()[i].asInt() : 0; };
    userVo_->userStarSoul1 = count(0);
    userVo_->userStarSoul2 = count(1);
    userVo_->userStarSoul3 = count(2);
}

void UserModel::updateStarSoul(int blue, int purple, int gold, Change change) {
    userVo_->userStarSoul1 = changed(userVo_->userStarSoul1, blue, change);
    userVo_->userStarSoul2 = changed(userVo_->userStarSoul2, purple, change);
    userVo_->userStarSoul3 = changed(userVo_->userStarSoul3, gold, change);
    everywhere->raise(UserMEvent::UPDATE_USER_STARSOUL, *userVo_);
}

void UserModel::updateOnlineBoxTep(int stage) {
    userVo_->onlineBoxTep = stage;
    everywhere->raise(UserMEvent::UPDATE_ONLINEBOX_TEP);
}

void UserModel::updateInfFightWaveId(int waveId, Change change) {
    userVo_->infFightWaveId = changed(userVo_->infFightWaveId, waveId, change);
}

void UserModel::setBadge(int isGlint, int level) {
    userVo_->isGlint = isGlint;
    userVo_->glintLevel = level;
}

void UserModel::setBagCells(int count) {
    userVo_->bagGridCount = count;
    userVo_->bagExtendCount = count - CELLS_OF_EVERYBODY;
}

// Stamina

void UserModel::setNextStamina(double seconds) {
    userVo_->physicalLeftTime = toInt(seconds * 1000);
    userVo_->physicalPointTime = program()->loop->times->server() * 1000;
}

// Stamina comes back by itself; while there is enough, one refill gets ready and waits for room. The server counts the
// same way.
void UserModel::refillStamina(int value) {
    UserVo& user = *userVo_;
    const double now = program()->loop->times->server() * 1000;
    while (user.physicalLeftTime != 0 && value < user.physicalMax &&
           now - user.physicalPointTime >= user.physicalLeftTime) {
        value = std::min<int>(value + StaminaRules::REFILL, user.physicalMax);
        user.physicalPointTime += user.physicalLeftTime;
        user.physicalLeftTime = REFILL_TIME;
    }
    if (value >= user.physicalMax)
        user.physicalPointTime = std::max(user.physicalPointTime, now - user.physicalLeftTime);
    if (value != user.physicalValue) updatePhysical(value, SET);
}

void UserModel::updatePhysical(int amount, Change change) {
    const int value = changed(userVo_->physicalValue, amount, change);
    userVo_->physicalValue = change == SET ? value : std::min<int>(value, userVo_->physicalMax);
    everywhere->raise(UserMEvent::UPDATE_USER_PHYSICAL, *userVo_);
}

void UserModel::updateBuyPhisicalCount(int amount, Change change) {
    userVo_->buyPhisicalCount = changed(userVo_->buyPhisicalCount, amount, change);
    everywhere->raise(UserMEvent::BUY_PHYSICAL_COUNT, *userVo_);
    everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, 3, 1);
}

void UserModel::updatePhysicalMax() {
    const int grade = std::max(userVo_->vip, StaminaRules::vipGradeFor(userVo_->userLv));
    userVo_->physicalMax = VipHelp::getCurVipGradeValue(VipHelp::PHYSICAL_MAX, grade) + StaminaRules::USUAL_MOST;
}

void UserModel::addPhysFun(const std::string& itemId) {
    everywhere->raise(ItemConsumeEvent::ITEMCONSUME_EVENT,
                      *paidAction(itemId, ItemConsumeType::Physical, {{"userId", userVo_->userId}},
                                  bind(&UserModel::sendAddPhysical)));
}

void UserModel::sendAddPhysical(const Value& params) {
    remote->load(RemoteList::USER_ADDPHYSICAL, params, bindToTheEnd(&UserModel::addPhysicalResult));
}

void UserModel::addPhysicalResult(const Value& reply) {
    const auto say = [this](const char* text) { everywhere->raise(StageMessageEvent::SEND_MESSAGE, _lang(text)); };

    if (const Value* const code = refusal(reply)) {
        constexpr std::pair<int, const char*> TEXTS[] = {{Refusal::STAMINA_FULL, "MAIN_LAN_20"},
                                                         {Refusal::TOO_FEW_ITEMS, "MAIN_LAN_21"},
                                                         {Refusal::DAY_LIMIT, "MAIN_LAN_22"}};
        for (const auto& [known, text] : TEXTS)
            if (*code == known) say(text);
    } else {
        updateBuyPhisicalCount(reply["buyPhysicalCount"].asInt(), SET);
        takePayment(reply);
        const MaterialStaticInfo* const item =
            StaticInfoManager::getInstance()->materialStaticInfoDic[ADD_PHYSICAL_ITEMID];
        const int before = userVo_->physicalValue;
        if (item) updatePhysical(toInt(readNumber(item->item_effect_value)));
        everywhere->raise(StageMessageEvent::SEND_MESSAGE,
                          _lang("MAIN_LAN_19", {{"num", userVo_->physicalValue - before}}));
    }
    everywhere->raise(UserMEvent::ADD_PHYSICAL_DATABACK, reply);
}

// The server's clock

void UserModel::startClock() {
    listen(everywhere, InitEvent::NEW_DAY, &UserModel::onNewDay);
    listen(everywhere, NetMEvent::SYS_NET_REMOTE, &UserModel::readClock);   // a deed of the new day finds it begun
    listen(everywhere, NetMEvent::SYS_NET_REMOTE_ANSWERED, &UserModel::onAnswer);
    listen(everywhere, NetMEvent::SYS_NET_REMOTE_OVER, &UserModel::onBooked);
    program()->loop->timers->every(1, bind(&UserModel::getNowData));
}

void UserModel::setSysDataCompareToLocalTime(double milliseconds) {
    program()->loop->times->setServer(milliseconds / 1000);
    readClock();
}

// An answer may come late: it was lost, and the player has asked once more, perhaps the next day. The server says when it
// did what was asked, and what stamina was left then.
void UserModel::onAnswer(const ActionVo& call) {
    const Value& done = call.reply["nowTime"];
    if (!done.has()) return;

    program()->loop->times->setServerSince(call.sent, done.asNumber() / 1000);
    readClock();   // it may have been the first to see the new day
}

void UserModel::onBooked(const Awaited& call) {
    const auto* const answered = std::get_if<Ref<ActionVo>>(&call);
    if (!answered || !(*answered)->reply["staminaLeft"].has()) return;

    const Value& reply = (*answered)->reply;
    if (dayOf(reply["nowTime"].asNumber()) < day_ && (*answered)->sent < dayBegan_)
        beginDay();   // it has just been counted for today
    userVo_->physicalPointTime = reply["staminaSince"].asNumber();
    userVo_->physicalLeftTime = REFILL_TIME;
    refillStamina(reply["staminaLeft"].asInt());
}

void UserModel::getNowData() {
    if (userVo_->userLoginTime == 1) return;

    readClock();
    countPlayTime();
}

// The device may have slept past midnight, and the server may set the clock past it.
void UserModel::readClock() {
    const Times& times = *program()->loop->times;
    userVo_->userLoginTime = std::floor(times.server() * 1000);

    constexpr double MINUTE = 60'000;   // set back by less than that, the clock begins no second day
    const std::int64_t day = dayOf(userVo_->userLoginTime);
    const std::int64_t before = std::min(day_, dayOf(userVo_->userLoginTime + MINUTE));
    day_ = std::max(before, day);
    if (before != 0 && day > before) {
        warnedAt_ = 0;
        userVo_->todayTotalLoginTime = std::min(userVo_->todayTotalLoginTime, 0.0);
        dayBegan_ = times.steady();
        beginDay();
    }
    const int hour = times.date(userVo_->userLoginTime / 1000).tm_hour;
    if (const int last = std::exchange(hour_, hour); last != hour && last != -1)
        everywhere->raise(InitEvent::INIT_UPDATASERVER_TIMER_HOURS, hour);
}

void UserModel::beginDay() {
    program()->loop->timers->after(10, bind(&UserModel::tellNewDay));   // the server has to be through with it first
    everywhere->raise(InitEvent::NEW_DAY);
}

void UserModel::tellNewDay() { everywhere->raise(InitEvent::INIT_UPDATASERVER_TIMER); }

void UserModel::onNewDay() {
    userVo_->buyPhisicalCount = 0;
    everywhere->raise(UserMEvent::BUY_PHYSICAL_COUNT, *userVo_);
}

void UserModel::countPlayTime() {
    double& played = userVo_->todayTotalLoginTime;
    if (played < 0) return;
    if (++played <= 3 * HOUR) return;

    const bool tooLong = played > 5 * HOUR;
    if (warnedAt_ + (tooLong ? HOUR / 4 : HOUR / 2) >= played) return;
    warnedAt_ = played;
    everywhere->raise(tooLong ? UserMEvent::USER_CHENTMI_5HOURS : UserMEvent::USER_CHENTMI_3HOURS);
}

// Battles

void UserModel::crossHuntingPoint(int mapId) { everywhere->raise(HuntingGroundEvent::HUNTING_CROSS_POINT, mapId); }
void UserModel::crossJingYingPoint(int mapId) { everywhere->raise(TopFightDataEvent::TOPFIGHT_BATTLE_DATA, mapId); }
void UserModel::crossShengWang(const Value& reply) {
    everywhere->raise(HuntingGroundEvent::END_BATTLE_SHENGWANG, reply);
}
void UserModel::crossHeroBattle(const Value& reply) { everywhere->raise(HuntingGroundEvent::END_BATTLE_HERO, reply); }

}   // namespace zenka
