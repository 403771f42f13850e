// The chat: who connects says first who he is, then his lines go to those who may read them.
#pragma once

#include "runtime/base/value.h"

#include <functional>
#include <memory>
#include <string>

namespace zenka::server {

class Chat {
public:
    // What the chat has to know of the game.
    struct Game {
        std::function<std::string(const std::string& userId)> nameOf;   // as long as he is signed in on a game server
        std::function<int(const std::string& userId)> guildOf;          // 0: none
        std::function<void()> goesOn;                                   // every few seconds
    };
    explicit Chat(Game game);
    ~Chat();

    int port() const;
    void say(const std::function<Value()>& record);   // to everybody; the record is made on the chat's own thread
    // To one of them; the record as AMF3. The server's word waits until his chat is there, or until he signs in again,
    // which tells him everything. What others say is gone.
    void tell(int userId, const std::string& record);
    void bring(int userId, const std::string& record);
    void signsIn(int userId);
    void hangUp();   // on everybody

private:
    struct Parts;
    const std::unique_ptr<Parts> parts_;
};

}   // namespace zenka::server
