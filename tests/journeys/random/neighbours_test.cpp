// Two who live in one town, each with a program of his own, deal with each other by turns: guild, friends, escort, arena and
// chat. Afterwards both sides' books agree, and each other's.
#include "game/arena/arenamodel.h"
#include "game/arena/arenaview.h"
#include "game/chat/chatmodel.h"
#include "game/chat/chatview.h"
#include "game/escort/escortview.h"
#include "game/escort/takebiblemodel.h"
#include "game/friends/friendmodel.h"
#include "game/friends/friendview.h"
#include "game/guild/conferenceview.h"
#include "game/guild/guildmodel.h"
#include "game/masters/mastermodel.h"
#include "game/player/usermodel.h"
#include "game/ui/featurewindows.h"
#include "server/friends.h"
#include "tests/journeys/random/randomplayer.h"

#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>

namespace zenka {
namespace {

// Between the two programs
class Line {
public:
    explicit Line(int socket) : socket_(socket) {}
    ~Line() { close(socket_); }
    void say(const std::string& words) const {
        const std::string line = words + "\n";
        EXPECT_EQ(write(socket_, line.data(), line.size()), ssize_t(line.size()));
    }
    std::string hear() const {   // nothing once the other program has ended
        std::string line;
        for (char next = 0; read(socket_, &next, 1) == 1 && next != '\n';) line += next;
        return line;
    }

private:
    const int socket_;
};

class Neighbour : public RandomPlayer {
protected:
    static constexpr int TURN = 8;   // deeds

    void playTurn() {
        for (int i = 0; i < TURN && !HasFailure(); ++i) {
            const auto atHome = [this] { return shows("newBtn_btnSystem") && !loop->input->touchesLocked(); };
            if (atHome() && chance(2) == 0) deal();   // nobody deals from within a fight
            if (atHome() && chance(3) == 0) visit();
            goOn();
        }
    }
    void visit() {   // where he meets others
        auto* const windows = FeatureWindows::getInstance();
        const std::pair<const char*, std::function<void()>> places[] = {
            {"guild", [=] { windows->open<ConferenceView>(); }}, {"friends", [=] { windows->open<FriendView>(); }},
            {"escort", [=] { windows->open<EscortView>(); }},    {"arena", [=] { windows->open<ArenaView>(); }},
            {"chat", [=] { windows->open<ChatView>(); }},
        };
        const auto& [place, go] = places[chance(std::size(places))];
        say("goes to the " + std::string(place));
        go(), wait(1.5);
    }
    struct Other {
        int id = 0;
        std::string name;
    };
    void meet(const Other& who) {
        other_ = who;
        words_.push_back(who.name);
        model<FriendModel>()->addFriend(FriendModel::BY_NAME, who.name);
    }

    // What one player can do to another, whether it is possible now or not.
    void deal() {
        auto* const guild = model<GuildModel>();
        auto* const friends = model<FriendModel>();
        auto* const masters = model<MasterModel>();
        auto* const road = model<TakeBibleModel>();
        const int id = other_.id, kind = 1 + int(chance(2));
        if (guild->myGuildData) home_ = guild->myGuildData->guildId;
        const std::pair<const char*, std::function<void()>> deeds[] = {
            {"befriends", [&] { friends->addFriend(FriendModel::BY_NAME, other_.name); }},
            {"sends stamina to", [&] { friends->sendPhythong(std::to_string(id)); }},
            {"feeds the cat of", [&] { friends->feedPet(std::to_string(id)); }},
            {"forgets",
             [&] {
                 if (auto* const who = friends->getFriendVo(std::to_string(id))) friends->deleteFriend(who);
             }},
            {"wants to teach", [&] { masters->takeDisciple(1, id, other_.name); }},
            {"learns from", [&] { masters->takeDiscipleConfirm(id, other_.name); }},
            {"has a gift from", [&] { kind == 1 ? masters->getMasterGift(id) : masters->getDiscipleGift(id); }},
            {"parts with", [&] { masters->relieveRelation(kind, id); }},
            {"fights", [&] { model<ArenaModel>()->startArena(id, 1); }},
            {"sends a dragon past", [&] { road->start_take_bible(); }},
            {"asks for help", [&] { road->get_all_friends_info(); }},
            {"is guarded by",
             [&] {
                 for (const auto& each : road->allFriends())
                     if (each->userId == id) return road->start_friend_take_bible(*each);
             }},
            {"robs",
             [&] {
                 for (const EscortTeam& team : road->bibleOnRoadData())
                     if (team.playerId == id) return road->rob_somebody_on_road(team);
             }},
            {"applies to the guild of", [&] { guild->request_enter_guild(home_); }},
            {"looks who wants to join, maybe", [&] { guild->request_application_for_membership(home_); }},
            {"lets in", [&] { guild->request_application_handler(home_, id, true); }},
            {"turns away", [&] { guild->request_application_handler(home_, id, false); }},
            {"gives a post to", [&] { guild->request_change_member_position(id, 2 + int(chance(3))); }},
            {"hands the guild to", [&] { guild->request_transfer_guild(id); }},
            {"expels", [&] { guild->request_kick_member(id); }},
            {"leaves", [&] { guild->request_exit_guild(home_); }},
            {"sits at the altar with", [&] { guild->request_join_in_fengmo(home_); }},
            {"greets", [&] { model<ChatModel>()->sendWorldChannelMsg(other_.name + "，吃了吗？"); }},
        };
        const auto& [what, act] = deeds[chance(std::size(deeds))];
        say(std::string(what) + " " + other_.name);
        act(), wait(0.5);
    }
    static Other read(const std::string& words) {   // "7 柳小云"
        return {std::atoi(words.c_str()), words.substr(words.find(' ') + 1)};
    }
    void passUntil(double wall) {   // the other one's turn
        times->slow = true;
        turn(std::max(0., wall - times->wall()));
        times->slow = false;
    }

