// Motions of one thing, one after the other: the seeds that the farm's pest drops fly in an arc, lie there, and go.
//   queue->start({make<ParabolaAnimation>(icon, from, to), make<GlideAnimation>(icon, 0.5, {toAlpha(0)})}, bind(&Farm::onLanded));
#pragma once

#include "runtime/display/motion.h"

namespace zenka {

class IAnimation : public Object {
public:
    static constexpr EventName<> COMPLETE{"complete"};

    virtual void start() = 0;
    virtual void advanceTime(double) {}   // seconds; once a frame step
};

// Through both points, and highest halfway, so far above the end.
class Parabola {
public:
    static constexpr double HEIGHT = 150;

    Parabola(Point start, Point end, double height = HEIGHT);
    double getY(double x) const { return a * x * x + b * x + c; }

    double a, b, c;
};

// Goes by frame steps, and only to the right. It ends beside its end point.
class ParabolaAnimation : public IAnimation {
public:
    static constexpr float speedX = 15;   // in each

    ParabolaAnimation(Display* target, Point start, Point end) : target_(target), end_(end), way_(start, end) {}
    void start() override {}
    void advanceTime(double seconds) override;

private:
    const Ref<Display> target_;
    const Point end_;
    const Parabola way_;
};

class GlideAnimation : public IAnimation {
public:
    GlideAnimation(Display* target, double duration, std::vector<To<Display>> vars)   // none: a pause
        : target_(target), duration_(duration), vars_(std::move(vars)) {}
    void start() override;

private:
    void onEnd() { raise(COMPLETE); }

    const Ref<Display> target_;
    const double duration_;
    const std::vector<To<Display>> vars_;
};

class Animation2DQueue : public Object {
public:
    explicit Animation2DQueue(Clock* clock) : clock_(clock) {}
    void start(std::vector<Ref<IAnimation>> steps, const Callback<>& then);

private:
    void next();
    void onFrame();

    const Ref<Clock> clock_;
    std::vector<Ref<IAnimation>> steps_;
    Ref<IAnimation> current_;
    std::size_t index_ = 0;
    Callback<> then_;
};

}   // namespace zenka
