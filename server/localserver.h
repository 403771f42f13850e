// The game's servers on this machine, for ./play and for tests: update files, accounts, game servers and chat, on free
// loopback ports. They run on threads of their own; every function here may be called from anywhere.
#pragma once

#include "server/player.h"

#include <functional>
#include <memory>
#include <set>
#include <string>
#include <vector>

namespace zenka::server {

struct Folders {
    std::string assets;    // settings.json and tables/; each ends in "/"
    std::string data;      // accounts and players are kept here
    std::string updates;   // what the update server has; may be missing
    std::string install;   // learns the addresses, if it is named
};

// What can go wrong on the way, once for each time that it is asked for.
enum class Trouble {
    SILENCE,     // no answer as long as the server runs
    BREAK_OFF,   // half of the answer
    NOTHING,     // an empty one
    NO_JSON,
    FAILURE,   // "s" is not "0"
};

class LocalServer {
public:
    explicit LocalServer(const Folders& folders);
    ~LocalServer();

    std::string url(const std::string& path) const;   // "/zenkalogin/", "/QXUpdate", "/game1/"
    int chatPort() const;

    // Tests that turn the clock by hand say what time it is; otherwise the machine does.
    void setTime(double seconds);

    // The path is any part of the address: "market!buy", "gotogame", "verstions.xml".
    void trouble(const std::string& path, Trouble trouble);
    bool hasTrouble() const;                             // not everybody has met his yet
    void refuse(const std::string& command, int code);   // the next call of it
    void setDelay(double seconds);                       // of every answer
    bool isHolding() const;                              // somebody's call has come, and waits for its delay
    void setReachable(bool reachable);                   // false: whoever calls is turned away
    void restart();                                      // what is not written down, it knows no more

    void goOn();   // what happens by itself every few seconds; tests' clocks may run past it

    // Who comes for the first time is a beginner, or of level 25 with nearly everything open.
    void setSettled(bool settled);
    // The player who signed in last, or another one who is signed in.
    void player(const std::function<void(Player&)>& deed, int userId = 0);
    // What such deeds have changed since he signed in, and his client cannot know: "UserInfo.userMoney", "HeroList" ...
    std::set<std::string> changedByHand() const;
    void say(const std::function<Value()>& record);   // a chat record, to everybody

    struct Call {
        std::string command, asked, answered;   // as JSON
    };
    std::vector<Call> calls(const std::string& command = "") const;   // the latest; all, or those of one command
    std::vector<std::string> problems() const;   // unknown commands, wrong signatures, faulty handlers

private:
    struct Parts;
    const std::unique_ptr<Parts> parts_;
};

}   // namespace zenka::server
