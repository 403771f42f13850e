#include "server/localserver.h"

#include "game/common/refusal.h"
#include "runtime/files/amf3.h"
#include "runtime/files/file.h"
#include "runtime/files/json.h"
#include "runtime/files/xml.h"
#include "server/chat.h"
#include "server/game.h"
#include "server/payments.h"

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <deque>
#include <fstream>
#include <future>
#include <httplib.h>
#include <mutex>
#include <sstream>
#include <sys/socket.h>
#include <thread>

namespace zenka::server {

namespace fs = std::filesystem;
using httplib::Request;
using httplib::Response;

namespace {

constexpr const char* HOST = "127.0.0.1";
constexpr const char* JSON = "application/json; charset=utf-8";
constexpr std::string_view LOGIN_SERVER = "loginServer_kv";            // the channel's, in platformConfig.xml
constexpr std::size_t LONGEST_CALL = 1 << 20, KEPT_CALLS = 16 << 20;   // bytes
constexpr int MOST_AT_THE_DOOR = 128;   // whoever comes when it is full tries again a second later

// A thread for each connection, so that those that never end their request hold up nobody.
class Conversations : public httplib::TaskQueue {
    using Taken = decltype(std::declval<httplib::TaskQueue&>().enqueue({}));   // newer ones ask whether there was room

public:
    Taken enqueue(std::function<void()> talk) override {
        std::erase_if(all_,
                      [](auto& each) { return each.wait_for(std::chrono::seconds(0)) == std::future_status::ready; });
        all_.push_back(std::async(std::launch::async, std::move(talk)));
        return static_cast<Taken>(true);
    }
    void shutdown() override { all_.clear(); }   // waits for them

private:
    std::vector<std::future<void>> all_;
};

// A file's version, so that a download that was cut off is only continued if the file is still the same.
std::string versionOf(const fs::path& file) {
    return '"' + std::to_string(fs::file_size(file)) + "-" +
           std::to_string(fs::last_write_time(file).time_since_epoch().count()) + '"';
}

void write(const fs::path& file, const std::string& text) {
    if (readFile(file) != text && !replaceFile(file, text)) throw std::runtime_error("cannot write " + file.string());
}

void noteChanges(const std::string& where, const Value& before, const Value& after, std::set<std::string>& changed) {
    for (const auto& [name, value] : after.map()) {
        if (writeJson(value) == writeJson(before[name])) continue;
        if (name == "UserInfo") noteChanges("UserInfo.", before[name], value, changed);
        else changed.insert(where + name);
    }
}

}   // namespace

struct LocalServer::Parts {
    explicit Parts(const Folders& folders);

    void serve();
    void updates(const Request& request, Response& response);
    void account(const Request& request, Response& response);
    void command(const Request& request, Response& response);
    void payment(const Request& request, Response& response);
    void goOn();
    void sendLetters();
    void keep(Call call);
    void spoil(const Request& request, Response& response);
    void tellTheClient() const;

    std::string url(const std::string& path) const {
        return "http://" + std::string(HOST) + ":" + std::to_string(port) + path;
    }
    double now() const {
        const double given = time;
        using namespace std::chrono;
        return given > 0 ? given : duration<double>(system_clock::now().time_since_epoch()).count();
    }

    const Folders folders;
    std::atomic<double> time = 0, delay = 0;
    std::atomic<int> held = 0;
    std::atomic<bool> reachable = true;

    mutable std::mutex mutex;   // commands run one after another
    std::condition_variable ends;
    bool over = false;
    std::vector<std::pair<std::string, Trouble>> troubles;
    std::vector<std::pair<std::string, int>> refusals;
    std::deque<Call> calls;   // the latest
    std::size_t callsSize = 0;
    std::set<std::string> changedByHand;

