// One TCP connection at a time, for the chat. It raises what happens to it; whether and when to connect again is the
// business of whoever owns it. It may be used again after each end.
#pragma once

#include "runtime/files/answers.h"

#include <string>
#include <system_error>

namespace zenka {

class Socket : public Object {
public:
    static constexpr EventName<> CONNECTED{"socket_connected"};
    static constexpr EventName<std::string> FAILED{"socket_failed"};       // could not connect, and why
    static constexpr EventName<std::string> RECEIVED{"socket_received"};   // bytes, cut anywhere
    static constexpr EventName<> CLOSED{"socket_closed"};                  // by the other side, or lost

    explicit Socket(Answers* answers, double patience = 10) : answers_(answers), patience_(patience) {}

    void connect(const std::string& host, int port);   // leaves what it had before
    void send(std::string bytes);                      // in order; dropped when not connected
    void close();                                      // raises nothing
    bool connected() const;

private:
    struct Connection;

    void onDispose() override { close(); }
    static void read(const std::shared_ptr<Connection>& connection);
    static void write(const std::shared_ptr<Connection>& connection);
    static void fail(const std::shared_ptr<Connection>& connection, std::error_code error);
    static void lose(const std::shared_ptr<Connection>& connection);

    const Ref<Answers> answers_;
    const double patience_;   // seconds for a host to answer
    std::shared_ptr<Connection> connection_;
};

}   // namespace zenka
