// A player's line to the chat, beside the one of the game that a test plays.
#pragma once

#include "game/remote/zenkasocketservice.h"
#include "runtime/files/json.h"

namespace zenka {

class ChatLine : public Object {
public:
    ChatLine(Display* view, int userId) : context_(make<Context>(view)) {
        context_->map<IZenkaSocketService, ZenkaSocketService>();
        chat_ = context_->get<IZenkaSocketService>();
        listen(context_->everywhere.get(), NetSocketEvent::RESPONSE_SOCKET_DATA, &ChatLine::hear);
        const auto login = make<DataModel>();
        login->userId = std::to_string(userId);
        chat_->loginMode(login);
        chat_->startConnect();
    }
    void say(const Value& record) {
        const auto line = make<DataModel>();
        for (const auto& [name, value] : record.map()) line->set(name, value);
        chat_->netCall(*line);
    }
    std::string read;     // each with its writer
    std::string writer;   // the latest one's name
    std::string last;     // what else the latest one said

private:
    void hear(DataModel& record) {
        if (record.channel != 0) read += record.userId + ": " + record.message + " ";
        writer = record.userName;
        last = writeJson({{"channel", record.channel},
                          {"msgType", record.msgType},
                          {"actionId", record.actionId},
                          {"msguserId", record.msguserId}});
    }
    void onDispose() override { context_->dispose(); }

    const Ref<Context> context_;
    IZenkaSocketService* chat_;
};

}   // namespace zenka
