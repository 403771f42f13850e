#include "runtime/base/tween.h"

#include "runtime/base/clock.h"
#include "runtime/base/errors.h"

#include <algorithm>

namespace zenka {

namespace {
constexpr float OVERSHOOT = 1.70158f;
constexpr double INEXACT = 1e-9;   // 60 pictures make one second

float quadIn(float t) { return t * t; }
float backIn(float t) { return t * t * ((OVERSHOOT + 1) * t - OVERSHOOT); }
float bounceOut(float t) {
    constexpr float HEIGHT = 7.5625f, LENGTH = 2.75f;
    struct Hop {
        float end, middle, rest;
    };
    for (const Hop hop : {Hop{1, 0, 0}, {2, 1.5f, 0.75f}, {2.5f, 2.25f, 0.9375f}})
        if (t < hop.end / LENGTH) return HEIGHT * quadIn(t - hop.middle / LENGTH) + hop.rest;
    return HEIGHT * quadIn(t - 2.625f / LENGTH) + 0.984375f;
}
}   // namespace

float eased(Ease ease, float t) {
    switch (ease) {
    case Ease::LINEAR: return t;
    case Ease::QUAD_IN: return quadIn(t);
    case Ease::QUAD_OUT: return 1 - quadIn(1 - t);
    case Ease::QUAD_BOTH: return t < 0.5f ? 2 * quadIn(t) : 1 - 2 * quadIn(1 - t);
    case Ease::BACK_IN: return backIn(t);
    case Ease::BACK_OUT: return 1 - backIn(1 - t);
    case Ease::BOUNCE: return bounceOut(t);
    }
    return t;
}

void Tweens::add(Object* target, double seconds, std::vector<Goal> goals, const Tweening& how) {
    if (how.takeOver) stop(target);
    tweens_.push_back({target, std::move(goals), {}, seconds, -how.delay, how.ease, how.then});
}

void Tweens::stop(const Object* target) {
    for (Tween& tween : tweens_)
        if (tween.target.get() == target) tween.state = State::OVER;
}

// Those that begin meanwhile wait for the next turn.
void Tweens::turn(double seconds) {
    const std::size_t count = tweens_.size();
    for (std::size_t i = 0; i < count; ++i) {
        Tween& tween = tweens_[i];
        Object* const target = tween.target.get();
        if (!target || target->disposed()) tween.state = State::OVER;
        if (tween.state == State::OVER) continue;
        try {
            advance(tween, *target, seconds);
        } catch (...) {   // out of a setter
            tween.state = State::OVER;
            reportError(classOf(*target), "a tween");
        }
    }
    std::erase_if(tweens_, [](const Tween& tween) { return tween.state == State::OVER; });
}

void Tweens::advance(Tween& tween, Object& target, double seconds) {
    // Building what moves may have taken long. It shall be seen from the beginning all the same.
    if (tween.state == State::NEW) {
        seconds = std::min(seconds, Clock::STEP);
        tween.state = State::WAITING;
    }
    tween.passed += seconds;
    if (tween.passed + INEXACT < 0) return;

    if (tween.state == State::WAITING) {
        for (const Goal& goal : tween.goals) tween.from.push_back(goal.get(target));
        tween.state = State::MOVING;
    }
    const bool ends = tween.passed + INEXACT >= tween.seconds;
    const float share = ends ? 1 : eased(tween.ease, static_cast<float>(std::max(0.0, tween.passed / tween.seconds)));
    for (std::size_t i = 0; i < tween.goals.size(); ++i) {
        const auto& [get, set, to] = tween.goals[i];
        set(target, ends ? to : tween.from[i] + (to - tween.from[i]) * share);
    }
    if (!ends || tween.state == State::OVER) return;
    tween.state = State::OVER;
    tween.then();
}

}   // namespace zenka
