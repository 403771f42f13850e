// The channel runner as the game package sees it. The launcher makes it, starts the channel operator's SDK with it
// and hands it over together with the resource folder.
#pragma once

#include "runtime/base/callback.h"
#include "runtime/base/value.h"

#include <string>

namespace zenka {

// What getPlatformMain() gives: the channel's own object, of which the game needs one thing.
class IPlatformMain {
public:
    // Tells the channel who plays: roleId, roleName, roleLevel, serverId, serverName.
    virtual void submitData(const Value& role) = 0;

protected:
    ~IPlatformMain() = default;
};

class IPlatformRun {
public:
    virtual std::string getPlatformLoginURL() = 0;
    virtual IPlatformMain* getPlatformMain() = 0;
    virtual void setPlatform(const std::string& name) = 0;
    virtual void platformInit() = 0;
    virtual void platformLogin(const Callback<>& onSuccess) = 0;
    virtual Value userInfo() = 0;   // p: the channel's tag; u: its login ticket, after a login
    virtual void platformChangeLogin(const Callback<>& onSuccess) = 0;
    virtual void platformPay(const Value& order) = 0;
    virtual void gotoBuyProduct(const Value& order) = 0;
    virtual void platformExit() = 0;
    virtual bool getIf30MPatch() = 0;
    virtual void updateLevelPatch(const Callback<>& onDone) = 0;
    virtual void tracking(const std::string& name, bool flag = false) = 0;
    virtual std::string getVersion() = 0;

protected:
    ~IPlatformRun() = default;
};

}   // namespace zenka
