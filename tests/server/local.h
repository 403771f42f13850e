// The client's road, with the local server at its end.
#pragma once

#include "runtime/files/digest.h"
#include "runtime/net/http.h"
#include "server/localserver.h"
#include "tests/game/remote/road.h"

#include <filesystem>

namespace zenka {

using server::Folders;
using server::LocalServer;
using server::Player;

class Local : public Road {
protected:
    Local() { start(); }
    ~Local() override {
        local = nullptr;   // it may be writing yet
        std::filesystem::remove_all(folder);
    }

    void start() {
        local = nullptr;   // what it keeps is in its folder
        local = std::make_unique<LocalServer>(
            Folders{.assets = ASSETS "/", .data = folder, .updates = folder, .install = ""});
        local->setSettled(true);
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
        const Value way = account("gotogame.action?u=" + user["username"].asText() + "&sid=" + std::to_string(server) +
                                  "&c=" + user["sessCode"].asText());
        EXPECT_EQ(way["code"], 0);
        ZenkaConfig* config = ZenkaConfig::getInstance();
        config->loginKey(way["k"].asText());
        SYS::SERVER_HEAD = local->url("/game" + std::to_string(server) + "/");
        const Value reply = call(RemoteList::USER_LOGIN, {{"userId", config->userId},
                                                          {"sessionId", setting("defaultSessionId")},
                                                          {"time", config->time},
                                                          {"serverId", config->serverId},
                                                          {"pf", config->pf},
                                                          {"sign", config->sign}});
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

}   // namespace zenka
