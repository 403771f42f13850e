#include "game/escort/takebiblemodel.h"

#include "game/common/activityevent.h"
#include "game/common/itemconsumetype.h"
#include "game/common/timemanager.h"
#include "game/player/usermodel.h"
#include "game/resources/htmltext.h"
#include "game/resources/languagemanager.h"
#include "game/spending/itemconusmermodel.h"
#include "runtime/device/program.h"

namespace zenka {

namespace {

enum Activity { ARRIVED = 33, ROBBED = 34, WORSHIPPED = 35 };

constexpr double ROBBERS_SHARE = 0.2, LESS_FOR_EACH_LEVEL = 0.02;

}   // namespace

std::string BibleFriendVO::label() const {
    return HtmlText::plain(userName) + HtmlText::yellow(" Lv" + std::to_string(level));
}
std::string BibleFriendVO::timesDes() const {
    return remainProtectTimes > 0 ? _lang("bible_ready_remain_protect_times", {{"num", remainProtectTimes}})
                                  : _lang("bible_ready_no_protect_times_1");
}

TakeBibleModel::TakeBibleModel() {
    timeMgr->addSecFun(bind(&TakeBibleModel::tick));
    for (const int type : {ItemConsumeType::refreshEscort, ItemConsumeType::callEscort})
        paidReplies->answer(type, bind(&TakeBibleModel::refresh_angel_data_back));
    for (const int type : {ItemConsumeType::julongWorship, ItemConsumeType::julongWorship_1})
        paidReplies->answer(type, bind(&TakeBibleModel::worship_dragon_god_data_back));
    paidReplies->answer(ItemConsumeType::finishTakeBible, bind(&TakeBibleModel::accelerate_take_bible_back));
    paidReplies->answer(ItemConsumeType::callJuLong, bind(&TakeBibleModel::super_call_data_back));
}

double TakeBibleModel::now() { return program()->loop->times->server(); }
int TakeBibleModel::secondsTo(double moment) { return toInt(std::max(0.0, std::ceil(moment - now()))); }

const EscortGrade* TakeBibleModel::getEscortInfoById(int protection) const {
    if (!info_ || info_->players.empty()) return nullptr;
    const auto grade = std::ranges::find(info_->players, protection, &EscortGrade::protection);
    return grade == info_->players.end() ? &info_->players.back() : &*grade;
}

const EscortTeam* TakeBibleModel::ownTeam() const {
    const auto own = std::ranges::find(road_, true, &EscortTeam::isMainPlayer);
    return own == road_.end() ? nullptr : &*own;
}

void TakeBibleModel::tick() {
    if (ownArrives_ == 0 || now() < ownArrives_) return;
    ownArrives_ = 0;
    setHasAward(true);
}

void TakeBibleModel::setHasAward(bool has) {
    hasAward_ = has;
    everywhere->raise(TakeBibleEvent::TAKE_BIBLE_FINISHED);
}

// What several replies have

void TakeBibleModel::readCall(const Value& reply) {
    callEnds_ = now() + reply["leftCallTime"].asInt();
    superCallUserName = reply["callPlayerName"].asText();
    superCallUserId = reply["callPlayerId"].has() ? reply["callPlayerId"].asNumber() : 0;
}

void TakeBibleModel::readRest(const Value& reply) { robAt_ = now() + reply["leftRobCdTime"].asInt(); }

void TakeBibleModel::readGrade(const Value& reply) {
    if (!info_) return;
    info_->canProtection = reply["stayDartId"].asInt() - 1;
    const EscortGrade* const grade = getEscortInfoById(info_->canProtection);
    info_->refreshPrice = grade ? grade->consumeNum : 0;
}

// The more the player is above its owner, the less a robbery brings him.
void TakeBibleModel::readRoad(const Value& reply) {
    const UserVo& own = *userModel->userVo();
    const double told = std::trunc(reply["curTime"].asNumber() / 1000);
    road_.clear();
    ownArrives_ = 0;
    for (const Value& row : reply["playerDartData"].list()) {
        EscortTeam team;
        team.protection = row["dartId"].asInt() - 1;
        const EscortGrade* const grade = getEscortInfoById(team.protection);
        team.distance = grade ? grade->takeTime * 60 : 0;
        team.playerId = row["userId"].asNumber();
        team.arrivalTime = row["endDartTime"].asNumber();
        team.startTime = team.arrivalTime - team.distance;
        team.mainTime = std::max(told, team.startTime);
        team.isMainPlayer = team.playerId == own.userId;

        team.showName = row["userName"].asText();
        team.level = row["userLevel"].asInt();
        team.factionName = row["gangPs"].asText().empty() ? "无" : row["gangPs"].asText();
        team.protectId = row["friendId"].has() ? row["friendId"].asNumber() : 0;
        team.protectNickname = row["friendName"].asText();
        team.beRobTimes = row["robedNum"].asInt();
        const double above = std::max(0, own.userLv - team.level);
        const double share = team.isMainPlayer ? 0 : std::max(0.0, ROBBERS_SHARE - LESS_FOR_EACH_LEVEL * above);
        const int gold = row["goldProfit"].asInt(), fame = row["prestigeProfit"].asInt();
        team.robCoin = toInt(gold * share), team.robFame = toInt(fame * share);
        team.awardCoin = gold - team.robCoin, team.awardFame = fame - team.robFame;
        if (team.isMainPlayer) ownArrives_ = now() + team.arrivalTime - team.mainTime;
        road_.push_back(team);
    }
}

int TakeBibleModel::earn(const Value& reply) {
    updateAsset(reply["getGold"].asInt());
    const int fame = reply["getPrestige"].asInt();
    updateFame(fame);
    return fame;
}

// The road

void TakeBibleModel::get_take_bible_road_info() {
    netCall(RemoteList::OPEN_TAKE_BIBLE_PANEL, bind(&TakeBibleModel::onRoad));
}

void TakeBibleModel::onRoad(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;

    if (reply["leftRTS"].has()) canRobTimes = reply["leftRTS"].asInt();
    if (reply["leftGTS"].has()) helpFriendTimes = reply["leftGTS"].asInt();
    if (reply["dartDataList"].has()) {
        info_ = Info{};
        for (const Value& row : reply["dartDataList"].list())
            info_->players.push_back({.protection = row["dartId"].asInt() - 1,
                                      .takeTime = row["time"].asInt(),
                                      .consumeNum = row["consumeNum"].asInt(),
                                      .awardCoin = row["goldProfit"].asInt(),
                                      .awardFame = row["prestigeProfit"].asInt(),
                                      .name = row["dartName"].asText()});
    }
    readGrade(reply);
    isFinishNotEnd_ = reply["isFinishNotEnd"] == true || reply["isFinishNotEnd"] == 1;
    worshipTimes = reply["leftOTS"].asInt();
    protectTimes = reply["leftCTS"].asInt();
    readRoad(reply);
    readRest(reply);
    readCall(reply);
    everywhere->raise(TakeBibleEvent::OPEN_TAKE_BIBLE_ROAD);
}

void TakeBibleModel::refresh_take_bible_on_road_data() {
    netCall(RemoteList::REFRESH_TAKE_BIBLE_PLAYERS, bind(&TakeBibleModel::onRoadRefreshed));
}

void TakeBibleModel::onRoadRefreshed(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    readRoad(reply);
    readCall(reply);
    everywhere->raise(TakeBibleEvent::ROAD_REFRESHED);
}

// Which dragon

void TakeBibleModel::refresh_angel(bool call, int count) {
    useIngot(call ? CALL_ESCORT_ITEM_ID : REFRESH_ESCORT_ITEM_ID,
             call ? ItemConsumeType::callEscort : ItemConsumeType::refreshEscort, {{"isCall", call}},
             bind(&TakeBibleModel::sendRefresh), count);
}
void TakeBibleModel::sendRefresh(const Value& params) {
    netCall(RemoteList::REFRESH_OR_CALL_ESCORT, bindToTheEnd(&TakeBibleModel::refresh_angel_data_back), params);
}

void TakeBibleModel::refresh_angel_data_back(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    takePayment(reply);
    updateAsset(reply["getGold"].asInt());
    readGrade(reply);
    readCall(reply);
    everywhere->raise(TakeBibleEvent::REFRESH_ANGEL_DATA_BACK);
}

// Sets off

void TakeBibleModel::start_take_bible() {
    netCall(RemoteList::SELF_START_TAKE_BIBLE, bind(&TakeBibleModel::onStarted));
}

void TakeBibleModel::onStarted(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    readGrade(reply);
    protectTimes = reply["leftCTS"].asInt();
    readCall(reply);
    readRoad(reply);
    everywhere->raise(TakeBibleEvent::START_ESCORT);
}

void TakeBibleModel::get_all_friends_info() { netCall(RemoteList::GET_FRIENDS_INFO, bind(&TakeBibleModel::onFriends)); }

void TakeBibleModel::onFriends(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    friends_.clear();
    for (const Value& row : reply["friendData"].list()) {
        const auto guard = make<BibleFriendVO>();
        guard->userId = row["friendId"].asNumber();
        guard->userName = row["friendName"].asText();
        guard->level = row["friendLevel"].asInt();
        guard->remainProtectTimes = row["leftGuardTimes"].asInt();
        friends_.push_back(guard);
    }
    std::ranges::stable_sort(friends_, std::ranges::greater(), [](const auto& guard) { return guard->level; });
    readCall(reply);
    everywhere->raise(TakeBibleEvent::ALL_FRIENDS_INFO_CALL_BACK);
}

void TakeBibleModel::start_friend_take_bible(const BibleFriendVO& guard) {
    netCall(RemoteList::FRIENDS_HELP_TAKE_BIBLE, bind(&TakeBibleModel::onGuarded), {{"friendId", guard.userId}});
}

// A refusal may say how the friends stand now.
void TakeBibleModel::onGuarded(const Value& reply) {
    everywhere->raise(TakeBibleEvent::START_FRIEND_TAKE_BIBLE_BACK, reply);
    if (refusal(reply) && reply["friendData"].has()) {
        onFriends(reply["friendData"]);
        return everywhere->raise(TakeBibleEvent::REQUEST_SERVICE_DATA_ERROR, *refusal(reply));
    }
    onStarted(reply);
}

// Arrives

void TakeBibleModel::request_take_bible_award() {
    setHasAward(isFinishNotEnd_);
    if (std::exchange(isFinishNotEnd_, false)) accelerate_take_bible_request();
}

void TakeBibleModel::accelerate_take_bible() {
    useIngot(INGOT_FINISH_TAKE_BIBLE_ITEM_ID, ItemConsumeType::finishTakeBible, {{"isSpeed", true}},
             bind(&TakeBibleModel::sendSpeedUp));
}
void TakeBibleModel::sendSpeedUp(const Value& params) {
    netCall(RemoteList::FINISH_TAKE_BIBLE, bindToTheEnd(&TakeBibleModel::accelerate_take_bible_back), params);
}
void TakeBibleModel::accelerate_take_bible_request(bool speed) { sendSpeedUp({{"isSpeed", speed}}); }

void TakeBibleModel::accelerate_take_bible_back(const Value& reply) {
    setHasAward(false);
    if (!judgeNetCallSuccess(reply)) return;

    takePayment(reply);
    takeBibleAwardData = {.awardCoin = reply["getGold"].asInt(), .awardFame = earn(reply)};
    for (const Value& robbery : reply["robInfoList"].list())
        takeBibleAwardData.robInfoList.push_back(
            {robbery["robName"].asText(), robbery["loseGold"].asInt(), robbery["loseFame"].asInt()});
    if (const EscortGrade* const grade = getEscortInfoById(reply["userDartId"].asInt() - 1))
        takeBibleAwardData.escortName = grade->name;
    readCall(reply);
    readRoad(reply);
    everywhere->raise(TakeBibleEvent::TAKE_BIBLE_AWARD_BACK);
    everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, ARRIVED, 1);
}

