/*
 * Turns the templates of the configuration into the addresses for signing in, registering and
 * entering a game server. update() has to run first, as the address methods for one's own account
 * join loginUrl_ with a template that it has read. A player with a runner enters a server through
 * an address derived from that runner's own instead.
 */
#include "game/account/loginconfig.h"

#include "runtime/device/program.h"
#include "runtime/device/settings.h"
#include "runtime/files/digest.h"
#include "runtime/files/xml.h"
#include "runtime/net/address.h"

#include <cmath>

namespace zenka::account {

void LoginConfig::update(std::string_view document) {
    // Parsing comes before the first assignment, so a DataError leaves the earlier values in
    // place.
    const pugi::xml_document configuration = readXml(document);
    const pugi::xml_node texts = configuration.document_element().child("resources");
    loginUrl_ = textOf(texts.child("loginUrl"));
    if (loginUrl_.empty()) loginUrl_ = setting("accountServer").asText();   // the installation knows it
    loginInterface_ = textOf(texts.child("loginInterface"));
    registerInterface_ = textOf(texts.child("registerInterface"));
    selectServerInterface_ = textOf(texts.child("selectServerInterface"));
}

std::string LoginConfig::getPlatformLoginURL(const std::string& userName, const std::string& password) const {
    return loginUrl_ + replace(loginInterface_, {{"userName", userName}, {"pwd", password}});
}

std::string LoginConfig::getRegisterURL(const std::string& userName, const std::string& password) const {
    const std::string time = numberText(std::floor(program()->loop->times->wall() * 1000));
    // The digest takes the plain name and password, while replace() encodes them for the address.
    // The same time text goes into both, so it is made once.
    const std::string key = md5(userName + password + time + setting("registerKey").asText());
    return loginUrl_ +
           replace(registerInterface_, {{"userName", userName}, {"pwd", password}, {"key", key}, {"time", time}});
}

std::string LoginConfig::getLoginServerURL(const std::string& userName, int serverId, const std::string& sessCode,
                                           IPlatformRun* runner) const {
    const Value values{{"userName", userName}, {"serverId", serverId}, {"sessionCode", sessCode}};
    if (!runner) return loginUrl_ + replace(selectServerInterface_, values);

    constexpr std::string_view LOGIN = "user!login.action";
    std::string base = runner->getPlatformLoginURL();
    // Read the extension before the erase below takes it away. "base/user!login.action" gives
    // "action" and leaves "base/", which becomes "base/user!gotogame.action" with the query behind
    // it.
    const std::string extension = base.substr(base.rfind('.') + 1);
    if (const auto at = base.find(LOGIN); at != std::string::npos) base.erase(at, LOGIN.size());
    return base + "user!gotogame." + extension + replace("?u=%userName%&sid=%serverId%&c=%sessionCode%", values);
}

std::string LoginConfig::replace(std::string address, const Value& values) {
    for (const auto& [name, value] : values.map()) {
        const std::string mark = "%" + name + "%", text = inAddress(value.asText());
        // The search goes on behind the inserted text, so a value that holds its own mark cannot
        // keep the loop going. Marks without a value stay as they are.
        for (auto at = address.find(mark); at != std::string::npos; at = address.find(mark, at + text.size()))
            address.replace(at, mark.size(), text);
    }
    return address;
}

}   // namespace zenka::account
