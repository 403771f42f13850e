#include "game/events/losttreasuremodel.h"

#include "game/common/activityevent.h"
#include "game/common/feedevent.h"
#include "game/common/initevent.h"
#include "game/common/itemconsumeevent.h"
#include "game/common/itemconsumetype.h"
#include "game/common/usermevent.h"
#include "game/events/losttreasureevent.h"
#include "game/player/backpackmodel.h"
#include "game/player/openmanager.h"
#include "game/player/usermodel.h"
#include "game/spending/itemconusmermodel.h"
#include "game/tables/staticinfomanager.h"

namespace zenka {

namespace {

constexpr int TREASURE_ACTIVITY = 4, BATCH = 10;
constexpr int TIMES_A_DAY = 1;   // a VIP benefit
constexpr const char* TREASURE_FEED = "30";

}   // namespace

LostTreasureModel::LostTreasureModel() {
    listen(everywhere, InitEvent::NEW_DAY, &LostTreasureModel::resetTimes);
    listen(everywhere, UserMEvent::UPDATE_USER_VIP, &LostTreasureModel::onVip);
    listen(everywhere, UserMEvent::UPDATE_USER_EXP, &LostTreasureModel::onLevel);
    paidReplies->answer(ItemConsumeType::luckyExchange, bind(&LostTreasureModel::exchangeComplete));
    paidReplies->answer(ItemConsumeType::batchExchange, bind(&LostTreasureModel::batchExchangeComplete));
}

void LostTreasureModel::setBaseInfo(const Value& info) {
    exchangeTimes = info["leftTimes"].asInt();
    freeExchangeTimes = info["leftFreeTimes"].asInt();
    exchangeNeedProps = info["exchangeNeedProps"].asInt();
    exchangeGainMoney = info["exchangeGainMoney"].asInt();
    batchNeedProps = info["batchNeedProps"].asInt();
    batchGainMoney = info["batchGainMoney"].asInt();
    timesOfGrade_ = VipHelp::getCurVipGradeValue(TIMES_A_DAY, userModel->userVo()->vip);
    levelOfGain_ = userModel->userVo()->userLv;
}

// Who has become a better customer today digs more today.
void LostTreasureModel::onVip() {
    const int times = VipHelp::getCurVipGradeValue(TIMES_A_DAY, userModel->userVo()->vip);
    if (timesOfGrade_ == 0 || times <= timesOfGrade_) return;   // a login tells the times itself
    exchangeTimes += times - std::exchange(timesOfGrade_, times);
    priceBatch();
    everywhere->raise(LostTreasureEvent::REFRESH_EXCHANGE_COUNTS);
}

// A dig brings more with each level.
void LostTreasureModel::onLevel() {
    const int level = userModel->userVo()->userLv;
    if (levelOfGain_ == 0 || level <= levelOfGain_) return;
    exchangeGainMoney += (level - std::exchange(levelOfGain_, level)) *
                         StaticInfoManager::getInstance()->getContantValueByType("EXCHANGE_MONEY_PER_LEVEL");
    priceBatch();
    everywhere->raise(LostTreasureEvent::REFRESH_EXCHANGE_COUNTS);
}

// The first ones of a day are free. What one of them costs and brings stays as it was.
void LostTreasureModel::resetTimes() {
    freeExchangeTimes = StaticInfoManager::getInstance()->getContantValueByType("EXCHANGE_DAY_FREE_TIMES");
    exchangeTimes = timesOfGrade_ = VipHelp::getCurVipGradeValue(TIMES_A_DAY, userModel->userVo()->vip);
    priceBatch();
    everywhere->raise(LostTreasureEvent::REFRESH_EXCHANGE_COUNTS);
}

void LostTreasureModel::priceBatch() {
    batchNeedProps = std::clamp(exchangeTimes - freeExchangeTimes, 0, BATCH) * exchangeNeedProps;
    batchGainMoney = std::min(BATCH, exchangeTimes) * exchangeGainMoney;
}

void LostTreasureModel::exchange() {
    if (freeExchangeTimes > 0) return send(Value::Map());
    useIngot(EXCHANGE_ITEM, ItemConsumeType::luckyExchange, {{"userId", userModel->userVo()->userId}},
             bind(&LostTreasureModel::send), exchangeNeedProps);
}
void LostTreasureModel::send(const Value& params) {
    netCall(RemoteList::TREESURE_EXCHANGE, bindToTheEnd(&LostTreasureModel::exchangeComplete), params);
}

// The last ones of a day may be fewer than ten.
void LostTreasureModel::batchExchange() {
    const auto request =
        paidAction(EXCHANGE_ITEM, ItemConsumeType::batchExchange, {{"userId", userModel->userVo()->userId}},
                   bind(&LostTreasureModel::sendBatch), batchNeedProps);
    request->times = std::min(BATCH, exchangeTimes);
    everywhere->raise(ItemConsumeEvent::ITEMCONSUME_EVENT, *request);
}
void LostTreasureModel::sendBatch(const Value& params) {
    netCall(RemoteList::TREESURE_BATCH_EXCHANGE, bindToTheEnd(&LostTreasureModel::batchExchangeComplete), params);
}

void LostTreasureModel::exchangeComplete(const Value& reply) {
    if (book(reply, 1) && userModel->userVo()->vip > 0) everywhere->raise(FeedEvent::FEED_SEND, TREASURE_FEED);
}
void LostTreasureModel::batchExchangeComplete(const Value& reply) { book(reply, BATCH); }

bool LostTreasureModel::book(const Value& reply, int times) {
    if (const Value* const code = refusal(reply)) {
        everywhere->raise(LostTreasureEvent::ERROR_SERVER, *code);
        return false;
    }
    setBaseInfo(reply);
    userModel->updateMenoy(reply["money"].asInt());
    takePayment(reply);
    if (const Value& maps = reply["costProps"]; maps.asInt() > 0)   // this reply has a name of its own for them
        takePayment({{"payItems", Value::List{{{"itemId", EXCHANGE_ITEM}, {"itemCount", maps}}}}});
    everywhere->raise(LostTreasureEvent::REFRESH_EXCHANGE_COUNTS);
    everywhere->raise(LostTreasureEvent::EXCHANGE_SUCCESS, reply["money"].asInt());
    everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, TREASURE_ACTIVITY, times);
    return true;
}

}   // namespace zenka
