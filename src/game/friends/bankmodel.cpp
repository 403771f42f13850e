/*
 * Keeps the state of the player's tax station and carries his actions there to the server and
 * back. A view from the server fills the single UserBankVo; from then on onSecond counts its
 * clocks down locally, and changes go out as BankDataEvent on everywhere. Collecting, clearing the
 * cooldown and using the item are each a request with its own reply handler, which books the
 * result; forced collections and the item pass through useIngot first. The choice made in a
 * request is kept in members until its reply is booked, so it has to be noted before anything is
 * sent.
 */
#include "game/friends/bankmodel.h"

#include "game/common/activityevent.h"
#include "game/common/itemconsumetype.h"
#include "game/common/timemanager.h"
#include "game/player/backpackmodel.h"
#include "game/player/usermodel.h"
#include "game/spending/itemconusmermodel.h"
#include "game/tables/tables.h"
#include "game/tables/town.h"
#include "game/town/buildmodel.h"
#include "runtime/files/json.h"

namespace zenka {

namespace {

constexpr int COLLECTED = 11, FORCED_ONE = 12, USED_ITEM = 24;   // for the day's activity
constexpr double SLACK = 2;                                      // seconds by which the server's clock may be behind

// Both an empty id and "0" mean that there is no item.
bool isThere(const std::string& itemId) { return !itemId.empty() && itemId != "0"; }
// A missing field counts as 0. It also reads the effects of friends and items, which are no times.
double secondsOf(const Value& value) { return value.has() ? value.asNumber() : 0; }

}   // namespace

// FriendBankVo::update reads its workers with this too, so a change of the row format touches both
// houses.
std::vector<WorkFriendVo> workersOf(const Value& rows) {
    std::vector<WorkFriendVo> workers;
    for (const Value& row : rows.list())
        workers.push_back({row["id"].asText(), row["name"].asText(), row["icon"].asText(),
                           secondsOf(row["remainderTime"]), secondsOf(row["addEffct"])});
    return workers;
}

// ---- What is known of it

void UserBankVo::setGainCDTime(double seconds) {
    // The new value is stored before the event is raised, because onChanged reads it back through
    // the getter. Setting the same value again raises nothing.
    if (std::exchange(gainCDTime_, seconds) != seconds) raise(VoAttributeChangedEvent::ATTRIBUTECHANGED, "gainCDTime");
}

void UserBankVo::setEffectItemTime(double seconds) {
    if (std::exchange(effectItemTime_, seconds) != seconds)
        raise(VoAttributeChangedEvent::ATTRIBUTECHANGED, "effectItemTime");
}

// The building is filled in by updateBankData, so this is 0 before the first data as well as
// without a station. The table's row for the level holds JSON text, whose key "1" is the amount.
int UserBankVo::gainBaseValue() const {
    if (!building) return 0;
    const Value gains = readJson(tables().getBuildingStaticData(BuildVo::TAX_STATION, building->buildLevel)->ps);
    return gains["1"].asInt();
}

// In the reply's names the ending 0 belongs to ordinary collections and 1 to forced ones.
void UserBankVo::update(const Value& reply) {
    gainNum = reply["leftTimes0"].asInt(), gainNumMax = reply["maxTimes0"].asInt();
    gainNumExtra = reply["leftTimes1"].asInt(), gainNumMaxExtra = reply["maxTimes1"].asInt();
    gainNumAddTime = reply["rcCdTime0"].asInt();
    // With all collections at hand nothing is being refilled, so the clock stands at 0 whatever
    // the reply says.
    curGainNumAddTime = gainNum >= gainNumMax ? 0 : reply["rcLeftTime0"].asInt();
    leftGainNumAdd = reply["rcLeftTimes0"].asInt();
    const double cooldown = secondsOf(reply["cdTime0"]);
    // A cooldown of 30 starts the local count at 32, so that it does not end before the server's;
    // 0 stays 0, or a collection that is free now would be held back. The field is written
    // directly, without an event, since updateBankData tells of the whole record afterwards.
    gainCDTime_ = cooldown > 0 ? cooldown + SLACK : 0;

    effectItemId = reply["effectItemId"].asText();
    const bool helps = isThere(effectItemId);
    if (const MaterialStaticInfo* const item = tables().materialStaticInfoDic[effectItemId])
        effectItemName = item->item_name;
    // Without an item, time and effect are set to 0 even if the reply has other numbers, so
    // onSecond has nothing to count.
    effectItemTime_ = helps ? secondsOf(reply["effectItemLeftTime"]) : 0;
    effectItemValue = helps ? secondsOf(reply["effectItemIncrease"]) : 0;
    numItemId = reply["addItemId"].asText();
    numItemTime = isThere(numItemId) ? secondsOf(reply["addItemLeftTime"]) : 0;
    workFriendVector = workersOf(reply["freindList"]);
}

BankModel::BankModel() {
    listen(bank_, VoAttributeChangedEvent::ATTRIBUTECHANGED, &BankModel::onChanged);
    // Replies that come by way of paidReplies end in the same handlers as those to sendEffectItem
    // and sendGain, so both ways are booked alike.
    paidReplies->answer(ItemConsumeType::useBuffItem, bind(&BankModel::useEffectItemHandler));
    paidReplies->answer(ItemConsumeType::imposeMoney, bind(&BankModel::gainOver));
}

void BankModel::onChanged(const std::string& attribute) {
    // The record raises this event for two attributes only, so the other one must be the item's
    // time. A third would need a branch of its own.
    if (attribute == "gainCDTime") everywhere->raise(BankDataEvent::GAINCDTIMEISCHANGED, bank_->gainCDTime());
    else everywhere->raise(BankDataEvent::EFFECTITEMTIMEISCHANGED, bank_->effectItemTime());
}

int BankModel::buildingID() const {
    const BuildVo* const station = buildModel->getBuildVo(BuildVo::TAX_STATION);
    return station ? station->userBuildingId : 0;
}

int BankModel::getEffectItemNum() const {
    // The cast gives null for a null entry and for one of another kind; both count as 0.
    const auto* const items = dynamic_cast<BagItemVo*>(backpackModel->getBagItemVoByItemId(bankBuffItem));
    return items ? items->itemCount() : 0;
}

void BankModel::getDataFromServer(bool throttled) {
    // A throttled call within 20 seconds of the last request only tells again what is known: 5
    // seconds after it the count stands at 15, and nothing is sent. An unthrottled call asks at
    // once and starts the 20 anew.
    if (throttled && sendMsgCoolDown_ > 0) return updateBankData();
    sendMsgCoolDown_ = SENDMSGCOOLDOWN;
    remote->load(RemoteList::SYS_BANK, {{"userBuildingId", buildingID()}}, bind(&BankModel::onView));
}

void BankModel::onView(const Value& reply) {
    if (refusal(reply)) return;
    bank_->update(reply);
    // This has to follow update, which writes the id from the reply. A player who owns the item
    // sees its id even while none is at work; effectItemTime tells whether one is.
    if (getEffectItemNum() > 0) bank_->effectItemId = bankBuffItem;
    updateBankData();
}

void BankModel::updateBankData() {
    // The station is looked up each time, so that gainBaseValue follows its present level.
    bank_->building = buildModel->getBuildVo(BuildVo::TAX_STATION);
    timeManager->addSecFun(bind(&BankModel::onSecond));
    everywhere->raise(BankDataEvent::BANKDATAISUPDATE, *bank_);
}

void BankModel::onSecond() {
    if (sendMsgCoolDown_ > 0) --sendMsgCoolDown_;
    if (bank_->gainCDTime() > 0) {
        // The floor of 0 matters for fractions: 0.5 becomes 0 and not -0.5, so the test for the
        // end below is met exactly once.
        bank_->setGainCDTime(std::max(0.0, bank_->gainCDTime() - 1));
        if (bank_->gainCDTime() == 0) updateBankData();
    }
    if (bank_->effectItemTime() > 0) {
        bank_->setEffectItemTime(std::max(0.0, bank_->effectItemTime() - 1));
        // When the item runs out the server is asked for the new state, whereas the end of the
        // cooldown above is only told.
        if (bank_->effectItemTime() == 0) getDataFromServer();
    }
    // This return ends the tick when nothing is to be refilled, so clocks that don't depend on the
    // refill belong above it.
    if (bank_->curGainNumAddTime < 0 || bank_->leftGainNumAdd <= 0 || bank_->gainNum >= bank_->gainNumMax) return;
    everywhere->raise(BankDataEvent::FILL_CD_UPDATE, --bank_->curGainNumAddTime);
    if (bank_->curGainNumAddTime > 0) return;
    // With 600 seconds a collection, a clock that falls from 1 to 0 starts again at 600, the stock
    // of refills goes from 4 to 3, and the collections left from 2 to 3.
    bank_->curGainNumAddTime = bank_->gainNumAddTime;
    --bank_->leftGainNumAdd, ++bank_->gainNum;
    updateBankData();
}

// ---- Collecting

void BankModel::actGainCommand(int imposeType, int moneyType) {
    // gainOver gets only the reply, so it learns from these two which kind of collection it is
    // booking.
    imposeType_ = imposeType;
    moneyType_ = moneyType;
    const Value params{{"imposeType", imposeType},
                       {"userBuildingId", buildingID()},
                       {"moneyType", moneyType},
                       {"userId", userModel->userVo()->userId}};
    if (imposeType != FORCED) return sendGain(params);
    // A forced collection needs the token, so sendGain is handed on as the step to take with the
    // same params.
    useIngot(qiangzhengItemId, ItemConsumeType::imposeMoney, params, bind(&BankModel::sendGain));
}

void BankModel::sendGain(const Value& params) {
    remote->load(RemoteList::SYS_ACTGAIN, params, bindToTheEnd(&BankModel::gainOver));
}

void BankModel::gainOver(const Value& reply) {
    // A refused collection books nothing, but whoever waits for GAINCOMPLETE still gets the reply.
    if (refusal(reply)) return everywhere->raise(BankDataEvent::GAINCOMPLETE, reply);

    const bool forced = imposeType_ == FORCED;
    // Counted down before the events and before the cost is worked out, so that both show the
    // state after this collection.
    --(forced ? bank_->gainNumExtra : bank_->gainNum);
    everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, forced ? FORCED_ONE : COLLECTED, 1);
    if (!forced) everywhere->raise(BankDataEvent::GAIN_SUCCESS, reply);
    userModel->updateMenoy(reply["imposeMoney"].asInt());
    takePayment(reply);

