#include "game/common/chatconfig.h"
#include "game/remote/zenkasocketservice.h"
#include "runtime/files/amf3.h"
#include "tests/game/remote/road.h"

#include <asio/ip/tcp.hpp>
#include <asio/read.hpp>
#include <asio/write.hpp>

namespace zenka {

namespace {

using asio::ip::tcp;

std::string lengthBytes(std::size_t length) {
    std::string bytes;
    for (const int shift : {24, 16, 8, 0}) bytes += static_cast<char>(length >> shift);
    return bytes;
}
std::string frame(const Value& record) {
    const std::string bytes = writeAmf3(record);
    return lengthBytes(bytes.size()) + bytes;
}
std::string line(const char* text) { return frame({{"channel", 1}, {"message", text}}); }
const std::string WELCOME = frame({{"channel", 0}});

// The chat server's side of the line, in the test's own hands.
class ChatHost {
public:
    explicit ChatHost(int port = 0) : acceptor_(context_, tcp::endpoint(asio::ip::address_v4::loopback(), port)) {
        acceptor_.non_blocking(true);
    }
    int port() const { return acceptor_.local_endpoint().port(); }
    bool accepted() {
        std::error_code error;
        line_ = tcp::socket(context_);
        acceptor_.accept(line_, error);
        if (!error) heard_.clear(), line_.non_blocking(true);
        return !error;
    }
    void say(const std::string& bytes) { asio::write(line_, asio::buffer(bytes)); }
    void hangUp() { line_.close(); }

    // What the client has sent so far.
    std::vector<Value> heard() {
        std::error_code none;
        asio::read(line_, asio::dynamic_buffer(heard_), asio::transfer_at_least(1), none);
        std::vector<Value> records;
        for (std::string_view rest = heard_; rest.size() >= 6;) {
            const std::size_t length = static_cast<unsigned char>(rest[2]) << 8 | static_cast<unsigned char>(rest[3]);
            EXPECT_EQ(rest.substr(4, 2), std::string_view("\0\0", 2));
            if (rest.size() < 6 + length) break;
            records.push_back(readAmf3(rest.substr(6, length)));
            rest.remove_prefix(6 + length);
        }
        return records;
    }

private:
    asio::io_context context_;
    tcp::acceptor acceptor_;
    tcp::socket line_{context_};
    std::string heard_;
};

class ChatLine : public Road {
protected:
    ChatLine() {
        ZenkaConfig::getInstance()->SOCKET_HOST = "127.0.0.1";
        ZenkaConfig::getInstance()->SOCKET_PORT = host->port();
        root->map<IZenkaSocketService, ZenkaSocketService>();
        chat = root->get<IZenkaSocketService>();
        listener = make<Listener>(root->everywhere.get());
        const auto login = make<DataModel>();
        login->userId = "7";
        chat->loginMode(login);
    }
    void TearDown() override {
        listener = nullptr;
        Road::TearDown();
    }

    struct Listener : Object {
        explicit Listener(Object* everywhere) {
            listen(everywhere, NetSocketEvent::RESPONSE_SOCKET_DATA, &Listener::hear);
        }
        void hear(DataModel& record) { heard.emplace_back(&record); }
        std::vector<Ref<DataModel>> heard;
    };
    std::string texts() const {
        std::string all;
        for (const auto& record : listener->heard) all += record->message + " ";
        return all;
    }
    void say(const char* text) {
        const auto record = make<DataModel>();
        record->channel = 1;
        record->message = text;
        chat->netCall(*record);
    }
    void expectLogin() {
        ASSERT_TRUE(until([&] { return host->accepted(); }));
        ASSERT_TRUE(until([&] { return !host->heard().empty(); }));
        EXPECT_EQ(host->heard()[0]["userId"], "7");
        EXPECT_EQ(host->heard()[0]["channel"], 0);
    }

