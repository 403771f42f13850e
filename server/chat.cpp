#include "server/chat.h"

#include "runtime/files/amf3.h"
#include "server/people.h"

#include <asio.hpp>
#include <deque>
#include <list>
#include <map>
#include <thread>

namespace zenka::server {

using asio::ip::tcp;

namespace {

constexpr int LOGIN = 0, WORLD = 1, PRIVATE = 2, GUILD = 12;   // channels
constexpr int WITHOUT_NAMES = 3;                               // a kind of line
constexpr std::size_t HEAD = 6;                                // the length, then two bytes of nothing
constexpr std::uint32_t LONGEST = 1 << 16;
constexpr std::size_t MOST_UNREAD = 1 << 20;   // bytes that wait for a guest; whoever reads no faster has to go
constexpr std::size_t MOST_MISSED = 1000;      // words that wait for a player who has no chat; the first ones go

struct Guest : std::enable_shared_from_this<Guest> {
    explicit Guest(tcp::socket socket) : socket(std::move(socket)) {}

    tcp::socket socket;
    std::array<unsigned char, HEAD> head{};
    std::string body;
    std::string userId, name;   // empty until he has said who he is
    bool isOfNow = false;       // his window has opened since he signed in last

    void send(const Value& record) { sendBytes(writeAmf3(record)); }
    void sendBytes(const std::string& bytes) {
        std::string frame;
        for (int shift = 24; shift >= 0; shift -= 8) frame += static_cast<char>(bytes.size() >> shift & 255);
        unread.push_back(frame + bytes);
        unreadBytes += unread.back().size();
        if (unreadBytes > MOST_UNREAD) hangUp();
        else if (unread.size() == 1) write();
    }
    void hangUp() {   // whoever listens to him takes him off the list
        std::error_code none;
        socket.close(none);
    }
    void sayGoodbye() {   // after the last word: it counts as heard, and nobody would say it again
        leaves = true;
        if (unread.empty()) hangUp();
    }

private:
    void write() {
        asio::async_write(socket, asio::buffer(unread.front()),
                          [this, self = shared_from_this()](std::error_code error, std::size_t size) {
                              if (error) return hangUp();
                              unread.pop_front(), unreadBytes -= size;
                              if (!unread.empty()) write();
                              else if (leaves) hangUp();
                          });
    }

    std::deque<std::string> unread;
    std::size_t unreadBytes = 0;
    bool leaves = false;
};

// What players may say, in texts and numbers. All else that a record can hold is the server's own word.
Value lineOf(const Guest& from, const Value& said) {
    const Value line{{"userId", from.userId}, {"userName", from.name}};
    for (const char* const field :
         {"channel", "message", "genderType", "duifangUserId", "duifangUserName", "duifangGenderType"})
        if (const auto kind = said[field].kind(); kind == Value::TEXT || kind == Value::NUMBER)
            line.set(field, said[field]);
    return line;
}

}   // namespace

struct Chat::Parts {
    explicit Parts(Chat::Game game) : game(std::move(game)) {}

    void accept() {
        acceptor.async_accept([this](std::error_code error, tcp::socket socket) {
            if (error) return;
            listen(guests.emplace_back(std::make_shared<Guest>(std::move(socket))));
            accept();
        });
    }
    void listen(const std::shared_ptr<Guest>& guest) {
        asio::async_read(guest->socket, asio::buffer(guest->head), [this, guest](std::error_code error, std::size_t) {
            std::uint32_t length = 0;
            for (int i = 0; i < 4; ++i) length = length << 8 | guest->head[static_cast<std::size_t>(i)];
            if (error || length > LONGEST) return leave(guest);
            guest->body.resize(length);
            asio::async_read(guest->socket, asio::buffer(guest->body), [this, guest](std::error_code cut, std::size_t) {
                if (cut || !guest->socket.is_open()) return leave(guest);
                try {
                    hear(*guest, readAmf3(guest->body));
                } catch (const std::exception&) {   // nobody's line ends the chat
                    return leave(guest);
                }
                listen(guest);
            });
        });
    }
    void leave(const std::shared_ptr<Guest>& guest) {
        guest->hangUp();
        guests.remove(guest);
    }

