// The two bars of the pond. While a fish bites, a ball runs to and fro; where the player stops it decides how good the
// catch is. While he waits for a bite, the other one fills.
#pragma once

#include "runtime/display/image.h"

namespace zenka {

class FishingVo;

class MoveBar : public Display {
public:
    MoveBar();

    void restart();                         // at rest, in the middle
    void startMove(bool anywhere = true);   // from a place that nobody can foresee
    int stopMove();                         // where it stands: 0 to 100
    static int gradeOf(int stop);           // 3 in the middle, 1 at the ends

    float topPosition() const { return topPosition_; }
    void setTopPosition(float place);
    float v = 20;   // of the ball, in a frame step; below 0 to the left

private:
    void move(double seconds);

    Display* top_ = nullptr;
    float topPosition_ = 0;
};

class TimeMoveBar : public Display {
public:
    static constexpr EventName<> OVER{"timeMoveBarOver"};

    TimeMoveBar();
    void startMove(const FishingVo& record);
    void stopMove();

private:
    void fill();

    Display* bar_ = nullptr;
    double timeBegin_ = 0, waitingTime_ = 0;   // seconds
};

}   // namespace zenka