    reply.set("gainType", imposeType_);
    reply.set("forceGainMoneyType", moneyType_);
    // This is the price by the new count: with 10 allowed and 9 left it is (10 + 1 - 9) * 5 = 10,
    // where it was 5 with all 10 left.
    reply.set("forceGainCost", bank_->forceGainCost());
    reply.set("forceGainNum", bank_->gainNumExtra);
    reply.set("forceGainMaxNum", bank_->gainNumMaxExtra);
    everywhere->raise(BankDataEvent::GAINCOMPLETE, reply);
    // The new cooldown is not set here; it comes with this view, which is therefore not throttled.
    getDataFromServer();
}

void BankModel::actZeroCommand(int moneyType) {
    // Kept apart from moneyType_, so that a collection under way does not change what the clearing
    // is booked to.
    clearingMoney_ = moneyType;
    remote->load(RemoteList::SYS_BANK_CLEAN_GAIN_CD, {{"moneyType", moneyType}, {"userBuildingId", buildingID()}},
                 bindToTheEnd(&BankModel::onCooldownCleared));
}

void BankModel::onCooldownCleared(const Value& reply) {
    if (refusal(reply)) return;
    // Only the currency named in the request is charged, with the fixed cost of 5; any other type
    // charges nothing here.
    if (clearingMoney_ == INGOTS) userModel->updateZMenoy(-cleanZeroCost);
    if (clearingMoney_ == COUPONS) userModel->updateScore(-cleanZeroCost);
    reply.set("cost", cleanZeroCost);
    reply.set("moneyType", clearingMoney_);
    // The setter tells of the changed time first, so the cooldown is already 0 when
    // CLEAN_GAIN_CD_OVER arrives.
    bank_->setGainCDTime(0);
    everywhere->raise(BankDataEvent::CLEAN_GAIN_CD_OVER, reply);
}

// ---- The item that makes it bear more

void BankModel::useEffectItem() {
    const MaterialStaticInfo* const item = tables().materialStaticInfoDic[bankBuffItem];
    // If the tables don't know the item, its type is sent as 0.
    const Value params{{"itemType", item ? item->item_type : 0}, {"itemId", bankBuffItem}};
    useIngot(bankBuffItem, ItemConsumeType::useBuffItem, params, bind(&BankModel::sendEffectItem));
}

void BankModel::sendEffectItem(const Value& params) {
    remote->load(RemoteList::SYS_BANK_EFFECT_ITEM_USE, params, bindToTheEnd(&BankModel::useEffectItemHandler));
}

void BankModel::useEffectItemHandler(const Value& reply) {
    if (refusal(reply)) return;
    takePayment(reply);
    // How long the item helps and how much is not worked out here but fetched with a new view.
    getDataFromServer();
    everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, USED_ITEM, 1);
}

}   // namespace zenka
