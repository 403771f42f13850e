#include "game/events/onlineboxmodel.h"

#include "game/common/usermevent.h"

namespace zenka {

void OnlineBoxModel::getOnlineGift() { netCall(RemoteList::GET_ONLINE_GIFT, bindToTheEnd(&OnlineBoxModel::onGift)); }

void OnlineBoxModel::onGift(const Value& reply) {
    if (judgeNetCallSuccess(reply)) everywhere->raise(UserMEvent::GET_ONLINEBOX_SUCCESS, reply);
}

}   // namespace zenka