// Robberies. The server has fought it already; what it brings is there before the fight is seen.

void TakeBibleModel::rob_somebody_on_road(const EscortTeam& team) {
    netCall(RemoteList::ROB_PLAYER, bindToTheEnd(&TakeBibleModel::onRobbed),
            {{"robedId", team.playerId}, {"friendId", team.protectId}});
}

void TakeBibleModel::onRobbed(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;

    const Value fight = reply["pvpData"];
    if (fight.has()) fight.set("isTakeBible", 1);
    canRobTimes = reply["leftRTS"].asInt();
    const EscortGrade* const grade = getEscortInfoById(reply["robedDartId"].asInt() - 1);
    robAwardData = {.awardCoin = reply["getGold"].asInt(),
                    .awardFame = earn(reply),
                    .robedName = reply["robedName"].asText(),
                    .escortName = grade ? grade->name : "",
                    .isWin = fight["win"] == 1};
    readRest(reply);
    readRoad(reply);
    readCall(reply);
    everywhere->raise(TakeBibleEvent::ROB_SOMEBODY_SUCCESS, fight);
    everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, ROBBED, 1);
}

// The dragon god

void TakeBibleModel::get_dragon_god_info() { netCall(RemoteList::OPEN_WORSHIP_PANEL, bind(&TakeBibleModel::onDragon)); }