    void hear(Guest& from, const Value& record) {
        const int channel = record["channel"].asInt();
        if (channel == LOGIN) {
            from.userId = record["userId"].asText();
            from.name = game.nameOf(from.userId);
            if (from.name.empty()) throw DataError("nobody has signed in with this name");
            from.isOfNow = true;
            from.send(
                {{"channel", LOGIN}, {"userId", from.userId}, {"userName", from.name}, {"message", "灯给你留着。"}});
            for (const std::string& word : std::exchange(missed[from.userId], {})) from.sendBytes(word);
            return;
        }
        if (from.name.empty()) throw DataError("a line comes before its writer");
        for (const auto& guest : guests)   // they may have another one since they came in
            if (const std::string name = game.nameOf(guest->userId); !name.empty()) guest->name = name;
        const Value line = lineOf(from, record);
        const int guild = channel == GUILD ? game.guildOf(from.userId) : 0;
        bool isThere = false;   // with whom he talks
        for (const auto& to : guests) {
            const bool isPartner = channel == PRIVATE && !to->name.empty() &&
                                   (record["duifangUserId"] == to->userId || record["duifangUserName"] == to->name);
            const bool may = channel == WORLD || (guild != 0 && guild == game.guildOf(to->userId)) || isPartner ||
                             (channel == PRIVATE && to.get() == &from);
            if (may && !to->name.empty()) to->send(line);
            isThere = isThere || isPartner;
        }
        const int partner = record["duifangUserId"].asInt();
        if (channel == PRIVATE && !isThere && !isOneOfThem(partner))
            from.send({{"channel", PRIVATE}, {"msgType", WITHOUT_NAMES}, {"message", "他不在家，这句话没人听见。"}});
        if (channel == PRIVATE && isOneOfThem(partner))
            from.send({{"channel", PRIVATE},
                       {"userId", std::to_string(partner)},
                       {"userName", server::nameOf(partner)},
                       {"duifangUserId", from.userId},
                       {"duifangUserName", from.name},
                       {"message", answerOf(partner, record["message"].asText())}});
    }

    // Whether he is there: not if only an older window of his has heard it.
    bool bring(const std::string& userId, const std::string& record) {
        bool isHeard = false;
        for (const auto& guest : guests)
            if (!guest->name.empty() && guest->userId == userId && guest->socket.is_open()) {
                guest->sendBytes(record);
                isHeard = isHeard || guest->isOfNow;
            }
        return isHeard;
    }

    void goOn() {
        clock.expires_after(std::chrono::seconds(2));
        clock.async_wait([this](std::error_code error) {
            if (error) return;
            game.goesOn();
            goOn();
        });
    }

    const Chat::Game game;
    asio::io_context context;
    asio::steady_timer clock{context};
    tcp::acceptor acceptor{context, {asio::ip::address_v4::loopback(), 0}};
    std::list<std::shared_ptr<Guest>> guests;
    std::map<std::string, std::deque<std::string>>
        missed;   // of players who have signed in without a chat, by their id
    std::thread thread;
};

Chat::Chat(Game game) : parts_(std::make_unique<Parts>(std::move(game))) {
    parts_->accept();
    parts_->goOn();
    parts_->thread = std::thread([this] { parts_->context.run(); });
}

Chat::~Chat() {
    parts_->context.stop();
    parts_->thread.join();
}

int Chat::port() const { return parts_->acceptor.local_endpoint().port(); }

void Chat::say(const std::function<Value()>& record) {
    asio::post(parts_->context, [this, record] {
        const Value made = record();
        for (const auto& guest : parts_->guests)
            if (!guest->name.empty()) guest->send(made);
    });
}

void Chat::tell(int userId, const std::string& record) {
    asio::post(parts_->context, [this, id = std::to_string(userId), record] {
        if (parts_->bring(id, record)) return;
        auto& words = parts_->missed[id];
        words.push_back(record);
        if (words.size() > MOST_MISSED) words.pop_front();
    });
}

void Chat::bring(int userId, const std::string& record) {
    asio::post(parts_->context, [this, id = std::to_string(userId), record] { parts_->bring(id, record); });
}

void Chat::signsIn(int userId) {
    asio::post(parts_->context, [this, id = std::to_string(userId)] {
        parts_->missed.erase(id);
        for (const auto& guest : parts_->guests)
            if (guest->userId == id) guest->isOfNow = false;
    });
}

void Chat::hangUp() {
    asio::post(parts_->context, [this] {
        for (const auto& guest : parts_->guests) guest->sayGoodbye();
    });
}

}   // namespace zenka::server
