#include "server/localserver.h"

#include "runtime/files/digest.h"
#include "runtime/files/file.h"
#include "tests/game/remote/road.h"

#include <filesystem>

namespace zenka {

namespace {

using server::Folders;
using server::LocalServer;
using server::Player;

// The client's road, with the local server at its end.
class Local : public Road {
protected:
    Local() { start(); }
    ~Local() override { std::filesystem::remove_all(folder); }

    void start() {
        local = nullptr;   // what it keeps is in its folder
        local = std::make_unique<LocalServer>(Folders{.assets = ASSETS "/", .data = folder, .updates = folder, .install = ""});
    }

    class Reader : public Object {
    public:
        std::optional<std::string> text;
        void read(HttpReply& reply) { text = reply.body; }
        Callback<HttpReply&> onReply() { return bind(&Reader::read); }
    };
    class Asker : public Object {
    public:
        std::optional<Value> reply;
        void take(const Value& answer) { reply = answer; }
        Callback<const Value&> onReply() { return bind(&Asker::take); }
    };
    std::string get(const std::string& path) {
        const auto reader = make<Reader>();
        const auto fetch = device->http->send({.url = local->url(path)}, reader->onReply());
        EXPECT_TRUE(until([&] { return reader->text.has_value(); }));
        return reader->text.value_or("");
    }
    Value account(const std::string& path) { return readJson(get("/zenkalogin/user!" + path)); }
    Value registered(const std::string& name, const std::string& password, const std::string& time = "1600000000000") {
        const std::string key = md5(name + password + time + setting("registerKey").asText());
        return account("register.action?u=" + name + "&ps=" + password + "&k=" + key + "&t=" + time);
    }

    // Signs in as a new player and goes to a game server.
    Value enter(const std::string& ticket = "ticket", int server = 1) {
        const Value user = account("login.action?p=kv&u=" + ticket)["user"];
        const Value way = account("gotogame.action?u=" + user["username"].asText() + "&sid=" + std::to_string(server) + "&c="
                                  + user["sessCode"].asText());
        EXPECT_EQ(way["code"], 0);
        ZenkaConfig* config = ZenkaConfig::getInstance();
        config->loginKey(way["k"].asText());
        SYS::SERVER_HEAD = local->url("/game" + std::to_string(server) + "/");
        const Value reply = call(RemoteList::USER_LOGIN,
                                 {{"userId", config->userId}, {"sessionId", setting("defaultSessionId")}, {"time", config->time},
                                  {"serverId", config->serverId}, {"pf", config->pf}, {"sign", config->sign}});
        config->loginSession = reply["UserInfo"]["loginSession"].asText();
        return reply;
    }
    Value call(std::string_view key, const Value& params = Value::Map()) {
        const auto asker = make<Asker>();
        service->load(key, params, asker->onReply());
        EXPECT_TRUE(until([&] { return asker->reply.has_value(); })) << key;
        return asker->reply.value_or(Value());
    }

    const std::string folder = testing::TempDir() + "localserver" + std::to_string(getpid()) + "/";
    std::unique_ptr<LocalServer> local;
};

} // namespace

TEST_F(Local, SignsPlayersInAsTheirPasswordsAndSessionsAllow) {
    EXPECT_EQ(registered("axin", "lamp%20oil")["code"], 4) << "signed for another password";
    EXPECT_EQ(registered("axin", "lampoil")["code"], 0);
    EXPECT_EQ(registered("axin", "other")["code"], 1);
    EXPECT_EQ(account("login.action?u=ayan&ps=lampoil")["code"], 1);
    EXPECT_EQ(account("login.action?u=axin&ps=Lampoil")["code"], 2);
    EXPECT_EQ(readFile(folder + "accounts.json")->find("lampoil"), std::string::npos);

    start();
    const Value login = account("login.action?u=axin&ps=lampoil");
    ASSERT_EQ(login["code"], 0);
    EXPECT_EQ(login["user"]["playedSid"], "");
    const std::string code = login["user"]["sessCode"].asText();
    const auto go = [&](const char* server, const std::string& session) {
        return account(std::string("gotogame.action?u=axin&sid=") + server + "&c=" + session)["code"].asInt();
    };
    EXPECT_EQ(go("2", code), 0);
    EXPECT_NE(go("4", code), 0) << "this one is closed";
    EXPECT_NE(go("1", "0"), 0);
    EXPECT_EQ(account("login.action?u=axin&ps=lampoil")["user"]["playedSid"], "[2]");
    EXPECT_NE(go("2", code), 0) << "a newer session has begun";
}

TEST_F(Local, KeepsAPlayerOverARestartAndRefusesWhatIsNotHis) {
    const Value first = enter();
    ASSERT_EQ(first["UserInfo"]["expLevel"], 25) << writeJson(first);
    EXPECT_GE(first["HeroList"].list().size(), 7u);
    local->player([](Player& player) { player.pay(server::money::GOLD, 1); });
    const std::string session = ZenkaConfig::getInstance()->loginSession;

    start();
    const Value again = enter();
    EXPECT_EQ(again["UserInfo"]["userMoney"], first["UserInfo"]["userMoney"].asInt() - 1);
    EXPECT_NE(enter("another")["UserInfo"]["userId"], again["UserInfo"]["userId"]);
}

TEST_F(Local, AnswersWhatFollowsTheLoginAndCountsTheCallsThatCarryAToken) {
    enter();
    EXPECT_EQ(call(RemoteList::HUNTINGGROUND_GETDATA)["huntInfo"], 50);
    EXPECT_TRUE(call(RemoteList::GET_GIFT_INFO)["rewardList"].has());
    EXPECT_TRUE(call(RemoteList::TOTEM_VIEW)["star_lists"]["1"].has());
    const Value tasks = call(RemoteList::SYS_TASKINFO_MSG)["taskInfo"]["task"];
    EXPECT_FALSE(tasks.list().empty());
    EXPECT_TRUE(local->problems().empty()) << local->problems().front();

    // Counted, and rightly signed: it is only that no feature answers it yet.
    EXPECT_EQ(call(RemoteList::KILL_MOUSE_END)["f"].asInt(), server::CLOSED);
    EXPECT_EQ(call(RemoteList::KILL_MOUSE_END)["f"].asInt(), server::CLOSED);
}

TEST_F(Local, RefusesACallThatIsWrongByOneByte) {
    enter();
    changeSetting("signingKey", setting("signingKey").asText() + " ");
    bool answered = false;
    caller->then = [&](int) { answered = true; };
    caller->call(RemoteList::TOTEM_VIEW, 1);
    ASSERT_TRUE(until([&] { return !local->problems().empty(); }));
    ASSERT_TRUE(until([&] { return !answers->awaited(); }));
    EXPECT_FALSE(answered);
    EXPECT_EQ(local->problems().front(), "starskill!viewStarskill is signed wrongly");
}

TEST_F(Local, ARefusedCommandChangesNothing) {
    enter();
    const auto gold = [&] {
        int amount = 0;
        local->player([&](Player& player) { amount = player.info()["userMoney"].asInt(); });
        return amount;
    };
    local->player([](Player& player) { player.info().set("userMoney", 100); });
    EXPECT_EQ(call(RemoteList::SYS_CONSTRUCT_UP, {{"type", 1}, {"userBuildingId", 1}})["f"].asInt(), server::TOO_LITTLE_GOLD);
    EXPECT_EQ(gold(), 100);
}

} // namespace zenka
