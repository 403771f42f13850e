#include "game/campaign/huntinggroundmodel.h"
#include "game/common/activityevent.h"
#include "game/common/huntinggroundevent.h"
#include "game/common/itemconsumetype.h"
#include "game/common/timemanager.h"
#include "game/player/backpackmodel.h"
#include "game/player/usermodel.h"

namespace zenka {

namespace {

constexpr int FIRST_STAGES = 7;                         // nobody collects before they are passed
constexpr int COLLECTED = 16, COLLECTED_AT_ONCE = 17;   // for the day's activity

}   // namespace

void HuntingGroundModel::startGain(const Value& reply) {
    gainTime_ = std::min(reply["imposeSec"].asInt(), oneGainTime);
    forceImposeCount = reply["forceImposeCount"].asInt();
    timeManager->addSecFun(bind(&HuntingGroundModel::onSecond));
}

void HuntingGroundModel::onSecond() {
    ++gainTime_;
    const bool ready = gainTime_ >= oneGainTime && huntInfo > FIRST_STAGES;
    everywhere->raise(HuntingGroundEvent::HUNTING_CAN_GAIN, ready ? 0 : oneGainTime - gainTime_, ready);
}

void HuntingGroundModel::gainFromServer() {
    netCall(RemoteList::HUNTINGGROUND_GAIN, bindToTheEnd(&HuntingGroundModel::onGained));
}

void HuntingGroundModel::onGained(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    gainTime_ = 0;
    book(reply);
    everywhere->raise(HuntingGroundEvent::HUNTING_GAIN_SUCCESS, reply);
    everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, COLLECTED, 1);
}

void HuntingGroundModel::forceGainFromServer() {
    if (ForceGainMagObj.id.empty()) return;
    useIngot(ForceGainMagObj.id, ItemConsumeType::forceImpose, Value::Map(), bind(&HuntingGroundModel::sendForceGain),
             ForceGainMagObj.xiaohaoNum);
}

void HuntingGroundModel::sendForceGain(const Value& params) {
    netCall(RemoteList::HUNTINGGROUND_FORCEGAIN, bindToTheEnd(&HuntingGroundModel::forceGainResponse), params);
}

void HuntingGroundModel::forceGainResponse(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    forceImposeCount = std::max(forceImposeCount - 1, 0);
    book(reply);
    takePayment(reply);
    everywhere->raise(HuntingGroundEvent::HUNTING_FORCE_GAIN_SUCCESS, reply);
    everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, COLLECTED_AT_ONCE, 1);
}

void HuntingGroundModel::book(const Value& reply) {
    if (reply["exp"].has()) userModel->updateExp(reply["exp"].asNumber(), reply["level"].asInt(), reply["levelUpObj"]);
    userModel->updateMenoy(reply["money"].asInt());
    backpackModel->autoInsert(reply["addPackageList"]);
}

}   // namespace zenka
