/*
 * Asks the server for a friend's home, writes the answer into his FriendVo and announces it, first
 * as home data and then as a change of status.
 */
#include "game/friends/friendhomemodel.h"

#include "game/common/friendhomehandlerevent.h"
#include "game/town/buildmodel.h"

namespace zenka {

void FriendhomeModel::viewFriendHome(const std::string& friendId) {
    const BuildVo* const own = buildModel->getBuildVo(BuildVo::TAX_STATION);
    // The record is handed to the reply handler; for an id that is not in the list it is null, and
    // the reply is then not stored.
    remote->load(RemoteList::FRIEND_HOME_VIEW,
                 {{"friendId", friendId}, {"userBuildingId", own ? own->userBuildingId : 0}},
                 bind(&FriendhomeModel::onHome, friendModel->getFriendVo(friendId)));
}

void FriendhomeModel::viewFriendHomeFromLocal(FriendVo* who) {
    if (who) everywhere->raise(FriendHomeDateEvent::FRIEND_HOME_DATA_UPDATE, *who);
}

void FriendhomeModel::onHome(const Ref<FriendVo>& who, const Value& reply) {
    if (refusal(reply)) {
        // A refused visit closes the home before the loss is told, and the record stays as it was.
        everywhere->raise(FriendHomeHandlerEvent::CLOSE_FRIEND_HOME);
        return everywhere->raise(FriendEvent::GOTO_LOST);
    }
    if (who) {
        const Value now = reply["userFriendInf"];
        who->updateStatus(now);
        who->canBeEmploy = now["employ"] == 1;
        who->working = now["working"] == 1;
        // Started anew, so that no building of an earlier visit lingers. A row of type "3" and
        // level 2 becomes the entry "3" with {"level": 2}.
        who->buildInfo = Value::Map();
        for (const Value& building : reply["buildingList"].list())
            who->buildInfo.set(building["type"].asText(), {{"level", building["level"]}});
    }
    viewFriendHomeFromLocal(who);
    friendModel->getStatusFromLocal();
}

}   // namespace zenka
