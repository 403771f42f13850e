#include "game/remote/zenkasocketservice.h"

#include "game/common/chatconfig.h"
#include "game/common/zenkaconfig.h"
#include "game/remote/actionvo.h"
#include "runtime/base/errors.h"
#include "runtime/device/channelsdk.h"
#include "runtime/device/program.h"

namespace zenka {

namespace {
constexpr int TRIES = 10;
constexpr double RETRY_SECONDS = 60;
}   // namespace

ZenkaSocketService::ZenkaSocketService() : socket_(make<Socket>(program()->loop->answers)), triesLeft_(TRIES) {
    listen(socket_, Socket::CONNECTED, &ZenkaSocketService::onConnected);
    listen(socket_, Socket::RECEIVED, &ZenkaSocketService::onReceived);
    listen(socket_, Socket::CLOSED, &ZenkaSocketService::onClosed);
    listen(socket_, Socket::FAILED, &ZenkaSocketService::onFailed);
    listen(everywhere, NetMEvent::SYS_NET_REMOTE_ANSWERED, &ZenkaSocketService::comeBack);
    if (ChannelSdk* const channel = program()->channel.get())   // he may have paid
        listen(channel, ChannelSdk::CALLBACK, &ZenkaSocketService::comeBack);
}

void ZenkaSocketService::startConnect() {
    if (connecting_) return;

    connecting_ = true;
    const ZenkaConfig* config = ZenkaConfig::getInstance();
    socket_->connect(config->SOCKET_HOST, config->SOCKET_PORT);
}

// There is a net, whatever has become of the tries, and what he has missed is told to nobody else.
void ZenkaSocketService::comeBack() {
    if (loginRecord_ && !stopped_) startConnect();
}

void ZenkaSocketService::stopConnect() {
    stopped_ = true;
    setRetrying(false);
    triesLeft_ = 0;
}

void ZenkaSocketService::onConnected() {
    stopped_ = false;
    if (loginRecord_) sendMsg(*loginRecord_);
}

void ZenkaSocketService::onReceived(const std::string& bytes) {
    received_.push(bytes);
    try {
        for (auto records = received_.getPackets(); !records.empty(); records = received_.getPackets())
            for (const auto& record : records) {
                unanswered_.clear();
                everywhere->raise(NetSocketEvent::RESPONSE_SOCKET_DATA, *record);
                if (record->channel != ChatConfig::LOGON_CHAT) continue;
                loggedIn_ = everLoggedIn_ = true;
                if (retrying_) triesLeft_ = TRIES;
                setRetrying(false);
                sendPending();
            }
    } catch (const DataError&) {
        reportError("the chat", "a record");
        socket_->close();
        onClosed();
    }
}

void ZenkaSocketService::onClosed() {
    forgetConnection();
    reconnectSocketServer();

    const auto record = make<DataModel>();
    record->channel = ChatConfig::SYSTEM_CHANNEL;
    record->message = ChatConfig::CHAT_SYSTEM_CLOSE;
    record->msgType = ZenkaConfig::getInstance()->SOCKET_PORT;
    everywhere->raise(NetSocketEvent::RESPONSE_SOCKET_DATA, *record);
}

void ZenkaSocketService::onFailed() {
    forgetConnection();
    reconnectSocketServer();
}

// The next connection begins anew: with the login record, and without the rest of a record that was cut off. What was said
// into a line that had long been dead is said again.
void ZenkaSocketService::forgetConnection() {
    connecting_ = loggedIn_ = false;
    received_.clear();
    pending_.insert(pending_.begin(), unanswered_.begin(), unanswered_.end());
    unanswered_.clear();
}

void ZenkaSocketService::reconnectSocketServer() {
    tryAgain();
    if (triesLeft_ > 0) setRetrying(true);
}

void ZenkaSocketService::tryAgain() {
    if (triesLeft_ <= 0) return setRetrying(false);

    --triesLeft_;
    startConnect();
}

void ZenkaSocketService::setRetrying(bool retrying) {
    if (retrying == retrying_) return;

    retrying_ = retrying;
    Clock* const clock = program()->loop->timers;
    if (retrying) clock->every(RETRY_SECONDS, bind(&ZenkaSocketService::tryAgain));
    else clock->cancel(bind(&ZenkaSocketService::tryAgain));
}

void ZenkaSocketService::netCall(DataModel& message) {
    if (isConnected() && loggedIn_) {
        unanswered_.emplace_back(&message);
        return sendMsg(message);
    }
    pending_.push_back(&message);
    if (connecting_ || !everLoggedIn_) return;

    ++triesLeft_;   // somebody wants to talk: that is worth a try
    reconnectSocketServer();
}

void ZenkaSocketService::sendPending() {
    for (const auto& message : std::exchange(pending_, {})) sendMsg(*message);
}

void ZenkaSocketService::sendMsg(const DataModel& message) {
    if (isConnected()) socket_->send(packetOf(message));
}

}   // namespace zenka
