#include "game/vip/vipmodel.h"

#include "game/player/backpackmodel.h"
#include "game/player/usermodel.h"

namespace zenka {

void VipModel::getVipReward(int vipId) {
    netCall(RemoteList::VIP_REWARD, bindToTheEnd(&VipModel::onReward), {{"vipId", vipId}});
}

void VipModel::onReward(const Value& reply) {
    if (!judgeNetCallSuccess(reply)) return;
    if (const int grade = reply["vipId"].asInt()) userModel->setVipReward(grade);
    if (const double gold = reply["money"].asNumber(); gold > 0) userModel->updateMenoy(gold);
    bagModel->autoInsert(reply["items"]);
    everywhere->raise(VipEvent::VIP_GET_REWARD_SUCCESS);
}

}   // namespace zenka
