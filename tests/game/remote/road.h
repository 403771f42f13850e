// The road to a game server that answers as the test wants, with all that stands on it: service, net module, program.
#pragma once

#include "game/common/sys.h"
#include "game/common/zenkaconfig.h"
#include "game/remote/remotelist.h"
#include "game/remote/remoteservice.h"
#include "game/remote/zenkanet.h"
#include "runtime/device/program.h"
#include "runtime/device/settings.h"
#include "runtime/files/json.h"
#include "tests/support/scene.h"
#include "tests/support/server.h"

#include <chrono>

namespace zenka {

// Asks, and notes what it is told.
class Caller : public Object {
public:
    explicit Caller(IRemote* remote) : remote_(remote) {}

    void call(std::string_view key, int id, const CallOptions& options = {}) {
        remote_->load(key, {{"id", id}}, bind(&Caller::onReply, id), options);
    }
    std::vector<int> answered;
    std::vector<Value> replies;
    std::function<void(int id)> then = [](int) {};

    Callback<const std::string&> onFailure() { return bind(&Caller::fail); }
    int failures = 0;

private:
    void onReply(int id, const Value& reply) {
        answered.push_back(id);
        replies.push_back(reply);
        then(id);
    }
    void fail() { ++failures; }

    IRemote* const remote_;
};

class Road : public Tidy {
protected:
    Road() {
        readSettings(ASSETS "/");
        SYS::SERVER_HEAD = server->url("/");
        ZenkaConfig::getInstance()->userId = "7";
        ZenkaConfig::getInstance()->loginSession = "";
        root->map<IRemote, RemoteService>();
        service = root->get<RemoteService>();
        caller = make<Caller>(service);
        RemoteService::COMMON_ERROR_HANDLER = caller->onFailure();
        loop->game->addChild(make<ZenkaNet>());
    }

    void TearDown() override {
        RemoteService::COMMON_ERROR_HANDLER = {};
        loop->game->dispose(), loop->overlay->dispose(), root->dispose();
        caller = nullptr, root = nullptr, device = nullptr, loop = nullptr, times = nullptr, answers = nullptr;
        Tidy::TearDown();
    }

    void turn() {
        answers->deliver(answers->awaited() && !times->slow ? 0.001 : 0);
        times->turn(step), loop->turn();
    }
    // Goes on until this is so. False if it takes longer than anything may.
    template <class Condition> [[nodiscard]] bool until(Condition reached) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(100);   // the machine may be busy
        while (std::chrono::steady_clock::now() < end) {
            if (reached()) return true;
            turn();
        }
        return false;
    }

    double step = Clock::STEP;   // seconds a turn
    std::unique_ptr<Server> server = std::make_unique<Server>();
    Ref<Answers> answers = make<Answers>();
    Ref<HandTimes> times = make<HandTimes>(answers);
    Ref<MainLoop> loop = make<MainLoop>(answers, times);
    Ref<Program> device = make<Program>(loop, Program::SILENT);
    Ref<Context> root = make<Context>(loop->game.get());
    RemoteService* service;
    Ref<Caller> caller;
};

}   // namespace zenka
