#include "server/game.h"

#include "game/common/numberedcalls.h"
#include "runtime/files/file.h"
#include "runtime/files/json.h"
#include "server/room.h"

#include <algorithm>
#include <cmath>
#include <optional>

namespace zenka::server {

namespace {

constexpr int LOST_CALLS = 50;                  // that may lie between two numbered ones
constexpr std::size_t KEPT_ANSWERS = 1 << 20;   // bytes of a session's: who is asked to try again may take hours
constexpr int GONE_AFTER = 450;                 // rounds of two seconds: a client asks for the tree's gold more often
constexpr const char* DUE = ".due";             // ends the name of a player's file until the common one has its place

// The end of what was paid for: one more builder, water for the tree, new beads, a mine.
bool isPaidFor(const Value& all, std::string_view name) {
    return name == "valid" || name == "watered" || name == "beads" || (name == "until" && all.find("since"));
}

// What was written down by the clock that was ahead, by as much: what is nearer to the right time stays, and so does what
// was paid for, as that may have been before. Only moments are so large, and what may be in the purse.
void bringNearer(const Value& all, double now, double ahead) {
    for (const Value& each : all.list()) bringNearer(each, now, ahead);
    for (const auto& [name, value] : all.map()) {
        if (isPaidFor(all, name)) continue;
        if (value.kind() == Value::NUMBER && value.asNumber() > now + ahead / 2 && value.asNumber() < 2 * now)
            all.set(name, value.asNumber() - ahead);
        else if (name != "UserInfo") bringNearer(value, now, ahead);
    }
}

}   // namespace

Game::Game(std::filesystem::path folder, const Accounts& accounts, SigningKeys keys, std::string defaultSession,
           std::function<double()> now)
    : folder_(std::move(folder)), accounts_(accounts), keys_(std::move(keys)),
      defaultSession_(std::move(defaultSession)), now_(std::move(now)) {
    std::filesystem::create_directories(folder_);
    restart();
}

// Both are whole once there is the one that is due. The common one may have its name already.
void Game::finishWriting() const {
    std::vector<std::filesystem::path> due;
    for (const auto& file : std::filesystem::directory_iterator(folder_))
        if (file.path().extension() == DUE) due.push_back(file.path());
    for (const std::filesystem::path& file : due) {
        const std::string player = file.stem(), server = player.substr(4, player.find('_') - 4);
        const std::filesystem::path common = folder_ / ("common" + server + ".json");
        std::error_code hasItsName;
        std::filesystem::rename(common.string() + ".new", common, hasItsName);
        std::filesystem::rename(file, folder_ / player);
    }
}

// Who plays goes on playing.
void Game::restart() {
    finishWriting();
    sessions_.clear(), states_.clear(), commons_.clear();
    const std::filesystem::path file = folder_ / "sessions.json";
    Value sessions = Value::Map();
    try {
        if (const auto kept = readOwnFile(file)) sessions = readJson(*kept, file);
    } catch (const DataError& error) {
        problems.push_back(error.what());   // everybody signs in once more
    }
    for (const auto& [code, each] : sessions.map())
        sessions_[code] = {.who = {each["server"].asInt(), each["userId"].asInt()},
                           .token = static_cast<std::int64_t>(each["token"].asNumber()),
                           .name = each["name"].asText(),
                           .silence = GONE_AFTER};
}

void Game::keepSessions() const {
    const Value all = Value::Map();
    for (const auto& [code, each] : sessions_)
        all.set(code,
                {{"server", each.who.server}, {"userId", each.who.userId}, {"token", each.token}, {"name", each.name}});
    if (!replaceFile(folder_ / "sessions.json", writeJson(all), 0600))
        throw std::runtime_error("the sessions cannot be written down");
}

// What has been answered is not done again: the client asks a second time if the answer was lost.
std::string Game::answer(const Call& call) {
    Value reply, asked;
    try {
        asked = readJson(call.body);
        if (const Session* session = sessionOf(asked); session && !call.key.empty())
            for (const auto& [before, answer] : session->answered)
                if (before == call) return answer;
        reply = run(call, asked);
    } catch (const Refused& refused) {
        reply = {{"f", refused.code}};
    } catch (const std::exception& error) {
        problems.push_back(call.command + " failed: " + error.what());
        reply = {{"f", static_cast<int>(IMPOSSIBLE)}};
    }
    reply.set("s", "0");
    std::string answer = writeJson(reply);
    if (Session* session = sessionOf(asked)) session->keep(call, answer);
    return answer;
}

void Game::Session::keep(const Call& call, const std::string& answer) {
    silence = 0;
    const auto sizeOf = [](const auto& each) { return sizeof each + each.first.body.size() + each.second.size(); };
    answeredSize += sizeOf(answered.emplace_back(call, answer));
    for (; answered.size() > 1 && answeredSize > KEPT_ANSWERS; answered.pop_front())
        answeredSize -= sizeOf(answered.front());
}

Game::Session* Game::sessionOf(const Value& asked) {
    const auto found = sessions_.find(asked["loginSession"].asText());
    return found == sessions_.end() ? nullptr : &found->second;
}

Value Game::run(const Call& call, const Value& asked) {
    Session* session = sessionOf(asked);
    check(session || call.command == LOGIN_CALL, SESSION_OVER);   // he has come in anew, perhaps on another device
    if (!signedRightly(call, session)) {
        problems.push_back(call.command + " is signed wrongly");
        refuse(BADLY_SIGNED);
    }
    if (call.command == LOGIN_CALL) return login(call, asked);

    check(session->who.server == call.server && asked["userId"] == session->who.userId, SESSION_OVER);
    const auto command = Commands::all().find(call.command);
    if (command == Commands::all().end()) {
        problems.push_back("nobody answers " + call.command);
        refuse(CLOSED);
    }
    return act(session->who, [&](Player& player) {
        const Value reply = command->second(player, asked);
        for (const Afterwards deed : AfterCommand::all()) deed(player, {call.command, asked, reply});
        return reply;
    });
}

bool Game::signedRightly(const Call& call, Session* session) {
    const auto match = [&](std::int64_t token) {
        return keys_.match(call.body, token, call.upstreamMd5, call.upstream);
    };
    if (!session || !std::ranges::count(NUMBERED_CALLS, call.command)) return match(0);
    for (int i = 1; i <= LOST_CALLS; ++i) {
        const std::int64_t token = session->token + i * keys_.tokenStep;
        if (!match(token)) continue;
        session->token = token;
        keepSessions();
        return true;
    }
    return false;
}

Value Game::login(const Call& call, const Value& asked) {
    const int userId = accounts_.keyHolder(asked);
    check(userId != 0 && asked["serverId"] == call.server && asked["sessionId"] == defaultSession_, UNKNOWN_PLAYER);
    // On another game server, too: the chat, which all of them share, knows him by his account.
    std::erase_if(sessions_, [&](auto& each) { return each.second.who.userId == userId; });

    Session session{
        .who = {call.server, userId}, .token = 100'000 + static_cast<int>(std::fmod(now_(), 100'000)), .name = {}};
    const std::string code = randomText();
    const Value reply = act(session.who, [&](Player& player) {
        player.learn(0);   // the tables may ask for less than when he was here last
        const Value all = readJson(writeJson(player.state()));   // of its own: commands may go on changing the state
        all["UserInfo"].set("loginSession", code);
        all.set("zkToken", std::to_string(session.token));
        for (const LoginPart& part : AtLogin::all()) part(player, all);
        session.name = player.info()["userNickName"].asText();
        return all;
    });
    sessions_[code] = session;
    keepSessions();
    latest_ = session.who;
    return reply;
}

