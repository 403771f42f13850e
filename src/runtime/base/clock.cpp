#include "runtime/base/clock.h"

#include <algorithm>

namespace zenka {

namespace {
constexpr double ROUNDING = 1e-9;   // 24 steps make one second
}

void Clock::after(double seconds, Callback<> call) {
    add(delays_, {now_ + seconds, 0, ++lastSerial_, std::move(call)});
}

void Clock::every(double seconds, Callback<> call) {
    const bool there = std::ranges::any_of(timers_, [&](const Entry& entry) { return entry.call == call; });
    if (!there) add(timers_, {now_ + seconds, seconds, ++lastSerial_, std::move(call)});
}

void Clock::cancel(const Callback<>& call) {
    for (Entries* entries : {&timers_, &delays_})
        std::erase_if(*entries, [&](const Entry& entry) { return entry.call == call; });
}

void Clock::turn(double seconds) {
    runTimers(seconds);
    runSteps();
    runTweens(seconds);
    freeReleased();
}

void Clock::runTimers(double seconds) {
    now_ += seconds;
    late_ += seconds;
    runDue(timers_, "a timer");
}

void Clock::runSteps() {
    for (int steps = 0; late_ + ROUNDING >= STEP; ++steps) {
        if (steps == MOST_STEPS) {
            late_ = 0;
            break;
        }
        late_ -= STEP;
        raise(FRAME);
    }
}

void Clock::runTweens(double seconds) {
    raise(SCREEN, seconds);
    tweens_.turn(seconds);
    runDue(delays_, "a delayed call");
}

void Clock::add(Entries& entries, Entry entry) {
    const auto place = std::ranges::upper_bound(entries, entry.due, {}, &Entry::due);
    entries.insert(place, std::move(entry));
}

// Calls may add and cancel others. What they add waits for the next turn, even if it is due at once.
void Clock::runDue(Entries& entries, const char* occasion) {
    const unsigned last = lastSerial_;
    for (;;) {
        const auto next = std::ranges::find_if(entries, [&](const Entry& entry) { return entry.serial <= last; });
        if (next == entries.end() || next->due > now_ + ROUNDING) return;

        Entry entry = std::move(*next);
        entries.erase(next);
        if (entry.call.over()) continue;

        const Bound call = entry.call;
        if (entry.period > 0) {
            entry.due += entry.period;
            add(entries, std::move(entry));
        }
        call.run(occasion, nullptr);
    }
}

}   // namespace zenka
