// What filling the store of static tables costs at the start, the pauses left aside, and what it keeps in memory.
#include "game/tables/steps.h"

#include <benchmark/benchmark.h>
#include <malloc.h>

namespace zenka {
namespace {

void fill() {
    for (const TableStep& step : tableSteps()) step.compiled(step.file, *StaticInfoManager::getInstance());
}

void storeFilled(benchmark::State& state) {
    for (auto _ : state) {
        fill();
        state.PauseTiming();
        StaticInfoManager::close();
        freeReleased();
        state.ResumeTiming();
    }
    const auto before = mallinfo2().uordblks;
    fill();
    state.counters["bytes"] = static_cast<double>(mallinfo2().uordblks - before);
    StaticInfoManager::close();
    freeReleased();
}
BENCHMARK(storeFilled)->Unit(benchmark::kMillisecond);

}   // namespace
}   // namespace zenka

BENCHMARK_MAIN();
