#include "game/events/activemodel.h"

#include "game/player/backpackmodel.h"
#include "game/player/usermodel.h"

namespace zenka {

bool ActiveModel::refused(const Value& reply) {
    const Value* const code = refusal(reply);
    if (code) everywhere->raise(ActiveEvent::ERROR_SERVER, *code);
    return code != nullptr;
}

void ActiveModel::rebInitData() { netCall(RemoteList::ACTIVE_REB_VIEW, bind(&ActiveModel::onData)); }

void ActiveModel::onData(const Value& reply) {
    if (refused(reply)) return;
    rebData_ = RebData{};
    rebData_->status = reply["status"].asInt();
    const Value days = reply["goldAndItemList"], premium = reply["omoneyList"];
    for (std::size_t i = 0; i < days.list().size(); ++i) {
        const Value& day = days.list()[i];
        rebData_->rebList.push_back(
            {.date = day["date"].asText(),
             .rebateGold = day["rebateGold"].asInt(),
             .rebateItem = day["rebateItem"].asInt(),
             .rebateOmoney = i < premium.list().size() ? premium.list()[i]["rebateOmoney"].asInt() : 0,
             .status = rebData_->status});
    }
    rebData_->totalGold = reply["totalGold"].asInt();
    rebData_->totalOmoney = reply["totalOmoney"].asInt();
    rebData_->totalItem = reply["totalItem"].asInt();
    rebData_->rebateTotalGold = reply["rebateTotalGold"].asInt();
    rebData_->rebateTotalOmoney = reply["rebateTotalOmoney"].asInt();
    rebData_->rebateTotalItem = reply["rebateTotalItem"].asInt();
    everywhere->raise(ActiveEvent::REB_INIT_SUCCESS);
}

void ActiveModel::rebGetReward() { netCall(RemoteList::ACTIVE_REB_GET_REWARD, bindToTheEnd(&ActiveModel::onReward)); }

void ActiveModel::onReward(const Value& reply) {
    if (refused(reply)) return;
    const int gold = reply["rebateTotalGold"].asInt(), premium = reply["rebateTotalOmoney"].asInt();
    if (gold > 0) userModel->updateMenoy(gold);
    if (premium > 0) userModel->updateZMenoy(premium);
    for (const Value& row : reply["itembonus"].list()) bagModel->insetItemIntoBag(BackpackModel::makeReward(row));
    if (rebData_) {
        rebData_->status = 1;
        for (RebateDay& day : rebData_->rebList) day.status = 1;
    }
    everywhere->raise(ActiveEvent::REB_GET_REWARD_SUCCESS,
                      {{"money", gold}, {"oMoney", premium}, {"item", reply["rebateTotalItem"]}});
}

}   // namespace zenka
