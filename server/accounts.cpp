#include "server/accounts.h"

#include "runtime/files/digest.h"
#include "runtime/files/file.h"
#include "runtime/files/json.h"

#include <algorithm>
#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>

namespace zenka::server {

namespace {

constexpr int ROUNDS = 100'000;           // of hashing a password
constexpr std::size_t NAME_LENGTH = 48;   // in bytes: the form takes twelve letters

constexpr int GOOD = 0, NO_SUCH_USER = 1, WRONG_PASSWORD = 2;             // of a login
constexpr int TAKEN = 1, BAD_NAME = 2, WRONG_SIGNATURE = 4;               // of a registration
constexpr int SESSION_ENDED = 1, NO_SUCH_SERVER = 2, SERVER_CLOSED = 3;   // of the way to a game server

// Marks beside a server's name: 1 new, 2 full of people.
const struct {
    int id;
    const char* name;
    bool open;
    int status;
} SERVERS[] = {
    {1, "檐下一区", true, 1}, {2, "灯市二区", true, 2}, {3, "旧货山三区", true, 0}, {4, "砚山四区", false, 0}};

std::string spelled(const unsigned char* bytes, std::size_t size) {
    std::string text;
    for (std::size_t i = 0; i < size; ++i)
        for (const int half : {bytes[i] >> 4, bytes[i] & 15}) text += "0123456789abcdef"[half];
    return text;
}

std::string hashed(const std::string& password, const std::string& salt) {
    unsigned char hash[32];
    PKCS5_PBKDF2_HMAC(password.data(), static_cast<int>(password.size()),
                      reinterpret_cast<const unsigned char*>(salt.data()), static_cast<int>(salt.size()), ROUNDS,
                      EVP_sha256(), sizeof hash, hash);
    return spelled(hash, sizeof hash);
}

bool same(const std::string& a, const std::string& b) {
    return a.size() == b.size() && CRYPTO_memcmp(a.data(), b.data(), a.size()) == 0;
}

bool isName(const std::string& name) {
    return !name.empty() && name.size() <= NAME_LENGTH && std::none_of(name.begin(), name.end(), [](char letter) {
        return static_cast<unsigned char>(letter) <= ' ' || letter == 127 ||
               std::string_view("\"'<>&%\\/=?#").find(letter) != std::string_view::npos;
    });
}

}   // namespace

std::string randomText() {
    unsigned char bytes[16];
    if (RAND_bytes(bytes, sizeof bytes) != 1) throw std::runtime_error("the system has no random numbers");
    return spelled(bytes, sizeof bytes);
}

Accounts::Accounts(std::filesystem::path folder, std::string registerKey, Address address, std::function<double()> now)
    : file_(folder / "accounts.json"), registerKey_(std::move(registerKey)), address_(std::move(address)),
      now_(std::move(now)) {
    if (const auto kept = readOwnFile(file_)) all_ = readJson(*kept, file_);
    else all_ = {{"secret", randomText()}, {"lastId", 10000}, {"accounts", Value::Map()}};
}

void Accounts::save() const {
    if (!replaceFile(file_, writeJson(all_), 0600)) throw std::runtime_error("the accounts cannot be written down");
}

Value Accounts::add(const std::string& name) {
    all_.set("lastId", all_["lastId"].asInt() + 1);
    const Value account{{"id", all_["lastId"]}, {"played", Value::List()}};
    all_["accounts"].set(name, account);
    return account;
}

Value Accounts::registerPlayer(const std::string& name, const std::string& password, const std::string& key,
                               const std::string& time) {
    if (!same(key, md5(name + password + time + registerKey_))) return {{"code", WRONG_SIGNATURE}};
    if (!isName(name) || password.empty()) return {{"code", BAD_NAME}};
    if (all_["accounts"][name].has()) return {{"code", TAKEN}};

    const Value account = add(name);
    account.set("salt", randomText());
    account.set("hash", hashed(password, account["salt"].asText()));
    save();
    const std::string session = randomText();
    sessions_[name] = {session, now_()};
    return {{"code", GOOD}, {"user", {{"sessCode", session}, {"username", name}}}};
}

Value Accounts::login(const std::string& name, const std::string& password) {
    const Value account = all_["accounts"][name];
    if (!account["hash"].has()) return {{"code", NO_SUCH_USER}};   // those of a channel have no password
    if (!same(hashed(password, account["salt"].asText()), account["hash"].asText())) return {{"code", WRONG_PASSWORD}};
    return signedIn(name);
}

// The channel's operator has checked who it is; his ticket stands for the player and is as secret as a password.
Value Accounts::channelLogin(const std::string& channel, const std::string& ticket) {
    if (ticket.empty()) return {{"code", NO_SUCH_USER}};
    const std::string name = channel + "_" + md5(ticket).substr(0, 12);
    if (!all_["accounts"][name].has()) {
        add(name);
        save();
    }
    return signedIn(name);
}

int Accounts::payer(const std::string& name, const std::string& ticket, int serverId) const {
    const Value account = all_["accounts"][name], played = account["played"];
    const bool isHis = !ticket.empty() && name.ends_with("_" + md5(ticket).substr(0, 12)),
               playsThere = std::ranges::count(played.list(), Value(serverId)) > 0;
    return isHis && playsThere ? account["id"].asInt() : 0;
}

Value Accounts::signedIn(const std::string& name) {
    const std::string session = randomText();
    sessions_[name] = {session, now_()};
    Value::List servers;
    for (const auto& server : SERVERS)
        servers.push_back({{"id", server.id},
                           {"name", server.name},
                           {"isOpen", server.open ? 1 : 0},
                           {"status", server.status},
                           {"server", address_.url + "/game" + std::to_string(server.id)},
                           {"suffix", "action"},
                           {"cIp", address_.chatHost},
                           {"cPort", address_.chatPort}});
    const Value played = all_["accounts"][name]["played"];
    const std::string playedSid = played.list().empty() ? "" : writeJson(played);
    return {{"code", GOOD},
            {"user", {{"sessCode", session}, {"username", name}, {"playedSid", playedSid}}},
            {"servers", servers}};
}

Value Accounts::goToGame(const std::string& name, int serverId, const std::string& session) {
    const auto known = sessions_.find(name);
    if (known == sessions_.end() || !same(known->second.code, session) || now_() - known->second.since > SESSION_LASTS)
        return {{"code", SESSION_ENDED}};
    const auto server =
        std::find_if(std::begin(SERVERS), std::end(SERVERS), [&](auto& each) { return each.id == serverId; });
    if (server == std::end(SERVERS)) return {{"code", NO_SUCH_SERVER}};
    if (!server->open) return {{"code", SERVER_CLOSED}};

    const Value account = all_["accounts"][name];
    Value::List played{serverId};   // the latest comes first
    const Value before = account["played"];
    for (const Value& each : before.list())
        if (each != serverId) played.push_back(each);
    account.set("played", played);
    save();

    const std::string userId = account["id"].asText(), time = std::to_string(static_cast<long long>(now_() * 1000));
    const std::string id = std::to_string(serverId);
    return {{"code", GOOD},
            {"userName", name},
            {"user", {{"username", name}}},
            {"k",
             "userId=" + userId + "&time=" + time + "&serverId=" + id + "&pf=zenka&sign=" + keySign(userId, time, id)}};
}

std::string Accounts::keySign(const std::string& userId, const std::string& time, const std::string& serverId) const {
    const std::string secret = all_["secret"].asText(), text = userId + "&" + time + "&" + serverId;
    unsigned char sum[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    HMAC(EVP_sha256(), secret.data(), static_cast<int>(secret.size()),
         reinterpret_cast<const unsigned char*>(text.data()), text.size(), sum, &size);
    return spelled(sum, size);
}

int Accounts::keyHolder(const Value& asked) const {
    const std::string right = keySign(asked["userId"].asText(), asked["time"].asText(), asked["serverId"].asText());
    if (!same(asked["sign"].asText(), right) || now_() - asked["time"].asNumber() / 1000 > KEY_LASTS) return 0;
    return asked["userId"].asInt();
}

}   // namespace zenka::server
