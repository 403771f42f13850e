#include "game/ui/enterframemanager.h"

#include "runtime/base/clock.h"
#include "runtime/device/program.h"

#include <algorithm>
#include <ranges>

namespace zenka {

EnterFrameManager* EnterFrameManager::getInstance() { return program()->only<EnterFrameManager>(); }

void EnterFrameManager::startEnterFrame() {
    if (Stage* const stage = stage_.get()) listen(stage->clock, Clock::SCREEN, &EnterFrameManager::onScreen);
}

void EnterFrameManager::stopEnterFrame() {
    if (Stage* const stage = stage_.get()) unlisten(stage->clock, Clock::SCREEN, &EnterFrameManager::onScreen);
}

void EnterFrameManager::registerEnterFrameFunction(const Callback<double>& call) {
    std::erase_if(calls_, [](const Callback<double>& one) { return one.over(); });
    if (std::ranges::find(calls_, call) == calls_.end()) calls_.push_back(call);
}

void EnterFrameManager::onScreen(double seconds) {
    const auto calls = calls_;   // who comes or goes meanwhile counts from the next picture on
    for (const Callback<double>& call : std::views::reverse(calls)) call(seconds * 1000);
}

}   // namespace zenka