    httplib::Server http;
    int port = 0;
    std::unique_ptr<Accounts> accounts;
    std::unique_ptr<Game> game;
    Chat chat;   // goes first, because it asks the others
    std::thread thread;
};

LocalServer::Parts::Parts(const Folders& given)
    : folders(given), chat({.nameOf =
                                [this](const std::string& userId) {
                                    const std::lock_guard lock(mutex);
                                    return game->nameOf(userId);
                                },
                            .guildOf =
                                [this](const std::string& userId) {
                                    const std::lock_guard lock(mutex);
                                    return game->guildOf(userId);
                                },
                            .goesOn = [this] { goOn(); }}) {
    const auto text = readFile(folders.assets + "settings.json");
    if (!text) throw std::runtime_error("there are no settings in " + folders.assets);
    const Value settings = readJson(*text);
    const auto setting = [&](const char* name) {
        if (!settings[name].has()) throw std::runtime_error("settings.json lacks " + std::string(name));
        return settings[name];
    };

    int door = -1;
    http.set_socket_options([&](int socket) { door = socket; });
    port = http.bind_to_any_port(HOST);
    if (port < 0) throw std::runtime_error("no port is free on this machine");
    listen(door, MOST_AT_THE_DOOR);
    readTablesFrom(folders.assets + "tables/");
    fs::create_directories(folders.data);
    const auto clock = [this] { return now(); };
    const std::lock_guard lock(mutex);   // the chat goes on already
    accounts = std::make_unique<Accounts>(folders.data, setting("registerKey").asText(),
                                          Accounts::Address{url(""), HOST, chat.port()}, clock);
    game = std::make_unique<Game>(folders.data, *accounts,
                                  SigningKeys{.key = setting("signingKey").asText(),
                                              .alphabet = setting("digestAlphabet").asText(),
                                              .prefix = setting("headerPrefix").asText(),
                                              .spliceOffset = setting("spliceOffset").asInt(),
                                              .spliceStep = setting("spliceStep").asInt(),
                                              .tokenStep = setting("tokenStep").asInt()},
                                  setting("defaultSessionId").asText(), clock);
    serve();
    if (!folders.install.empty()) tellTheClient();
    thread = std::thread([this] { http.listen_after_bind(); });
    while (!http.is_running())
        std::this_thread::yield();   // a server that is stopped before it listens would never end
}

void LocalServer::Parts::tellTheClient() const {
    write(folders.install + "addresses.json", writeJson({{"accountServer", url("/zenkalogin/")},
                                                         {"updateServer", url("/QXUpdate")},
                                                         {"paymentServer", url("/pay")}}));
    const std::string file = folders.install + "platformConfig.xml";
    const auto text = readFile(file);
    if (!text) return;
    const pugi::xml_document platform = readXml(*text);
    pugi::xml_node root = platform.document_element();
    pugi::xml_node address = root.child(LOGIN_SERVER.data());
    if (!address) address = root.append_child(LOGIN_SERVER.data());
    address.text() = url("/zenkalogin/user!login.action").c_str();
    std::ostringstream changed;
    platform.save(changed, "  ", pugi::format_default | pugi::format_no_declaration);
    write(file, changed.str());
}

void LocalServer::Parts::serve() {
    http.new_task_queue = [] { return new Conversations; };
    http.set_payload_max_length(LONGEST_CALL);
    http.set_tcp_nodelay(true);
    http.set_keep_alive_max_count(1);   // or ending the server would wait for connections that say no more
    http.set_pre_routing_handler([this](const Request&, Response& response) {
        if (const double seconds = delay; seconds > 0) {
            ++held;
            std::this_thread::sleep_for(std::chrono::duration<double>(seconds));
            --held;
        }
        if (reachable) return httplib::Server::HandlerResponse::Unhandled;
        response.status = 503;
        return httplib::Server::HandlerResponse::Handled;
    });
    const auto with = [this](void (Parts::*answer)(const Request&, Response&)) {
        return [this, answer](const Request& request, Response& response) {
            (this->*answer)(request, response);
            spoil(request, response);
        };
    };
    http.Get("/QXUpdate/(.+)", with(&Parts::updates));
    http.Get("/zenkalogin/user!(\\w+)\\.action", with(&Parts::account));
    http.Post("/pay", with(&Parts::payment));
    http.Post("/game(\\d+)/(\\w+!\\w+)\\.action", with(&Parts::command));
}

void LocalServer::Parts::updates(const Request& request, Response& response) {
    const fs::path name = fs::path(request.matches[1].str()).lexically_normal();
    const fs::path file = folders.updates + name.string();
    std::error_code none;
    if (folders.updates.empty() || name.is_absolute() || *name.begin() == ".." || !fs::is_regular_file(file, none)) {
        response.status = 404;
        return;
    }
    const std::string version = versionOf(file);
    if (request.has_header("If-Range") && request.get_header_value("If-Range") != version)
        const_cast<Request&>(request).ranges.clear();   // the library knows no other way to send the whole file
    response.set_header("ETag", version);
    response.set_content(readFile(file).value_or(""), "application/octet-stream");
}

void LocalServer::Parts::account(const Request& request, Response& response) {
    const auto word = [&](const char* name) { return request.get_param_value(name); };
    const std::string what = request.matches[1];
    const std::lock_guard lock(mutex);
    Value reply;
    if (what == "login" && request.has_param("p")) reply = accounts->channelLogin(word("p"), word("u"));
    else if (what == "login") reply = accounts->login(word("u"), word("ps"));
    else if (what == "register") reply = accounts->registerPlayer(word("u"), word("ps"), word("k"), word("t"));
    else if (what == "gotogame") reply = accounts->goToGame(word("u"), std::atoi(word("sid").c_str()), word("c"));
    else response.status = 404;
    if (reply.has()) response.set_content(writeJson(reply), JSON);
}

void LocalServer::Parts::command(const Request& request, Response& response) {
    const Game::Call call{.server = std::atoi(request.matches[1].str().c_str()),
                          .command = request.matches[2],
                          .body = request.body,
                          .upstreamMd5 = request.get_header_value("upstreamMd5"),
                          .upstream = request.get_header_value("upstream"),
                          .key = request.get_header_value("Idempotency-Key")};
    const std::lock_guard lock(mutex);
    const auto wanted =
        std::find_if(refusals.begin(), refusals.end(), [&](auto& each) { return each.first == call.command; });
    std::string answer;
    if (wanted == refusals.end()) {
        answer = game->answer(call);
        if (call.command == "userlogin!userLogin" && !refusal(readJson(answer))) {   // it has told him everything
            changedByHand.clear();
            chat.signsIn(game->latest().userId);
        }
    } else {
        answer = writeJson({{"s", "0"}, {"f", wanted->second}});
        refusals.erase(wanted);
    }
    sendLetters();
    keep({call.command, call.body, answer});
    response.set_content(answer, JSON);
}

// The channel's operator says that a player has paid. What he paid for stands in the order: his account, the game server,
// the offer.
void LocalServer::Parts::payment(const Request& request, Response& response) {
    const std::lock_guard lock(mutex);
    response.status = 403;
    try {
        const Value order = readJson(request.body);
        std::istringstream custom(order["custom"].asText());
        std::string name, server, offer;
        std::getline(custom, name, ','), std::getline(custom, server, ','), std::getline(custom, offer, ',');
        const int serverId = std::atoi(server.c_str()),
                  userId = accounts->payer(name, order["ticket"].asText(), serverId);
        const Value& bought = row("pay", {{"id", offer}});
        if (userId == 0 || !bought.has() || bought["amount"] != order["amount"]) return;

        game->change({serverId, userId}, [&](Player& player) { Common::now().tip(userId, credit(player, offer)); });
        sendLetters();
        response.status = 200;
        response.set_content("{}", JSON);
    } catch (const DataError&) {
        return;   // it can't be read
    }
}

void LocalServer::Parts::goOn() {
    const std::lock_guard lock(mutex);
    if (!game || !reachable) return;
    game->goOn();
    sendLetters();
}

void LocalServer::Parts::sendLetters() {
    for (const auto& [userId, record] : game->letters())
        if (record["userId"].has()) chat.bring(userId, writeAmf3(record));   // another one says it
        else chat.tell(userId, writeAmf3(record));
}

void LocalServer::Parts::keep(Call call) {
    const auto sizeOf = [](const Call& each) { return sizeof each + each.asked.size() + each.answered.size(); };
    callsSize += sizeOf(call);
    calls.push_back(std::move(call));
    for (; callsSize > KEPT_CALLS; calls.pop_front()) callsSize -= sizeOf(calls.front());
}

void LocalServer::Parts::spoil(const Request& request, Response& response) {
    std::unique_lock lock(mutex);
    const auto found = std::find_if(troubles.begin(), troubles.end(),
                                    [&](auto& each) { return request.path.find(each.first) != std::string::npos; });
    if (found == troubles.end()) return;
    const Trouble trouble = found->second;
    troubles.erase(found);
    switch (trouble) {
    case Trouble::SILENCE: return ends.wait(lock, [this] { return over; });
    case Trouble::BREAK_OFF: {
        const std::string half = response.body.substr(0, response.body.size() / 2);
        response.body.clear();
        response.set_content_provider(half.size() * 2 + 2, JSON,
                                      [half](std::size_t at, std::size_t, httplib::DataSink& sink) {
                                          return at == 0 && sink.write(half.data(), half.size());
                                      });
        return;
    }
    case Trouble::NOTHING: return response.set_content("", JSON);
    case Trouble::NO_JSON: return response.set_content("<html>502</html>", "text/html");
    case Trouble::FAILURE: return response.set_content(R"({"s":"1"})", JSON);
    }
}

LocalServer::LocalServer(const Folders& folders) : parts_(std::make_unique<Parts>(folders)) {}

LocalServer::~LocalServer() {
    {
        const std::lock_guard lock(parts_->mutex);
        parts_->over = true;
    }
    parts_->ends.notify_all();
    parts_->http.stop();
    parts_->thread.join();
}

std::string LocalServer::url(const std::string& path) const { return parts_->url(path); }
int LocalServer::chatPort() const { return parts_->chat.port(); }
void LocalServer::setTime(double seconds) { parts_->time = seconds; }
void LocalServer::setDelay(double seconds) { parts_->delay = seconds; }
bool LocalServer::isHolding() const { return parts_->held > 0; }

void LocalServer::trouble(const std::string& path, Trouble trouble) {
    const std::lock_guard lock(parts_->mutex);
    parts_->troubles.emplace_back(path, trouble);
}

bool LocalServer::hasTrouble() const {
    const std::lock_guard lock(parts_->mutex);
    return !parts_->troubles.empty();
}

void LocalServer::refuse(const std::string& command, int code) {
    const std::lock_guard lock(parts_->mutex);
    parts_->refusals.emplace_back(command, code);
}

void LocalServer::setReachable(bool reachable) {
    parts_->reachable = reachable;
    if (!reachable) parts_->chat.hangUp();
}

void LocalServer::goOn() { parts_->goOn(); }

void LocalServer::restart() {
    {
        const std::lock_guard lock(parts_->mutex);
        parts_->game->restart();
    }
    parts_->chat.hangUp();
}

void LocalServer::setSettled(bool settled) {
    const std::filesystem::path mark = std::filesystem::path(parts_->folders.data) / "settled";
    if (settled) std::ofstream{mark};
    else std::filesystem::remove(mark);
}

void LocalServer::player(const std::function<void(Player&)>& deed, int userId) {
    const std::lock_guard lock(parts_->mutex);
    parts_->game->change(parts_->game->find(userId), [&](Player& player) {
        const Value before = readJson(writeJson(player.state()));
        deed(player);
        noteChanges("", before, player.state(), parts_->changedByHand);
    });
}

std::set<std::string> LocalServer::changedByHand() const {
    const std::lock_guard lock(parts_->mutex);
    return parts_->changedByHand;
}

void LocalServer::say(const std::function<Value()>& record) { parts_->chat.say(record); }

std::vector<LocalServer::Call> LocalServer::calls(const std::string& command) const {
    const std::lock_guard lock(parts_->mutex);
    std::vector<Call> found;
    for (const Call& call : parts_->calls)
        if (command.empty() || call.command == command) found.push_back(call);
    return found;
}

std::vector<std::string> LocalServer::problems() const {
    const std::lock_guard lock(parts_->mutex);
    return parts_->game->problems;
}

}   // namespace zenka::server
