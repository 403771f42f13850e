#include "game/common/timemanager.h"

#include "runtime/device/program.h"

#include <cmath>

namespace zenka {

namespace {
constexpr double ROUNDING = 1e-6;
}   // namespace

void TimeManager::addSecFun(const Callback<>& function) {
    if (std::ranges::count(functions_, function)) return;

    functions_.push_back(function);
    if (counted_) return;
    counted_ = program()->loop->times->steady();
    listen(program()->loop->timers, Clock::SCREEN, &TimeManager::tick);   // never stops
}

// It leaves a gap as long as the others are called.
void TimeManager::deleteSecFun(const Callback<>& function) { std::ranges::replace(functions_, function, Callback<>()); }

// Looks at the clock in each turn: the first one after a sleep has made up for all of it before a new answer can come, or
// what that one starts to count down would lose the rest of the night.
void TimeManager::tick() {
    const double passed = std::floor(program()->loop->times->steady() - *counted_ + ROUNDING);
    for (double second = 0; second < passed; ++second) {
        ++*counted_;
        callAll();
    }
}

void TimeManager::callAll() {
    std::erase_if(functions_, [](const Callback<>& function) { return function.over(); });
    for (std::size_t i = 0, all = functions_.size(); i < all; ++i) {
        const Callback<> function = functions_[i];   // others may join the list meanwhile
        function();
    }
}

}   // namespace zenka
