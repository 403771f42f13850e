// Several players of one game server, each with calls of his own.
#pragma once

#include "tests/server/local.h"

namespace zenka {

class Several : public Local {
protected:
    struct Somebody {
        std::string userId, session;
        int id = 0;
    };
    Somebody comes(const char* ticket) {
        ZenkaConfig::getInstance()->loginSession = latest_;   // whose calls the road counts
        const Value login = enter(ticket);
        latest_ = ZenkaConfig::getInstance()->loginSession;
        local->player([](Player& player) { player.earn(server::money::GOLD, 1'000'000); });
        return {ZenkaConfig::getInstance()->userId, ZenkaConfig::getInstance()->loginSession,
                login["UserInfo"]["userId"].asInt()};
    }
    Value as(const Somebody& who, std::string_view key, const Value& params = Value::Map()) {
        ZenkaConfig::getInstance()->userId = who.userId;
        ZenkaConfig::getInstance()->loginSession = who.session;
        return call(key, params);
    }
    int refusal(const Somebody& who, std::string_view key, const Value& params = Value::Map()) {
        return as(who, key, params)["f"].asInt();
    }

private:
    std::string latest_;
};

}   // namespace zenka
