// The recruit altar has brought somebody new, who can be looked at. Raised everywhere.
#pragma once

#include "game/common/myevent.h"

namespace zenka {

struct NewPubEvent : MyEvent {
    static constexpr EventName<> PUB_VIEW_NEW_HERO{"PUB_VIEW_NEW_HERO"};
    static constexpr EventName<> HIDE_NEW_HERO_TIP{"HIDE_NEW_HERO_TIP"};   // nobody says so yet
};

}   // namespace zenka
