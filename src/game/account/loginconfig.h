// Where the account server is and how it is asked, as "loginConfig.xml" spells it.
#pragma once

#include "handover/iplatformrun.h"

#include <string_view>

namespace zenka::account {

class LoginConfig {
public:
    void update(std::string_view document);   // raises a DataError if it is no XML

    // The sign-in with an account of one's own; the channel's address has the same name in its runner.
    std::string getPlatformLoginURL(const std::string& userName, const std::string& password) const;
    std::string getRegisterURL(const std::string& userName, const std::string& password) const;
    // To a game server. Players of a channel go by their channel's address.
    std::string getLoginServerURL(const std::string& userName, int serverId, const std::string& sessCode,
                                  IPlatformRun* runner = nullptr) const;

    // Fills in each %name% of the template for which there is a value.
    static std::string replace(std::string address, const Value& values = {});

private:
    std::string loginUrl_;   // ends in "/"
    std::string loginInterface_, registerInterface_, selectServerInterface_;
};

}   // namespace zenka::account
