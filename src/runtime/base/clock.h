// The time of one display root: whole frame steps of 1/24 s, and what follows the screen: tweens, scrolling, delayed
// calls. What an object has asked of it falls silent with the object. The main loop turns it, or a test by hand.
#pragma once

#include "runtime/base/tween.h"

#include <cmath>

namespace zenka {

class Clock : public Object {
public:
    static constexpr double STEP = 1.0 / 24;
    static constexpr int MOST_STEPS = 5;           // in one turn; a later one loses time instead of catching up
    static constexpr EventName<> FRAME{"frame"};   // listen(clock, Clock::FRAME, ...) hears every step
    static constexpr EventName<double> SCREEN{"screenFrame"};   // once a turn, with the seconds since the last one

    void after(double seconds, Callback<> call);
    void every(double seconds, Callback<> call);   // the same object and function is there once
    void cancel(const Callback<>& call);

    template <class T> void tween(T* target, double seconds, std::initializer_list<std::type_identity_t<To<T>>> goals,
                                  const Tweening& how = {}) {
        tweens_.add(target, seconds, {goals.begin(), goals.end()}, how);
    }
    template <class T> void tween(const Ref<T>& target, double seconds,
                                  std::initializer_list<std::type_identity_t<To<T>>> goals, const Tweening& how = {}) {
        tween(target.get(), seconds, goals, how);
    }
    void stopTweens(const Object* target) { tweens_.stop(target); }

    // One turn: timers, the frame steps that are due, tweens and delayed calls, then memory is freed.
    void turn(double seconds);
    // Its parts, for the main loop, which hands out the touches after the timers.
    void runTimers(double seconds);
    void runSteps();
    void runTweens(double seconds);

    double now() const { return now_; }

    // What is told as a share per frame step, for any other time: the speed stays the same at any rate.
    static float share(float perStep, double seconds) {
        return 1 - std::pow(1 - perStep, static_cast<float>(seconds / STEP));
    }

private:
    struct Entry {
        double due;
        double period;
        unsigned serial;
        Bound call;
    };
    using Entries = std::vector<Entry>;   // the next one first

    void add(Entries& entries, Entry entry);
    void runDue(Entries& entries, const char* occasion);

    double now_ = 0;
    double late_ = 0;   // time that has not become a step yet
    unsigned lastSerial_ = 0;
    Entries timers_;
    Entries delays_;
    Tweens tweens_;
};

}   // namespace zenka
