// Sends one call: signs it, and hands its reply on only if the server has accepted it. It lives until the end of that.
#pragma once

#include "game/remote/actionvo.h"
#include "runtime/module/module.h"

namespace zenka {

class HttpRemoteExecuter;

class NetCommand : public Command {
public:
    void run(ActionVo& action);

private:
    void onReply(const std::string& data);
    void onFailure(const std::string& reason);
    Value accepted(const std::string& data) const;

    Ref<ActionVo> action_;
    bool packed_ = false;
    Weak<HttpRemoteExecuter> request_;   // the request keeps the command, not the other way round
};

}   // namespace zenka
