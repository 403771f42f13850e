// The town shows a friend's home, or the player's own again. Raised everywhere.
#pragma once

#include "game/common/myevent.h"

namespace zenka {

struct FriendHomeHandlerEvent : MyEvent {
    static constexpr EventName<> VIEW_FRIEND_HOME{"viewFriendHome"};
    static constexpr EventName<> CLOSE_FRIEND_HOME{"closeFriendHome"};
};

}   // namespace zenka
