#include "game/campaign/inffightmodel.h"

#include "game/common/activityevent.h"
#include "game/common/initevent.h"
#include "game/common/itemconsumetype.h"
#include "game/player/usermodel.h"
#include "game/spending/itemconusmermodel.h"

namespace zenka {

namespace {
constexpr int CLEARED_OUT = 29, ATTEMPT_BOUGHT = 30;   // for the day's activity
}   // namespace

InfFightModel::InfFightModel() {
    listen(everywhere, InitEvent::INIT_UPDATASERVER_TIMER, &InfFightModel::initData);
    paidReplies->answer(ItemConsumeType::addEndlessCount, bind(&InfFightModel::addEndlessCountComplete));
}

void InfFightModel::initData() { netCall(RemoteList::GET_INF_FIGHT_INFO, bind(&InfFightModel::onData)); }

void InfFightModel::onData(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    myData_ = make<InfFightMyData>();
    myData_->leftCount = reply["leftCount"].asNumber();
    myData_->killNum = reply["total"].asNumber();
    myData_->isBattling = reply["isBattling"] == 1;
    myData_->nextBuyOmoney = reply["nextBuyOmoney"].asNumber();
    myData_->nextBuyCount = reply["nextBuyCount"].asNumber();
    myData_->nextBuyTotal = reply["nextBuyTotal"].asNumber();
    myData_->dayReward = reply["dayReward"];
    myData_->hisReward = reply["hisReward"];
    myData_->curWaveId = reply["currWave"].asNumber();
    myData_->maxWaveId = reply["maxWave"].asNumber();
    rankDayData_ = reply["dailyRanks"];
    rankWeekData_ = reply["historyRank"];
    everywhere->raise(InfFightEvent::GET_DATA_SUCESS);
}

void InfFightModel::clearOut() { netCall(RemoteList::CLEAR_OUT_INF_FIGHT, bindToTheEnd(&InfFightModel::onClearedOut)); }

void InfFightModel::onClearedOut(const Value& reply) {
    if (!judgeNetCallSuccess(reply) || !myData_) return;
    myData_->curWaveId = reply["currWave"].asNumber();
    myData_->maxWaveId = reply["maxWave"].asNumber();
    myData_->isBattling = reply["isBattling"] == 1;
    myData_->leftCount = reply["leftCount"].asNumber();
    everywhere->raise(InfFightEvent::CLEAR_OUT_SUCCESS);
    everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, CLEARED_OUT, 1);
}

void InfFightModel::addCounts() {
    useIngot(REFRESH_ITEM_ID, ItemConsumeType::addEndlessCount, Value::Map(), bind(&InfFightModel::sendAddCounts));
}

void InfFightModel::sendAddCounts(const Value& params) {
    netCall(RemoteList::ENDLESSBATTLEFIELD_CHANAGECOUNT, bindToTheEnd(&InfFightModel::addEndlessCountComplete), params);
}

// A count of 0 says nothing.
void InfFightModel::addEndlessCountComplete(const Value& reply) {
    if (!judgeNetCallSuccess(reply) || !myData_) return;
    takePayment(reply);
    const auto take = [&](const char* name, double& field) {
        if (const double value = reply[name].has() ? reply[name].asNumber() : 0; value != 0) field = value;
    };
    take("leftCount", myData_->leftCount);
    take("nextBuyCount", myData_->nextBuyCount);
    take("nextBuyOmoney", myData_->nextBuyOmoney);
    take("nextBuyTotal", myData_->nextBuyTotal);
    everywhere->raise(InfFightEvent::ADD_ENDLESS_SUCCESS);
    everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, ATTEMPT_BOUGHT, 1);
}

void InfFightModel::refreshRankDay() {
    netCall(RemoteList::REFRESH_INF_FIGHT_RANK_DAY, bind(&InfFightModel::onRankDay));
}
void InfFightModel::refreshRankWeek() {
    netCall(RemoteList::REFRESH_INF_FIGHT_RANK_WEEK, bind(&InfFightModel::onRankWeek));
}

void InfFightModel::onRankDay(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    rankDayData_ = reply["ranks"];
    everywhere->raise(InfFightEvent::REFRESH_RANK_DAY_SUCCESS);
}

void InfFightModel::onRankWeek(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    rankWeekData_ = reply["ranks"];
    everywhere->raise(InfFightEvent::REFRESH_RANK_WEEK_SUCCESS);
}

}   // namespace zenka
