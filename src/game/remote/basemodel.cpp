#include "game/remote/basemodel.h"

#include "game/common/usermevent.h"
#include "game/common/zenkaconfig.h"

namespace zenka {

void BaseModel::netCall(std::string_view key, Callback<const Value&> callback, Value params,
                        const CallOptions& options) {
    if (!params.has()) params = Value::Map();
    params.set("userId", readNumber(ZenkaConfig::getInstance()->userId));
    remote->load(key, params, callback, options);
}

bool BaseModel::judgeNetCallSuccess(const Value& reply) {
    const Value* const code = reply.find("f");
    if (code) everywhere->raise(UserMEvent::ERROR_SERVER, *code);
    return !code;
}

} // namespace zenka