    // What the other one has done is shown when a window is opened.
    void askOthers() override {
        std::erase(trace, "a battle runs already");   // he deals by calls, which don't wait until his own fight is over
        if (!SYS::apps || !calls_) return;
        model<FriendModel>()->freshFriendInfo();
        if (model<GuildModel>()->myGuildData) model<GuildModel>()->request_all_guild_data(0);
    }

    Other other_;
    int home_ = 1;   // the guild that he was in last
};

}   // namespace

// What both sides of a deal have written down.
void expectAgreement(const server::Player& player) {
    const auto has = [](const std::vector<int>& all, int id) { return std::ranges::count(all, id) > 0; };
    for (const int id : player.neighbours().ids()) {
        const server::Player one = player.neighbours().look(id);
        for (const int other : server::friendsOf(one))
            if (server::isRealPlayer(other))
                EXPECT_TRUE(has(server::friendsOf(player.neighbours().look(other)), id)) << id << " and " << other;
        const Value ties = one.part("masters")["all"];
        for (const Value& tie : ties.list()) {
            if (!server::isRealPlayer(tie["otherId"])) continue;
            const Value back = player.neighbours().look(tie["otherId"].asInt()).part("masters")["all"];
            EXPECT_TRUE(std::ranges::any_of(back.list(), [&](const Value& each) {
                return each["otherId"] == id && !(each["type"] == tie["type"]);
            })) << "master and disciple";
        }
        int guilds = 0;
        const Value all = server::guilds();
        for (const auto& [name, guild] : all.map())
            if (server::memberOf(guild, id).has()) {
                ++guilds;
                EXPECT_EQ(server::guildOf(one)["id"], guild["id"]);
            }
        EXPECT_LE(guilds, 1) << "guilds of " << id;
        for (const std::string_view kind : {server::money::GOLD, server::money::INGOTS, server::money::STAMINA})
            EXPECT_GE(one.info()[kind].asNumber(), 0) << kind;
    }
}

class Neighbours : public Neighbour {
protected:
    void invite() {   // the other one, by starting his program
        constexpr int LINE = 3;
        int ends[2];
        ASSERT_EQ(socketpair(AF_UNIX, SOCK_STREAM, 0, ends), 0);
        line_ = std::make_unique<Line>(ends[0]);
        std::vector<std::string> words{"LINE=" + std::to_string(LINE), "TOWN=" + server->url(""),
                                       "TOWN_FOLDER=" + folder + "server",
                                       "SEED=" + std::to_string(int(wanted("SEED", 7)) + 1)};
        for (char** each = environ; *each; ++each)
            if (!std::string_view(*each).starts_with("GTEST_") && !std::string_view(*each).starts_with("SEED="))
                words.emplace_back(*each);
        std::string program = "/proc/self/exe", which = "--gtest_filter=OtherOne.*",
                    also = "--gtest_also_run_disabled_tests", brief = "--gtest_brief=1";
        char* arguments[] = {program.data(), which.data(), also.data(), brief.data(), nullptr};
        std::vector<char*> environment;
        for (std::string& each : words) environment.push_back(each.data());
        environment.push_back(nullptr);
        // He gets no other line of this program, or none would ever end that the town hangs up.
        posix_spawn_file_actions_t handsOver;
        posix_spawn_file_actions_init(&handsOver);
        posix_spawn_file_actions_adddup2(&handsOver, ends[1], LINE);
        posix_spawn_file_actions_addclosefrom_np(&handsOver, LINE + 1);
        ASSERT_EQ(posix_spawn(&other_, program.c_str(), &handsOver, nullptr, arguments, environment.data()), 0);
        posix_spawn_file_actions_destroy(&handsOver);
        close(ends[1]);
    }
    // He does it, and the town's time is his meanwhile.
    std::string let(const std::string& deed) {
        endTrouble();   // it would not end while he waits
        line_->say(Value(times->wall()).asText());
        line_->say(deed);
        for (double now = times->wall();;) {
            const std::string word = line_->hear();
            if (word.starts_with("it is ")) {
                now = readNumber(word.substr(6));
                server->setTime(now);
                line_->say("");
                continue;
            }
            EXPECT_NE(word, "") << "his program has ended";
            passUntil(now);
            return word;
        }
    }
    void sayGoodbye() {
        line_->say("");
        int how = 0;
        for (std::string word = line_->hear(); !word.empty(); word = line_->hear()) line_->say("");
        waitpid(other_, &how, 0);
        EXPECT_EQ(how, 0) << "the other one has found a fault";
    }

