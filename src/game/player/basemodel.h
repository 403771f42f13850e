// The base of feature models that talk to the server a lot: calls with the player's id, the check of what comes back,
// and what a reply or an action costs or brings.
#pragma once

#include "game/common/iremote.h"
#include "game/common/itemid.h"
#include "game/remote/remotelist.h"
#include "runtime/module/module.h"

namespace zenka {

class ItemConusemrVO;
class UserModel;

// An action that costs things, or the ingots that they are worth. send() sends its command once that may go ahead.
Ref<ItemConusemrVO> paidAction(const std::string& itemId, int consumeType, const Value& params,
                               const Callback<const Value&>& send, int count = 1);

class BaseModel : public Model {
public:
    // Gold that comes or, below 0, goes; premium currency that is spent or comes.
    enum Premium { COMES, SPENT };
    void updateAsset(int gold, int premium = 0, Premium way = SPENT);
    void updateFame(int fame, bool set = false);

    // Asks for such an action. The player is asked only for the ingots of what his bag lacks.
    enum Question { UNLESS_SWITCHED_OFF, ALWAYS_ASK };
    void useIngot(const std::string& itemId, int consumeType, const Value& params, const Callback<const Value&>& send,
                  int count = 1, Question question = UNLESS_SWITCHED_OFF);
    void takePayment(const Value& reply);   // what the server says was paid; every such reply goes through here
    int getIngotItemPrice(const std::string& itemId, bool discount = true);   // for holders of the platform's badge

    // netCall(RemoteList::GUILD_GET_LOG_MSG, bind(&GuildModel::onLog), {{"page", 1}});
    void netCall(std::string_view key, Callback<const Value&> callback, Value params = {},
                 const CallOptions& options = {});

protected:
    // False if the server refused; then the player has been told. Reply handlers begin with it.
    bool judgeNetCallSuccess(const Value& reply);

    // For models that tell of errors in their own way.
    virtual bool hasNetCallError(const Value&) { return false; }

    Inject<UserModel> userModel;
    Inject<IRemote> remote;
};

}   // namespace zenka
