// All calls to the game server go through here, one at a time. The service keeps each until it is answered, and tells
// everybody when one starts and ends; the net module does the sending.
#pragma once

#include "game/remote/actionvo.h"
#include "runtime/module/module.h"

#include <deque>

namespace zenka {

class RemoteService : public Model, public IRemote {
public:
    // Called when a call got no reply. The shell asks the player and then calls retryAction().
    static inline Callback<const std::string&> COMMON_ERROR_HANDLER;

    void load(std::string_view key, Value params, Callback<const Value&> callback,
              const CallOptions& options = {}) override;

    // Sends again what got no reply: the last one first, then the earlier ones, then whatever waits.
    void retryAction();

private:
    void onDispose() override;
    void startNext();
    void onReply(const Value& reply);
    void onFailure(const std::string& reason);

    std::deque<Ref<ActionVo>> queue_;
    std::vector<Ref<ActionVo>> failed_;
    Ref<ActionVo> current_;   // stays when the call has ended, until the next one starts
    bool busy_ = false;
    double sequence_ = 0;   // counts the calls that carry a token; 0: none does
    int calls_ = 0;
};

}   // namespace zenka
