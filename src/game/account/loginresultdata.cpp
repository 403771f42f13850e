/*
 * Keeps the server rows and the remembered account. The password goes to secrets_ and the other
 * saved values to store_, and a failed write is only traced, so callers carry on.
 */
#include "game/account/loginresultdata.h"

#include "runtime/base/errors.h"
#include "runtime/device/program.h"

#include <algorithm>

namespace zenka::account {

void ServerVO::update(const Value& row) {
    serverID = row["id"].asInt();
    serverName = row["name"].asText();
    // The slash is added unconditionally, so the row has to bring the address without one.
    gameServerIP = row["server"].asText() + "/";
    isOpen = row["isOpen"] == 1;
    status = row["status"].asInt();
    suffix = row["suffix"].asText();
    chatServerIP = row["cIp"].asText();
    chatPort = row["cPort"].asInt();
}

LoginResultData::LoginResultData()
    : store_(program()->dataFolder, "com.brontal.QXGame"), secrets_(program()->dataFolder + "secrets") {}

// Gives null for an unknown id. The list keeps ownership, so hold a Ref to use the server beyond
// it.
ServerVO* LoginResultData::findServerVO(int id) const {
    const auto found = std::ranges::find(serverList, id, &ServerVO::serverID);
    return found == serverList.end() ? nullptr : found->get();
}

std::string LoginResultData::passwrod() const { return secrets_.get("passwrod"); }

// Two empty texts forget the account, as LoginZenka does when the player switches.
void LoginResultData::saveUserData(const std::string& userName, const std::string& passwrod) {
    saveToLocal("userName", userName);
    if (!secrets_.set("passwrod", passwrod)) writeTrace("the disk refuses the saved password");
}

void LoginResultData::saveToLocal(std::string_view key, const Value& value, bool writeNow) {
    // The value is set before the write, which writeNow = false leaves to a later save.
    store_.set(key, value);
    if (writeNow && !store_.save()) writeTrace("the disk refuses the saved account");
}

}   // namespace zenka::account
