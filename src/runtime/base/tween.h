// Tweens carry properties of an object from where they are to a goal:
//   clock->tween(window, 0.3, {toY(40), toAlpha(1)}, {.ease = Ease::BACK_OUT, .then = bind(&Popup::shown)});
#pragma once

#include "runtime/base/object.h"

#include <deque>

namespace zenka {

enum class Ease : char { LINEAR, QUAD_IN, QUAD_OUT, QUAD_BOTH, BACK_IN, BACK_OUT, BOUNCE };
float eased(Ease ease, float share);   // 0 to 0, 1 to 1

// One property, by the functions that read and write it, and where it goes.
struct Goal {
    float (*get)(const Object&);
    void (*set)(Object&, float);
    float to;
};

// A goal for objects of this class and those derived from it.
template <class T> struct To : Goal {
    explicit To(const Goal& goal) : Goal(goal) {}
    template <class Base>
    requires std::derived_from<T, Base> To(const To<Base>& other) : Goal(other) {}
};

// inline To<Bar> toShare(float share) { return to<&Bar::share, &Bar::setShare>(share); }
template <auto GET, auto SET> auto to(float value) {
    using T = typename detail::Member<decltype(SET)>::Class;
    return To<T>({[](const Object& object) { return (static_cast<const T&>(object).*GET)(); },
                  [](Object& object, float now) { (static_cast<T&>(object).*SET)(now); }, value});
}

struct Tweening {
    Ease ease = Ease::LINEAR;
    double delay = 0;        // it starts from where the object is then
    bool takeOver = false;   // stops the object's other tweens; otherwise they go on beside it, and the last one wins
    Callback<> then = {};    // at its end; not if it is stopped or its object ends
};

// The tweens of one clock.
class Tweens {
public:
    void add(Object* target, double seconds, std::vector<Goal> goals, const Tweening& how);
    void stop(const Object* target);
    void turn(double seconds);

private:
    enum class State : char { NEW, WAITING, MOVING, OVER };
    struct Tween {
        Weak<Object> target;
        std::vector<Goal> goals;
        std::vector<float> from;
        double seconds;
        double passed;   // below 0 while it waits
        Ease ease;
        Callback<> then;
        State state = State::NEW;
    };
    static void advance(Tween& tween, Object& target, double seconds);

    std::deque<Tween> tweens_;   // one may begin while another is moving
};

}   // namespace zenka
