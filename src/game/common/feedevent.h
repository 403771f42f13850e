// Moments worth sharing with friends. Raised everywhere.
#pragma once

#include "runtime/base/event.h"

namespace zenka {

struct FeedEvent {
    static constexpr EventName<std::string> FEED_SEND{"feed_send"};    // there is one: the id of its feed
    static constexpr EventName<double> FEED_SEND_OK{"feed_send_OK"};   // it was shared: the gold for that
};

}   // namespace zenka