const std::string& Game::stateOf(Who who) {
    std::string& kept = states_[{who.server, who.userId}];
    if (kept.empty()) {
        const auto file = readOwnFile(fileOf(who));
        kept = file ? *file : writeJson(newPlayer(who.userId, now_(), std::filesystem::exists(folder_ / "settled")));
    }
    return kept;
}

class Game::Street : public Neighbours {
public:
    Street(Game& game, int server) : game_(game), server_(server) {}

    std::vector<int> ids() const override {
        std::vector<int> all;
        const std::string start = "game" + std::to_string(server_) + "_";
        for (const auto& file : std::filesystem::directory_iterator(game_.folder_)) {
            const std::string name = file.path().stem();
            if (name.starts_with(start) && file.path().extension() == ".json")
                all.push_back(std::atoi(name.c_str() + start.size()));
        }
        std::ranges::sort(all);
        return all;
    }
    const Player look(int userId) const override { return game_.look({server_, userId}); }
    void visit(int userId, std::function<void(Player&)> deed) override {
        visits_.emplace_back(userId, std::move(deed));
    }

    void goRound() {
        for (const auto& [userId, deed] : visits_) game_.meet({server_, userId}, deed);
    }

private:
    Game& game_;
    const int server_;
    std::vector<std::pair<int, std::function<void(Player&)>>> visits_;
};

