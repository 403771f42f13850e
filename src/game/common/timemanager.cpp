#include "game/common/timemanager.h"

#include "runtime/device/program.h"

#include <cmath>

namespace zenka {

namespace {
constexpr double AT_ONCE = 6 * 3600;   // seconds made up for in one turn; the rest follows, so a month stops no frame
constexpr double ROUNDING = 1e-6;
}   // namespace

void TimeManager::addSecFun(const Callback<>& function) {
    if (std::ranges::count(functions_, function)) return;

    functions_.push_back(function);
    if (counted_) return;
    counted_ = program()->loop->times->steady();
    listen(program()->loop->timers, Clock::SCREEN, &TimeManager::tick);   // never stops
}

void TimeManager::deleteSecFun(const Callback<>& function) { std::erase(functions_, function); }

// Looks at the clock in each turn: the first one after a sleep has made up for it before a new answer can come.
void TimeManager::tick() {
    const double passed = std::floor(program()->loop->times->steady() - *counted_ + ROUNDING);
    for (double second = 0; second < std::min(passed, AT_ONCE); ++second) ++*counted_, callAll();
}

void TimeManager::callAll() {
    std::erase_if(functions_, [](const Callback<>& function) { return function.over(); });
    for (const auto& function : std::vector(functions_))
        if (std::ranges::count(functions_, function)) function();
}

}   // namespace zenka
