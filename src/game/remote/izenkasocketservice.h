// The connection to the chat server, as the chat sees it.
#pragma once

#include "game/remote/datamodel.h"

namespace zenka {

// Raised everywhere.
struct NetSocketEvent {
    static constexpr EventName<DataModel&> REQUEST_SOCKET_DATA{
        "request_socket_data"};   // the chat has something to send
    static constexpr EventName<DataModel&> RESPONSE_SOCKET_DATA{"response_socket_data"};   // a record has come
};

class IZenkaSocketService {
public:
    virtual void startConnect() = 0;
    virtual void stopConnect() = 0;                      // no more tries; an open connection stays
    virtual void loginMode(Ref<DataModel> record) = 0;   // says who is there, first on every connection
    virtual bool connecting() const = 0;                 // or connected
    virtual bool isConnected() const = 0;
    virtual void netCall(DataModel& message) = 0;   // waits until the server knows the player

protected:
    ~IZenkaSocketService() = default;
};

}   // namespace zenka
