// A visit to a friend's town: how he is and how high his buildings are goes into his record, and the town hears of it.
#pragma once

#include "game/friends/friendmodel.h"

namespace zenka {

class BuildModel;

struct FriendHomeDateEvent : MyEvent {
    static constexpr EventName<FriendVo&> FRIEND_HOME_DATA_UPDATE{"friendDataUpdate"};
};

class FriendhomeModel : public Model {
public:
    void viewFriendHome(const std::string& friendId);
    void viewFriendHomeFromLocal(FriendVo* who);   // tells what is known, without asking

private:
    void onHome(const Ref<FriendVo>& who, const Value& reply);

    Inject<IRemote> remote;
    Inject<FriendModel> friendModel;
    Inject<BuildModel> buildModel;
};

}   // namespace zenka
