// The account server: registers players, signs them in, lists the game servers and gives out the key to one of them.
#pragma once

#include "runtime/base/value.h"

#include <filesystem>
#include <functional>
#include <map>
#include <string>

namespace zenka::server {

std::string randomText();   // 32 hexadecimal digits that nobody can guess

class Accounts {
public:
    struct Address {
        std::string url;   // of this server, without a "/" at its end
        std::string chatHost;
        int chatPort = 0;
    };

    // The folder keeps the accounts. The register key is the one that the client signs a registration with.
    Accounts(std::filesystem::path folder, std::string registerKey, Address address, std::function<double()> now);

    // All three answer with the whole reply, whose "code" is 0 if it went well.
    Value registerPlayer(const std::string& name, const std::string& password, const std::string& key,
                         const std::string& time);
    Value login(const std::string& name, const std::string& password);
    Value channelLogin(const std::string& channel, const std::string& ticket);
    Value goToGame(const std::string& name, int serverId, const std::string& session);

    // The id of this account, if it has this ticket of the channel and has played on that server. 0 if not.
    int payer(const std::string& name, const std::string& ticket, int serverId) const;
    // What a game server asks when somebody comes with a key. 0 if the key is not ours or too old.
    int keyHolder(const Value& asked) const;

    static constexpr double SESSION_LASTS = 3600, KEY_LASTS = 24 * 3600;   // seconds

private:
    Value signedIn(const std::string& name);
    Value add(const std::string& name);
    std::string keySign(const std::string& userId, const std::string& time, const std::string& serverId) const;
    void save() const;

    const std::filesystem::path file_;
    const std::string registerKey_;
    const Address address_;
    const std::function<double()> now_;
    Value all_;   // "secret", "lastId", "accounts" by name

    struct Session {
        std::string code;
        double since = 0;
    };
    std::map<std::string, Session> sessions_;   // by name, the latest
};

}   // namespace zenka::server