    std::unique_ptr<ChatHost> host = std::make_unique<ChatHost>();
    IZenkaSocketService* chat;
    Ref<Listener> listener;
};

}   // namespace

TEST_F(ChatLine, SaysFirstWhoIsThereAndHoldsBackTheRestUntilItIsKnown) {
    say("early");
    chat->startConnect();
    expectLogin();
    say("still early");
    for (int i = 0; i < 5; ++i) turn();
    EXPECT_EQ(host->heard().size(), 1u);

    host->say(WELCOME);
    ASSERT_TRUE(until([&] { return host->heard().size() == 3; }));
    say("now");
    ASSERT_TRUE(until([&] { return host->heard().size() == 4; }));
    EXPECT_EQ(host->heard()[1]["message"], "early");
    EXPECT_EQ(host->heard()[2]["message"], "still early");
    EXPECT_EQ(host->heard()[3]["message"], "now");
    EXPECT_EQ(host->heard()[3]["duifangGenderType"], 1);
}

TEST_F(ChatLine, RecordsSurviveHoweverTheirBytesAreCut) {
    chat->startConnect();
    expectLogin();
    const std::string garbled = lengthBytes(3) + "\x0a\x7f\x7f";
    const std::string all = line("a") + line("b") + garbled + line("") + line("c") + line("d");
    for (const std::size_t piece : {all.size(), std::size_t(1), std::size_t(3), std::size_t(40)}) {
        listener->heard.clear();
        for (std::size_t at = 0; at < all.size(); at += piece) {
            host->say(all.substr(at, piece));
            if (piece > 1) turn();
        }
        ASSERT_TRUE(until([&] { return listener->heard.size() == 5; }));
        EXPECT_EQ(texts(), "a b  c d ");
        EXPECT_EQ(listener->heard[0]->duifangGenderType, 0) << "what the server leaves out is 0";
    }
}

TEST_F(ChatLine, ComesBackAfterTheServerHasAndBeginsAnew) {
    chat->startConnect();
    expectLogin();
    host->say(WELCOME + line("half a record").substr(0, 20));
    ASSERT_TRUE(until([&] { return listener->heard.size() == 1; }));

    const int port = host->port();
    host = nullptr;   // the server goes: the first tries find nobody
    ASSERT_TRUE(until([&] { return listener->heard.size() == 2; }));
    EXPECT_EQ(texts(), " 聊天服务器已断开！ ");
    EXPECT_EQ(listener->heard[1]->channel, ChatConfig::SYSTEM_CHANNEL);
    EXPECT_EQ(listener->heard[1]->msgType, port);
    ASSERT_TRUE(until([&] { return !chat->connecting(); }));
    say("are you there?");

    host = std::make_unique<ChatHost>(port);
    say("hello?");
    expectLogin();
    host->say(WELCOME + line("welcome back"));
    ASSERT_TRUE(until([&] { return host->heard().size() == 3; }));
    EXPECT_EQ(host->heard()[1]["message"], "are you there?");
    EXPECT_TRUE(texts().ends_with("welcome back "));
}

TEST_F(ChatLine, WhatWasSaidIntoADeadLineIsSaidAgainOnce) {
    chat->startConnect();
    expectLogin();
    host->say(WELCOME);
    ASSERT_TRUE(until([&] { return !listener->heard.empty(); }));
    say("heard");
    ASSERT_TRUE(until([&] { return host->heard().size() == 2; }));
    host->say(line("heard"));
    ASSERT_TRUE(until([&] { return listener->heard.size() == 2; }));
    say("lost");
    for (int i = 0; i < 2; ++i) {
        host->hangUp();
        expectLogin();
        host->say(WELCOME + line("back"));
        ASSERT_TRUE(until([&] { return texts().ends_with("back "); }));
        ASSERT_TRUE(until([&] { return host->heard().size() == (i == 0 ? 2u : 1u); }));
        if (i == 0) EXPECT_EQ(host->heard()[1]["message"], "lost");
        listener->heard.clear();
    }
}

TEST_F(ChatLine, ARecordThatIsTooLongEndsTheConnection) {
    chat->startConnect();
    expectLogin();
    host->say(line("a") + lengthBytes(0x80000000) + "xx");
    expectLogin();   // a new one
    host->say(line("b"));
    ASSERT_TRUE(until([&] { return listener->heard.size() == 3; }));
    EXPECT_EQ(texts(), "a 聊天服务器已断开！ b ");
    EXPECT_EQ(trace.size(), 1u);
    trace.clear();
}

TEST_F(ChatLine, StaysAwayWhenToldToUntilSomebodyWantsToTalk) {
    chat->startConnect();
    expectLogin();
    host->say(WELCOME);
    ASSERT_TRUE(until([&] { return !listener->heard.empty(); }));
    chat->stopConnect();
    host->hangUp();
    ASSERT_TRUE(until([&] { return listener->heard.size() == 2; }));
    root->everywhere->raise(NetMEvent::SYS_NET_REMOTE_ANSWERED, *make<ActionVo>());
    for (int i = 0; i < 2000; ++i) turn();   // more than a minute
    EXPECT_FALSE(chat->connecting());
    EXPECT_FALSE(host->accepted());

    say("hello?");
    expectLogin();
}

// As a balancer does when the server behind it is down.
TEST_F(ChatLine, AHostThatHangsUpOnEverybodyIsNotBesieged) {
    chat->startConnect();
    int guests = 0;
    for (int i = 0; i < 500; ++i) {
        turn();
        if (host->accepted()) ++guests, host->hangUp();
    }
    EXPECT_LE(guests, 11);
}

}   // namespace zenka
