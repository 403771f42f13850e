#include "runtime/net/socket.h"

#include <array>
#include <asio/connect.hpp>
#include <asio/ip/tcp.hpp>
#include <asio/steady_timer.hpp>
#include <asio/write.hpp>
#include <deque>
#include <netinet/tcp.h>

namespace zenka {

using asio::ip::tcp;

namespace {

// The other side may have gone while the device slept, and nobody has heard of it. So the system asks there whenever the
// line has been silent for long. Where nothing comes back, to that or to what was sent, the line is lost.
void watch(tcp::socket& socket) {
    constexpr int SILENT = 15, AGAIN = 5, LOST = 30'000;   // the last in milliseconds, the others in seconds
    std::error_code none;
    socket.set_option(asio::socket_base::keep_alive(true), none);
    for (const auto& [option, value] :
         {std::pair{TCP_KEEPIDLE, SILENT}, {TCP_KEEPINTVL, AGAIN}, {TCP_USER_TIMEOUT, LOST}})
        setsockopt(socket.native_handle(), IPPROTO_TCP, option, &value, sizeof value);
}

}   // namespace

// One connection. Calls that Asio still has to make keep it; it has no owner any more when the socket has left it.
struct Socket::Connection {
    Connection(Socket* owner, asio::io_context& context)
        : owner(owner), resolver(context), patience(context), socket(context) {}

    Socket* owner;
    tcp::resolver resolver;
    asio::steady_timer patience;
    tcp::socket socket;
    std::shared_ptr<void> connecting;
    bool open = false;
    std::array<char, 16384> incoming;
    std::deque<std::string> outgoing;   // the first one is on its way
};

void Socket::connect(const std::string& host, int port) {
    close();
    const auto connection = std::make_shared<Connection>(this, answers_->context());
    connection->connecting = answers_->underWay();
    connection_ = connection;

    connection->patience.expires_after(std::chrono::milliseconds(std::lround(patience_ * 1000)));
    connection->patience.async_wait([connection](std::error_code cancelled) {
        if (!cancelled && connection->owner && !connection->open) fail(connection, asio::error::timed_out);
    });
    connection->resolver.async_resolve(
        host, std::to_string(port), [connection, busy = answers_->lookingUp()](std::error_code error, auto places) {
            if (!connection->owner) return;
            if (error) return fail(connection, error);

            asio::async_connect(connection->socket, places, [connection](std::error_code error, const tcp::endpoint&) {
                if (!connection->owner) return;
                if (error) return fail(connection, error);

                connection->patience.cancel();
                connection->connecting = nullptr;
                connection->open = true;
                connection->socket.set_option(tcp::no_delay(true), error);
                watch(connection->socket);
                connection->owner->raise(CONNECTED);
                read(connection);
            });
        });
}

void Socket::send(std::string bytes) {
    if (!connected() || bytes.empty()) return;

    connection_->outgoing.push_back(std::move(bytes));
    if (connection_->outgoing.size() == 1) write(connection_);
}

void Socket::close() {
    if (!connection_) return;

    std::error_code none;
    connection_->owner = nullptr;
    connection_->connecting = nullptr;
    connection_->resolver.cancel();
    connection_->patience.cancel();
    connection_->socket.close(none);
    connection_ = nullptr;
}

bool Socket::connected() const { return connection_ && connection_->open; }

void Socket::read(const std::shared_ptr<Connection>& connection) {
    const auto room = asio::buffer(connection->incoming);
    connection->socket.async_read_some(room, [connection](std::error_code error, std::size_t size) {
        if (!connection->owner) return;
        if (error) return lose(connection);

        connection->owner->raise(RECEIVED, std::string(connection->incoming.data(), size));
        read(connection);
    });
}

void Socket::write(const std::shared_ptr<Connection>& connection) {
    const auto first = asio::buffer(connection->outgoing.front());
    asio::async_write(connection->socket, first, [connection](std::error_code error, std::size_t) {
        if (!connection->owner || error) return;   // the reader hears of a lost connection, after the last bytes

        connection->outgoing.pop_front();
        if (!connection->outgoing.empty()) write(connection);
    });
}

void Socket::fail(const std::shared_ptr<Connection>& connection, std::error_code error) {
    Socket* owner = connection->owner;
    owner->close();
    owner->raise(FAILED, error.message());
}

void Socket::lose(const std::shared_ptr<Connection>& connection) {
    Socket* owner = connection->owner;
    owner->close();
    owner->raise(CLOSED);
}

}   // namespace zenka