void TakeBibleModel::readDragon(const Value& reply) {
    dragonData = {.level = reply["dragonLv"].asInt(),
                  .currentExp = reply["dragonExp"].asInt(),
                  .maxExp = reply["lvMaxExp"].asInt(),
                  .addition = reply["increase"].asInt()};
}

void TakeBibleModel::onDragon(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    readDragon(reply);
    readCall(reply);
    everywhere->raise(TakeBibleEvent::DRAGON_DATA_CALLBACK);
}

void TakeBibleModel::worship_dragon_god(int type) {
    const Value params{{"type", type}};
    if (type == WORSHIP_TYPE_LONGZHU) return sendWorship(params);
    const bool dearest = type == WORSHIP_TYPE_LONGHUN;
    useIngot(dearest ? WORSHIP_LEVEL_2_ITEM_ID : WORSHIP_LEVEL_1_ITEM_ID,
             dearest ? ItemConsumeType::julongWorship_1 : ItemConsumeType::julongWorship, params,
             bind(&TakeBibleModel::sendWorship));
}
void TakeBibleModel::sendWorship(const Value& params) {
    netCall(RemoteList::JULONG_WORSHIP, bindToTheEnd(&TakeBibleModel::worship_dragon_god_data_back), params);
}

void TakeBibleModel::worship_dragon_god_data_back(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    takePayment(reply);
    updateAsset(-reply["conSumeGold"].asInt());
    const int fame = earn(reply);
    --worshipTimes;
    readDragon(reply);
    everywhere->raise(TakeBibleEvent::WORSHIP_DRAGON_GOD_DATA_BACK, fame);
    everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, WORSHIPPED, 1);
}

void TakeBibleModel::super_call_request() {
    useIngot(CALL_JULONG_ITEM_ID, ItemConsumeType::callJuLong, Value::Map(), bind(&TakeBibleModel::sendSuperCall));
}
void TakeBibleModel::sendSuperCall(const Value& params) {
    netCall(RemoteList::CALL_JULONG, bindToTheEnd(&TakeBibleModel::super_call_data_back), params);
}

void TakeBibleModel::super_call_data_back(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    takePayment(reply);
    readCall(reply);
    const int fame = earn(reply);
    everywhere->raise(TakeBibleEvent::SUPER_CALL_DATA_BACK, reply["getGold"].asInt(), fame);
}

}   // namespace zenka
