// What the object model costs: calls, events, and views that come and go.
#include "runtime/module/module.h"

#include <benchmark/benchmark.h>
#include <functional>

namespace zenka {
namespace {

constexpr EventName<int> SCORE{"score"};

class Player : public Object {
public:
    Callback<int> callback() { return bind(&Player::score); }
    void hear(Object* source, const EventName<int>& name) { listen(source, name, &Player::score); }
    void score(int points) { total += points; }
    long total = 0;
};

void throughStdFunction(benchmark::State& state) {
    const auto player = make<Player>();
    std::function<void(int)> call = [raw = player.get()](int points) { raw->score(points); };
    for (auto _ : state) {
        benchmark::DoNotOptimize(call);
        call(1);
    }
}
BENCHMARK(throughStdFunction);

void throughCallback(benchmark::State& state) {
    const auto player = make<Player>();
    Callback<int> call = player->callback();
    for (auto _ : state) {
        benchmark::DoNotOptimize(call);
        call(1);
    }
}
BENCHMARK(throughCallback);

// One event, heard by so many, on a bus that knows 300 other names.
void eventsHeard(benchmark::State& state) {
    const auto bus = make<Object>();
    const auto hearers = state.range(0);
    std::vector<Ref<Player>> players;
    for (int i = 0; i < 300; ++i) {
        const EventName<int> other(("event" + std::to_string(i)).c_str());
        players.push_back(make<Player>());
        players.back()->hear(bus, other);
    }
    for (int i = 0; i < hearers; ++i) {
        players.push_back(make<Player>());
        players.back()->hear(bus, SCORE);
    }
    for (auto _ : state) bus->raise(SCORE, 1);
    const auto heard = static_cast<double>(state.iterations() * hearers);
    state.counters["heard/s"] = benchmark::Counter(heard, benchmark::Counter::kIsRate);
}
BENCHMARK(eventsHeard)->Arg(1)->Arg(10)->Arg(1000);

class Score : public Model {};
class Window : public Display {};
class WindowMediator : public Mediator<Window> {
public:
    WindowMediator() {
        listen(view, SCORE, &WindowMediator::hear);
        listen(everywhere, SCORE, &WindowMediator::hear);
    }

private:
    void hear() {}
    Inject<Score> score;
};

template <class View> void addAndRemove(benchmark::State& state) {
    const auto stage = make<Stage>();
    const auto root = make<Context>(stage.get());
    const auto other = make<Context>(stage.get(), root.get());
    root->map<Score>();
    root->mediate<WindowMediator>();
    const auto view = make<View>();
    for (auto _ : state) {
        stage->addChild(view);
        stage->removeChild(view);
        freeReleased();
    }
    stage->dispose();
    root->dispose();
}
BENCHMARK(addAndRemove<Display>);
BENCHMARK(addAndRemove<Window>);

}   // namespace
}   // namespace zenka

BENCHMARK_MAIN();
