#include "game/common/timemanager.h"

#include "runtime/device/program.h"

namespace zenka {

void TimeManager::addSecFun(const Callback<>& function) {
    if (std::ranges::count(functions_, function)) return;

    functions_.push_back(function);
    program()->loop->timers->every(1, bind(&TimeManager::tick));   // there once, and never stops
}

void TimeManager::deleteSecFun(const Callback<>& function) { std::erase(functions_, function); }

void TimeManager::tick() {
    std::erase_if(functions_, [](const Callback<>& function) { return function.over(); });
    for (const auto& function : std::vector(functions_))
        if (std::ranges::count(functions_, function)) function();
}

}   // namespace zenka