    std::unique_ptr<Line> line_;
    pid_t other_ = 0;
};

TEST_F(Neighbours, AgreeWithEachOther) {
    if (!std::getenv("MINUTES")) GTEST_SKIP() << "they play when they are asked to: MINUTES=5";
    settleDown();
    invite();
    const std::string who = let("come");
    makeRich();   // who has come last
    const UserVo& me = *model<UserModel>()->userVo();
    let("settle down " + Value(me.userId).asText() + " " + me.userName);
    meet(read(who));
    const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(60 * wanted("MINUTES", 5));
    while (std::chrono::steady_clock::now() < end && !HasFailure()) {
        playTurn();
        if (let("play") != "done") break;
        server->player(expectAgreement);
    }
    rest();
    sayGoodbye();
}

// The other program. His server is only a copy, in which his books are looked up.
class OtherOne : public Neighbour {
protected:
    static std::string given(const char* name) {
        const char* const value = std::getenv(name);
        return value ? value : "";
    }
    std::string town() const override { return given("TOWN"); }
    void tellTime() override {
        Journey::tellTime();
        // Each full second, so that both have the same day.
        if (std::floor(times->wall()) == std::floor(told_) || !itIsHisTurn_) return;
        told_ = times->wall();
        line_.say("it is " + Value(told_).asText());
        (void)line_.hear();
    }
    void askOthers() override {
        Neighbour::askOthers();
        (void)until([this] { return !answers->awaited(); }, 5);
        constexpr auto ALL =
            std::filesystem::copy_options::overwrite_existing | std::filesystem::copy_options::recursive;
        std::error_code error;
        for (int tries = 20; tries > 0; --tries) {   // a file may go while the town's server writes its next one
            std::filesystem::copy(given("TOWN_FOLDER"), folder + "server", ALL, error);
            if (!error) break;
        }
        EXPECT_FALSE(error) << error.message();
        server->restart();
    }

    const Line line_{std::atoi(given("LINE").c_str())};
    double told_ = 0;
    bool itIsHisTurn_ = false;
};

TEST_F(OtherOne, DISABLED_PlaysByTurns) {
    for (;;) {
        const std::string now = line_.hear();
        if (now.empty()) break;
        const std::string deed = line_.hear();
        passUntil(readNumber(now));
        itIsHisTurn_ = true;
        if (deed == "come") {
            comeHome();
        } else if (deed.starts_with("settle down ")) {
            const auto usual = std::exchange(mayDiffer, {""});   // he has been given a lot
            restart(), comeHome();
            mayDiffer = usual;
            calls_ = make<CallLog>(log_);
            meet(read(deed.substr(12)));
        } else {
            playTurn();
        }
        hearEverything();
        itIsHisTurn_ = false;
        const UserVo& me = *model<UserModel>()->userVo();
        line_.say(HasFailure() ? "failed" : deed == "come" ? Value(me.userId).asText() + " " + me.userName : "done");
    }
    itIsHisTurn_ = true;
    rest();
}

}   // namespace zenka
