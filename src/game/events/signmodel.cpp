#include "game/events/signmodel.h"

#include "game/common/activityevent.h"
#include "game/common/itemconsumetype.h"
#include "game/player/usermodel.h"
#include "game/resources/timeformat.h"
#include "game/spending/itemconusmermodel.h"

namespace zenka {

namespace {
constexpr int SIGN_ACTIVITY = 6;
}

SignModel::SignModel() { paidReplies->answer(ItemConsumeType::addedSign, bind(&SignModel::addSignBack)); }

std::vector<int> SignModel::daysOf(unsigned mask) {
    std::vector<int> days;
    for (; mask; mask >>= 1) days.push_back(static_cast<int>(mask & 1));
    return days;
}

std::string SignModel::today() const {
    return TimeFormat::dateFormat(userModel->userVo()->userLoginTime, "YYYY-MM-DD");
}

void SignModel::getSignInfoFromServer() { netCall(RemoteList::VIEW_SIGN, bind(&SignModel::onInfo)); }

void SignModel::getSignInfo() {
    if (!signInfo_ || fetchedOn_ != today()) return getSignInfoFromServer();
    everywhere->raise(SignEvent::GET_SIGN_INFO_COMPLETE);
}

void SignModel::onInfo(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    signInfo_.emplace();
    signInfo_->freeState = !reply["freeState"].asFlag();
    for (const Value& box : reply["rewardList"].list())
        signInfo_->rewardList.push_back({box["ids"].asText(), box["idCount"].asText()});
    fetchedOn_ = today();
    setDates(reply);
}

void SignModel::setDates(const Value& reply) {
    if (signInfo_) {
        signInfo_->signDates = daysOf(reply["signDates"].asUnsigned());
        signInfo_->lastSignDates = daysOf(reply["lastSignDates"].asUnsigned());
    }
    everywhere->raise(SignEvent::GET_SIGN_INFO_COMPLETE);
}

void SignModel::sign(int date, const Callback<const Value&>& callback) {
    signCallback_ = callback;
    netCall(RemoteList::SIGN_IN, bindToTheEnd(&SignModel::onSigned), {{"date", date}});
}

void SignModel::onSigned(const Value& reply) {
    const auto callback = std::exchange(signCallback_, {});
    if (!judgeNetCallSuccess(reply)) return;
    callback(reply);
    setDates(reply);
    everywhere->raise(ActivityEvent::TRIGGER_ACTIVITY, SIGN_ACTIVITY, 1);
}

void SignModel::addSign(int date, int month, const Callback<const Value&>& callback) {
    addSignCallback_ = callback;   // before it is paid: a hosting page brings the reply by itself
    const Value params{{"userId", userModel->userVo()->userId}, {"date", date}, {"month", month}};
    if (signInfo_ && signInfo_->freeState) return sendAddSign(params);
    useIngot(SIGN_CARD_ID, ItemConsumeType::addedSign, params, bind(&SignModel::sendAddSign));
}

void SignModel::sendAddSign(const Value& params) {
    netCall(RemoteList::ADD_SIGN, bindToTheEnd(&SignModel::addSignBack), params);
}

void SignModel::addSignBack(const Value& reply) {
    const auto callback = std::exchange(addSignCallback_, {});
    if (!judgeNetCallSuccess(reply)) return;
    if (signInfo_ && reply["state"].asFlag()) signInfo_->freeState = false;
    callback(reply);
    takePayment(reply);
    setDates(reply);
}

}   // namespace zenka
