// The game servers: who is signed in where, what each player has, and the way of a call to its command.
#pragma once

#include "server/accounts.h"
#include "server/command.h"
#include "server/common.h"
#include "server/signature.h"

#include <cstdint>
#include <deque>

namespace zenka::server {

class Game {
public:
    Game(std::filesystem::path folder, const Accounts& accounts, SigningKeys keys, std::string defaultSession,
         std::function<double()> now);

    struct Call {
        int server = 0;
        std::string command;   // "action!method"
        std::string body;
        std::string upstreamMd5, upstream;   // the two headers that sign it
        std::string key;                     // a third one: the same whenever the client sends this very call again
        bool operator==(const Call&) const = default;
    };
    std::string answer(const Call& call);

    void restart();   // only what has been written down is still known

    struct Who {
        int server = 0, userId = 0;
    };
    Who latest() const { return latest_; }   // who has signed in last
    Who find(int userId) const;              // ... and he, if this one isn't there
    void change(Who who, const std::function<void(Player&)>& deed);
    std::string nameOf(const std::string& userId) const;   // empty if he is not signed in
    int guildOf(const std::string& userId);                // 0: none
    void goOn();                                           // whatever happens while nobody calls
    std::vector<Common::Letter> letters();                 // for the chat, each once

    std::vector<std::string> problems;   // what a real server would have written into its log

private:
    struct Session {
        Who who;
        std::int64_t token = 0;
        std::string name;
        int silence = 0;                                     // rounds of goOn() since he has called
        std::deque<std::pair<Call, std::string>> answered;   // the last ones, whose answers may have been lost
        std::size_t answeredSize = 0;

        void keep(const Call& call, const std::string& answer);
    };
    class Street;
    using Sessions = std::map<std::string, Session>;

    Session* sessionOf(const Value& asked);
    Value run(const Call& call, const Value& asked);
    Value login(const Call& call, const Value& asked);
    bool signedRightly(const Call& call, Session* session);
    Value act(Who who, const std::function<Value(Player&)>& deed);
    void meet(Who who, const std::function<void(Player&)>& deed);
    const Player look(Who who);
    void finishWriting() const;   // what a server that was killed has left
    void keepSessions() const;
    const std::string& stateOf(Who who);
    Common& commonOf(int server);
    std::filesystem::path fileOf(Who who) const;

    const std::filesystem::path folder_;
    const Accounts& accounts_;
    const SigningKeys keys_;
    const std::string defaultSession_;
    const std::function<double()> now_;
    Sessions sessions_;                                   // by what the client sends as "loginSession"
    std::map<std::pair<int, int>, std::string> states_;   // by server and player, as they were written down last
    std::map<int, Common> commons_;                       // by server
    Who latest_;
};

Value newPlayer(int userId, double now, bool settled);   // in handlers/login.cpp
int guildIdOf(const Player& player);                     // in handlers/guild.cpp; 0: none

}   // namespace zenka::server