Common& Game::commonOf(int server) {
    return commons_.try_emplace(server, folder_ / ("common" + std::to_string(server) + ".json")).first->second;
}

Value Game::act(Who who, const std::function<Value(Player&)>& deed) {
    const std::string& kept = stateOf(who);
    Street street(*this, who.server);
    Value reply;
    {
        Common::Use common(commonOf(who.server));
        Player player(readJson(kept, fileOf(who)), now_(), &street);
        // His stamina was looked at whenever he did something: if that lies ahead, the machine's clock has been set back.
        if (const double ahead = player.state()["refilled"].asNumber() - now_(); ahead > 0)
            for (const Value& each : {player.state(), common.all()}) bringNearer(each, now_(), ahead);
        refillStamina(player);
        reply = deed(player);   // who refuses leaves here, and nothing has changed
        sendWhatHasNoRoom(player, reply);
        refillStamina(player);   // there may be room now
        // All of it is kept or nothing, on a full disk and whenever the server is killed: no price without its goods, and no
        // goods without their price.
        std::string after = writeJson(player.state());
        std::optional<NewFile> file;
        if (after != kept || !std::filesystem::exists(fileOf(who))) file.emplace(fileOf(who)).write(after);
        if (file && !file->flush()) throw std::runtime_error("the player cannot be written down");
        if (common.write() && file && !file->putAside(fileOf(who) += DUE))
            throw std::runtime_error("the player cannot be written down");
        common.keep();
        if (file) {
            if (!file->putInPlace()) throw std::runtime_error("the player cannot be written down");
            states_[{who.server, who.userId}] = std::move(after);
            for (auto& [code, session] : sessions_)   // who is new chooses his name after he has come in
                if (session.who.userId == who.userId && session.who.server == who.server)
                    session.name = player.info()["userNickName"].asText();
        }
        common.send();
        if (reply.has()) tellStanding(player, reply);
    }
    street.goRound();
    return reply;
}

void Game::change(Who who, const std::function<void(Player&)>& deed) {
    act(who, [&](Player& player) {
        deed(player);
        return Value();
    });
}

// Somebody who hasn't called himself: if his disk is full or his file can't be read, the others go on.
void Game::meet(Who who, const std::function<void(Player&)>& deed) {
    try {
        change(who, deed);
    } catch (const std::exception& error) {
        problems.push_back(error.what());
    }
}

// As he stands. Whose file can't be read stands there as a beginner, and so in nobody's way.
const Player Game::look(Who who) {
    try {
        return Player(readJson(stateOf(who)), now_());
    } catch (const std::exception&) {
        return Player(newPlayer(who.userId, now_(), false), now_());
    }
}

void Game::goOn() {
    std::vector<Who> here;
    for (auto& [code, session] : sessions_)
        if (++session.silence <= GONE_AFTER) here.push_back(session.who);
    for (const Who who : here)
        meet(who, [](Player& player) {
            for (const Meanwhile::Deed deed : Meanwhile::all()) deed(player);
        });
}

Game::Who Game::find(int userId) const {
    const auto found = std::ranges::find(sessions_, userId, [](const auto& each) { return each.second.who.userId; });
    return found == sessions_.end() ? latest_ : found->second.who;
}

int Game::guildOf(const std::string& userId) {
    for (const auto& [code, session] : sessions_) {
        if (std::to_string(session.who.userId) != userId) continue;
        const Common::Use common(commonOf(session.who.server));
        return guildIdOf(look(session.who));
    }
    return 0;
}

std::vector<Common::Letter> Game::letters() {
    std::vector<Common::Letter> all;
    for (auto& [server, common] : commons_) {
        std::ranges::move(common.outbox, std::back_inserter(all));
        common.outbox.clear();
    }
    return all;
}

std::string Game::nameOf(const std::string& userId) const {
    for (const auto& [code, session] : sessions_)
        if (std::to_string(session.who.userId) == userId) return session.name;
    return {};
}

std::filesystem::path Game::fileOf(Who who) const {
    return folder_ / ("game" + std::to_string(who.server) + "_" + std::to_string(who.userId) + ".json");
}

}   // namespace zenka::server
