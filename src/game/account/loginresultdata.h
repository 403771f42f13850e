// What the account server has told about the player, and the account that this device remembers.
#pragma once

#include "runtime/base/object.h"
#include "runtime/files/secrets.h"
#include "runtime/files/store.h"

namespace zenka::account {

// One of the game servers.
class ServerVO : public Object {
public:
    void update(const Value& row);

    int serverID = 0;
    std::string serverName;
    std::string gameServerIP;   // the address of its calls; ends in "/"
    bool isOpen = false;
    int status = 0;   // the mark beside its name: 1 new, 2 much visited, 0 none
    std::string suffix;
    std::string chatServerIP;
    int chatPort = 0;
};

class LoginResultData : public Object {
public:
    LoginResultData();

    int code = -1;   // 0 once the way to a game server is open
    std::vector<Ref<ServerVO>> serverList;
    Ref<ServerVO> selectServerVO;   // the chosen one, if there is any
    std::string sessCode;
    std::vector<int> playedSid;   // servers on which the player has been, the latest first
    std::string time, sign;       // of the key to the game

    ServerVO* findServerVO(int id) const;

    // The saved account. Its password lies in the device's protected store.
    std::string userName() const { return getDataRromLocal("userName").asText(); }
    std::string passwrod() const;
    std::string userID() const { return getDataRromLocal("userID").asText(); }
    void setUserID(const std::string& id) { saveToLocal("userID", id); }
    void saveUserData(const std::string& userName, const std::string& passwrod);

    void saveToLocal(std::string_view key, const Value& value, bool writeNow = true);
    const Value& getDataRromLocal(std::string_view key) const { return store_[key]; }

private:
    Store store_;
    Secrets secrets_;
};

}   // namespace zenka::account
