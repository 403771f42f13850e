#include "game/battle/frame/timermanager.h"

namespace zenka::battle {

namespace {
constexpr int STEPS_A_SECOND = 24;
}

TimerManager::TimerManager(Clock* frames, Kind kind) : frames_(frames), kind_(kind) {
    listen(frames, Clock::FRAME, &TimerManager::onFrame);
}

void TimerManager::open(Clock* frames, Kind kind) {
    if (!current_) current_ = make<TimerManager>(frames, kind);
}

void TimerManager::startRun() {
    current_->running_ = true;
    if (current_->kind_ == REPLAY) current_->frames_->every(1, current_->bind(&TimerManager::onSecond));
}

void TimerManager::stopRun() {
    current_->running_ = false;
    current_->frames_->cancel(current_->bind(&TimerManager::onSecond));
}

void TimerManager::close() {
    if (!current_) return;
    stopRun();
    std::exchange(current_, nullptr)->dispose();
}

// A call may add others, take itself off, or end the battle.
template <class Call, class... Given> void TimerManager::work(const std::vector<Call>& calls, Given... given) {
    for (std::size_t i = 0; i < calls.size() && running_;) {
        const Call call = calls[i];
        call(given...);
        if (i < calls.size() && calls[i] == call) ++i;
    }
}

void TimerManager::onFrame() {
    if (!running_) return;
    raise(STEP);
    work(targets_);
    work(callbacks_, Clock::STEP);
    runTimeOuts();
    if (running_ && ++enterFrameCount_ % STEPS_A_SECOND == 0 && kind_ == BATTLE) onSecond();
}

int TimerManager::addPerFrameOut(const Callback<>& call, double frames) {
    timeOuts_.push_back({++currentID_, call, frames});
    return currentID_;
}

void TimerManager::removePerFrameOut(int id) {
    std::erase_if(timeOuts_, [=](const PerframeOutVO& timeOut) { return timeOut.id == id; });
}

// None at the end of the walk.
TimerManager::PerframeOutVO* TimerManager::next(int after) {
    if (kind_ == REPLAY) {
        const auto later = std::ranges::upper_bound(timeOuts_, after, {}, &PerframeOutVO::id);
        return later == timeOuts_.end() ? nullptr : &*later;
    }
    const auto earlier = std::ranges::lower_bound(timeOuts_, after, {}, &PerframeOutVO::id);
    return earlier == timeOuts_.begin() ? nullptr : &*std::prev(earlier);
}

void TimerManager::runTimeOuts() {
    int at = kind_ == REPLAY ? 0 : currentID_ + 1;
    while (PerframeOutVO* const timeOut = running_ ? next(at) : nullptr) {
        at = timeOut->id;
        if (timeOut->frames > 0) {
            --timeOut->frames;
            continue;
        }
        const Callback<> call = timeOut->call;
        call();
        removePerFrameOut(at);
    }
}

// Those who are there when it begins.
void TimerManager::onSecond() {
    for (const Callback<>& target : std::vector(secondTargets_))
        if (running_ && std::ranges::count(secondTargets_, target)) target();
}

}   // namespace zenka::battle
