// What a call to the game server costs the game's thread, the signature's part of it, and what it takes to read the
// reply of a full game login.
#include "game/common/sys.h"
#include "game/common/zenkaconfig.h"
#include "game/remote/remotelist.h"
#include "game/remote/remoteservice.h"
#include "game/remote/sex.h"
#include "game/remote/zenkanet.h"
#include "runtime/device/program.h"
#include "runtime/device/settings.h"
#include "runtime/files/json.h"
#include "tests/support/server.h"

#include <benchmark/benchmark.h>

using namespace zenka;

namespace {

const Value USUAL{{"userId", 100200300},
                  {"itemId", "1120032"},
                  {"itemCount", 3},
                  {"heroId", 20417},
                  {"loginSession", "0123456789abcdef0123456789abcdef"}};

// A player with 60 heroes and a bag of 500 records.
std::string loginReply() {
    Value::List heroes, bag;
    for (int i = 0; i < 60; ++i)
        heroes.push_back({{"heroId", 1000 + i},
                          {"userHeroId", 900000 + i},
                          {"level", 40 + i % 30},
                          {"exp", 123456 + i},
                          {"starLevel", i % 6},
                          {"equips", Value::List{1, 2, 3, 4, 5, 6}},
                          {"strength", 17.5 + i},
                          {"agile", 12.25},
                          {"wisdom", 31},
                          {"brave", 8},
                          {"physique", 22},
                          {"name", "星垣的守护者"}});
    for (int i = 0; i < 500; ++i)
        bag.push_back({{"itemId", std::to_string(1120000 + i)},
                       {"count", i % 99},
                       {"type", i % 5},
                       {"cell", i},
                       {"gems", "1,2,3"}});
    return writeJson(Value{{"s", "0"},
                           {"zkToken", "1000"},
                           {"UserInfo", Value{{"userId", 7}, {"userName", "梅影"}}},
                           {"heroes", heroes},
                           {"bag", bag}});
}

class Caller : public Object {
public:
    explicit Caller(IRemote* remote) : remote_(remote) {}
    void call() { remote_->load(RemoteList::SIGN_IN, {{"itemId", "1120032"}, {"itemCount", 3}}, bind(&Caller::hear)); }
    int replies = 0;

private:
    void hear() { ++replies; }
    IRemote* const remote_;
};

// From load() to the end of the reply's handling; the time in which the thread waits does not count.
void oneCall(benchmark::State& state) {
    Server server;
    server.serve([](const Server::Request&) { return Server::Reply{R"({"s":"0","reward":"1120032","count":3})"}; });
    SYS::SERVER_HEAD = server.url("/");
    ZenkaConfig::getInstance()->loginSession = "0123456789abcdef0123456789abcdef";
    const auto device = make<Program>(make<MainLoop>(), Program::SILENT);
    const auto root = make<Context>(device->loop->game.get());
    root->map<IRemote, RemoteService>();
    device->loop->game->addChild(make<ZenkaNet>());
    const auto caller = make<Caller>(root->get<IRemote>());
    int calls = 0;
    for (auto _ : state) {
        caller->call();
        for (++calls; caller->replies < calls;) device->loop->answers->deliver(1);
        freeReleased();
    }
    root->dispose();
}

void signing(benchmark::State& state) {
    const std::string body = writeJson(USUAL);
    for (auto _ : state) benchmark::DoNotOptimize(Sex::hash(body, 1004));
}

void readingALogin(benchmark::State& state) {
    const std::string reply = loginReply();
    for (auto _ : state) benchmark::DoNotOptimize(readJson(reply));
    state.counters["KB"] = static_cast<double>(reply.size()) / 1024;
}

BENCHMARK(oneCall)->Unit(benchmark::kMicrosecond);
BENCHMARK(signing)->Unit(benchmark::kMicrosecond);
BENCHMARK(readingALogin)->Unit(benchmark::kMicrosecond);

}   // namespace

int main(int count, char** words) {
    readSettings(ASSETS "/");
    benchmark::Initialize(&count, words);
    benchmark::RunSpecifiedBenchmarks();
}
