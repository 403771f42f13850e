// How a player's problem report went. Raised everywhere.
#pragma once

#include "game/common/myevent.h"

namespace zenka {

struct BugBackEvent : MyEvent {
    static constexpr EventName<> BUGBACK_SENDBITMAP_OK{"BUGBACK_SENDBITMAP_OK"};   // the picture is there
    static constexpr EventName<> BUGBACK_SENDDATA_OK{"bugbacksendDATA"};           // the words are
    static constexpr EventName<> BUGBACK_SENDError{"bugbacksenderror"};
};

}   // namespace zenka
