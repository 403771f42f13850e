#include "game/remote/netcommand.h"

#include "game/common/sys.h"
#include "game/common/zenkaconfig.h"
#include "game/remote/httpremoteexecuter.h"
#include "game/remote/sex.h"
#include "runtime/device/program.h"
#include "runtime/device/settings.h"
#include "runtime/files/json.h"
#include "runtime/files/zlib.h"

namespace zenka {

void NetCommand::run(ActionVo& action) {
    action_ = &action;
    if (action.body.empty()) {
        const std::string& session = ZenkaConfig::getInstance()->loginSession;
        if (!session.empty()) action.obj.set("loginSession", session);
        action.body = writeJson(action.obj);
        action.sent = program()->loop->times->steady();
    }

    const std::string digest = Sex::hash(action.body, action.token);
    const std::string prefix = setting("headerPrefix").asText();
    packed_ = SYS::isBinary || action.options.format == "binary";
    const std::string format = !action.options.format.empty() ? action.options.format : packed_ ? "binary" : "text";

    const auto request =
        make<HttpRemoteExecuter>(packed_ ? pack(action.body) : action.body, action.url,
                                 bindToTheEnd(&NetCommand::onReply), bindToTheEnd(&NetCommand::onFailure),
                                 std::vector{"upstreamMd5: " + digest, "upstream: " + prefix + "_" + digest,
                                             "Idempotency-Key: " + std::to_string(action.number)},
                                 action.options.overTime, format);
    request_ = request.get();
}

void NetCommand::onReply(const std::string& data) {
    const Value reply = accepted(data);   // if it is not, the call ends with its time-out

    // The server has done what the call asked for: from here on it must not be sent again, whatever happens.
    if (HttpRemoteExecuter* request = request_.get()) request->close();

    if (refusedFor(reply, Refusal::SESSION_OVER) || refusedFor(reply, Refusal::BADLY_SIGNED))
        everywhere->raise(NetMEvent::SYS_NET_REMOTE_LOST, reply);
    else action_->callBackFun(reply);
}

Value NetCommand::accepted(const std::string& data) const {
    const std::string text = packed_ ? unpack(data) : data;
    if (text.empty()) throw DataError("返回值为空:" + action_->url);

    const Value reply = readJson(text);
    const Value state = reply["s"];
    if (state.asText() != "0")
        throw DataError("返回值s错误 s:" + (state.has() ? state.asText() : "undefined") + " " + action_->url);
    return reply;
}

void NetCommand::onFailure(const std::string& reason) {
    action_->errorFun(reason);
    everywhere->raise(NetMEvent::SYS_NET_REMOTE_ERROR, reason);
}

}   // namespace zenka
