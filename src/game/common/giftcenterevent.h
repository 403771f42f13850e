// Gift packs that wait for the player. Raised everywhere.
#pragma once

#include "game/common/myevent.h"

namespace zenka {

struct GiftGot {
    std::string msg = {};   // what was in the pack
    int packId = 0;         // the kind of pack
    int type = 0;           // of a world boss's pack: 0 for a place in the ranking
    int rank = 0;
    Value arenaData = {};   // the reply to a claim in the arena, which brings nothing else
};

// Other features raise these texts, too: listen with sameClass.
struct GiftCenterEvent : MyEvent {
    static constexpr EventName<> GET_INFO_SUCCESS{"get_info_success"};
    static constexpr EventName<GiftGot> GET_GIFT_SUCCESS{"get_gift_success"};
    static constexpr EventName<> HAS_UNGET_GIFT{"giftCenter_has_unget_gift"};   // a pack waits ...
    static constexpr EventName<> HAS_NO_GIFT{"giftCenter_has_no_gift"};         // ... or none does
};

}   // namespace zenka
