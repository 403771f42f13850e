// Keeps the connection to the chat server: says who is there, holds back what is sent too early, tells everybody what
// comes, and connects again when the connection is lost, as long as there are tries left, and whenever the game server or
// the channel has answered.
#pragma once

#include "game/remote/izenkasocketservice.h"
#include "game/remote/packetbuffer.h"
#include "runtime/module/module.h"
#include "runtime/net/socket.h"

#include <deque>

namespace zenka {

class ZenkaSocketService : public Model, public IZenkaSocketService {
public:
    ZenkaSocketService();

    void startConnect() override;
    void stopConnect() override;
    void loginMode(Ref<DataModel> record) override { loginRecord_ = std::move(record); }
    bool connecting() const override { return connecting_; }
    bool isConnected() const override { return socket_->connected(); }
    void netCall(DataModel& message) override;

    void reconnectSocketServer();             // tries now, and every minute while tries are left
    void sendMsg(const DataModel& message);   // dropped without a connection

private:
    void comeBack();
    void onConnected();
    void onReceived(const std::string& bytes);
    void onClosed();
    void onFailed();
    void forgetConnection();
    void tryAgain();
    void setRetrying(bool retrying);
    void sendPending();

    const Ref<Socket> socket_;
    PacketBuffer received_;
    Ref<DataModel> loginRecord_;
    std::deque<Ref<DataModel>> pending_;
    std::vector<Ref<DataModel>> unanswered_;   // sent since the server was heard last
    bool connecting_ = false;
    bool loggedIn_ = false;   // the server has answered the login record
    bool everLoggedIn_ = false;
    bool retrying_ = false;   // the timer runs
    bool stopped_ = false;    // the server wants no more tries
    int triesLeft_;
};

}   // namespace zenka
