// The base of the feature models that talk to the server a lot: calls with the player's id, and the check of what
// comes back.
#pragma once

#include "game/common/iremote.h"
#include "game/remote/remotelist.h"
#include "runtime/module/module.h"

namespace zenka {

class BaseModel : public Model {
public:
    // netCall(RemoteList::GUILD_GET_LOG_MSG, bind(&GuildModel::onLog), {{"page", 1}});
    void netCall(std::string_view key, Callback<const Value&> callback, Value params = {},
                 const CallOptions& options = {});

protected:
    // False if the server refused; then the player has been told. Reply handlers begin with it.
    bool judgeNetCallSuccess(const Value& reply);

    // For models that tell of errors in their own way.
    virtual bool hasNetCallError(const Value&) { return false; }

    Inject<IRemote> remote;
};

} // namespace zenka
