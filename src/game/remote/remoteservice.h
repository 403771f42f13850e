// All calls to the game server go through here, one at a time and in their order: the service keeps each until it is
// answered, and nothing overtakes one whose answer was lost. So what a reply says still holds when it is heard. The service
// tells everybody when a call starts and ends; the net module does the sending.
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

    void retryAction();   // sends again what got no reply, and then whatever waits

private:
    void onDispose() override;
    void startNext();
    void onReply(const Value& reply);
    void onFailure(const std::string& reason);

    std::deque<Ref<ActionVo>> queue_;
    Ref<ActionVo> current_;                   // stays when the call has ended, until the next one starts
    enum { FREE, BUSY, LOST } road_ = FREE;   // LOST: until the player says so, or more is asked for
    double sequence_ = 0;                     // counts the calls that carry a token; 0: none does
    int calls_ = 0;
};

}   // namespace zenka
