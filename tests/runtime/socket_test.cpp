#include "runtime/net/socket.h"

#include "tests/support/outside.h"

#include <asio/ip/tcp.hpp>
#include <asio/read.hpp>
#include <asio/write.hpp>
#include <dlfcn.h>
#include <netdb.h>
#include <thread>

constexpr std::string_view LOST = "chat.test";
constexpr std::chrono::seconds PATIENCE(5);

// A name server that says nothing.
extern "C" int getaddrinfo(const char* host, const char* service, const addrinfo* hints, addrinfo** found) {
    static const auto ask = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    if (!host || host != LOST) return ask(host, service, hints, found);
    std::this_thread::sleep_for(PATIENCE);
    return EAI_AGAIN;
}

namespace zenka {

namespace {

// The chat: it says its name first, and comes back after every end, from within the very event.
class Chat : public Object {
public:
    Chat(Answers* answers, int port) : port(port), socket(make<Socket>(answers)) {
        listen(socket, Socket::CONNECTED, &Chat::onConnected);
        listen(socket, Socket::FAILED, &Chat::onFailed);
        listen(socket, Socket::RECEIVED, &Chat::onReceived);
        listen(socket, Socket::CLOSED, &Chat::onClosed);
        connect();
    }

    int port;
    int closed = 0, failed = 0;
    std::string received;
    Ref<Socket> socket;

private:
    void connect() { socket->connect("127.0.0.1", port); }
    void onConnected() {
        socket->send("I am ");
        socket->send("Meiying.");
    }
    void onFailed() {
        if (++failed < 3) connect();
    }
    void onReceived(const std::string& bytes) { received += bytes; }
    void onClosed() {
        ++closed;
        connect();
    }
};

}   // namespace

using SocketTest = Outside;

TEST_F(SocketTest, AChatIsLostAndComesBack) {
    asio::io_context line;
    asio::ip::tcp::acceptor acceptor(line, {asio::ip::address_v4::loopback(), 0});
    const std::string news(100'000, 'n');
    std::string greetings;
    std::jthread host([&] {
        for (int i = 0; i < 3; ++i) {
            auto socket = acceptor.accept();
            if (i == 2) acceptor.close();   // before he comes again
            std::string greeting(13, 0);
            asio::read(socket, asio::buffer(greeting));
            greetings += greeting;
            asio::write(socket, asio::buffer(news));
        }
    });

    Ref<Chat> chat = make<Chat>(answers, acceptor.local_endpoint().port());
    EXPECT_FALSE(chat->socket->connected());
    EXPECT_TRUE(until([&] { return chat->failed == 3; }));
    host.join();
    EXPECT_EQ(greetings, "I am Meiying.I am Meiying.I am Meiying.");
    EXPECT_EQ(chat->received.size(), 3 * news.size());
    EXPECT_EQ(chat->closed, 3);
    EXPECT_FALSE(answers->awaited());
}

// The system itself would wait for two minutes.
TEST_F(SocketTest, AHostThatDoesNotAnswerIsGivenUp) {
    asio::io_context line;
    asio::ip::tcp::acceptor busy(line, asio::ip::tcp::v4());
    busy.bind({asio::ip::address_v4::loopback(), 0});
    busy.listen(0);
    asio::ip::tcp::socket first(line);
    first.connect(busy.local_endpoint());   // and nobody else gets through

    const auto socket = make<Socket>(answers, 0.2);
    const auto ear = make<Ear>();
    ear->hear(socket, Socket::CONNECTED, "connected");
    ear->hear(socket, Socket::FAILED, "failed");
    socket->connect("127.0.0.1", busy.local_endpoint().port());
    EXPECT_TRUE(until([&] { return !answers->awaited(); }));
    EXPECT_EQ(ear->heard, "failed");
}

TEST_F(SocketTest, WhoLeavesDoesNotWaitForANameServer) {
    Ref<Socket> socket = make<Socket>(answers);
    socket->connect(std::string(LOST), 7208);
    answers->deliver(0.1);
    const auto left = std::chrono::steady_clock::now();
    socket = nullptr, answers = nullptr;
    freeReleased();
    EXPECT_LT(std::chrono::steady_clock::now() - left, PATIENCE / 2);
}

}   // namespace zenka
