#include "game/remote/remoteservice.h"

#include "game/common/numberedcalls.h"
#include "game/common/pageparameters.h"
#include "game/common/sys.h"
#include "game/common/zenkaconfig.h"
#include "game/remote/remotelist.h"
#include "game/tables/staticinfomanager.h"
#include "runtime/device/settings.h"

#include <algorithm>
#include <cmath>

namespace zenka {

void RemoteService::load(std::string_view key, Value params, Callback<const Value&> callback,
                         const CallOptions& options) {
    const auto found = RemoteList::Z_REMOTE_LIST.find(key);
    const bool isPath = key.find('!') != key.npos;
    if (found == RemoteList::Z_REMOTE_LIST.end() && !isPath) throw std::runtime_error("找不到命令号！");

    if (!params.has()) params = Value::Map();
    if (!params["userId"].asFlag()) params.set("userId", readNumber(ZenkaConfig::getInstance()->userId));
    if (PageParameters::ifInServer()) params.set("app_zk", StaticInfoManager::getInstance()->app_zk);

    const auto action = make<ActionVo>();
    action->command = isPath ? key : found->second;
    action->url = SYS::SERVER_HEAD + action->command + SYS::SERVER_FOOT;
    action->obj = params;
    action->callBackFun = bind(&RemoteService::onReply);
    action->myBackFun = callback;
    action->errorFun = bind(&RemoteService::onFailure);
    action->options = options;
    action->number = ++calls_;
    queue_.push_back(action);
    everywhere->raise(NetMEvent::SYS_NET_REMOTE_ASKED, *action);
    retryAction();   // there may be a net again, and the player may leave without having answered
}

// The game ends. Whoever still waits for a reply would keep the whole game in memory.
void RemoteService::onDispose() {
    if (current_) queue_.push_back(current_);
    for (const auto& call : std::exchange(queue_, {})) call->myBackFun = {};
}

void RemoteService::startNext() {
    if (road_ != FREE || queue_.empty()) return;

    current_ = queue_.front();
    queue_.pop_front();
    if (current_->token == 0 && sequence_ != 0 && std::ranges::count(NUMBERED_CALLS, current_->command))
        current_->token = sequence_ += setting("tokenStep").asNumber();
    road_ = BUSY;
    everywhere->raise(NetMEvent::SYS_NET_REMOTE, *current_);
}

void RemoteService::onReply(const Value& reply) {
    const Ref<ActionVo> action = current_;
    if (reply["l"].has()) everywhere->raise(NetMEvent::SYS_STATUS_ERROR, reply);

    action->callBackFun = {};
    action->reply = reply;
    everywhere->raise(NetMEvent::SYS_NET_REMOTE_ANSWERED, *action);
    std::exchange(action->myBackFun, {})(reply);
    if (action->command == LOGIN_CALL) {
        const double first = readNumber(reply["zkToken"].asText());
        sequence_ = std::isfinite(first) ? first : 0;
    }

    road_ = FREE;
    everywhere->raise(NetMEvent::SYS_NET_REMOTE_OVER, action);
    startNext();
}

void RemoteService::onFailure(const std::string& reason) {
    road_ = LOST;
    everywhere->raise(NetMEvent::SYS_NET_REMOTE_OVER, current_);
    COMMON_ERROR_HANDLER(reason);
}

void RemoteService::retryAction() {
    if (road_ == LOST) {
        queue_.push_front(current_);
        road_ = FREE;
        everywhere->raise(NetMEvent::SYS_NET_REMOTE_ASKED, *current_);
    }
    startNext();
}

}   // namespace zenka
