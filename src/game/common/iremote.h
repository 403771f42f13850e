// The road to the game server, as everybody who calls it sees it. Calls go out one at a time, in their order, and each
// is kept until it is answered.
#pragma once

#include "game/common/refusal.h"
#include "runtime/base/callback.h"

namespace zenka {

// How a call differs from the usual one.
struct CallOptions {
    bool ifModal = true;       // the player waits for it
    int overTime = 20000;      // milliseconds until it counts as lost
    std::string format = "";   // "binary": packed
};

class IRemote {
public:
    // The key is a constant of RemoteList, or the path of a feature's own command: "notice!cry". On their way the
    // parameters get what they lack, in this very map. The callback gets the whole reply, be it a refusal().
    virtual void load(std::string_view key, Value params, Callback<const Value&> callback,
                      const CallOptions& options = {}) = 0;

protected:
    ~IRemote() = default;
};

}   // namespace zenka
