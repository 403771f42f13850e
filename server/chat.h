// The chat: who connects says first who he is, then his lines go to those who may read them.
#pragma once

#include "runtime/base/value.h"

#include <functional>
#include <memory>
#include <string>

namespace zenka::server {

class Chat {
public:
    // Who asks for a player's name gets it as long as he is signed in on a game server.
    explicit Chat(std::function<std::string(const std::string& userId)> nameOf);
    ~Chat();

    int port() const;
    void say(const std::function<Value()>& record);   // to everybody; the record is made on the chat's own thread
    void tell(const std::string& userId, const std::string& tip);   // the server's word to one of them: "omoney,60,2"
    void hangUp();                                                  // on everybody

private:
    struct Parts;
    const std::unique_ptr<Parts> parts_;
};

}   // namespace zenka::server
