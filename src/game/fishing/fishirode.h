// The rod with its line, the float, and the fish that leaps out of the pond into its slot.
#pragma once

#include "runtime/display/image.h"

namespace zenka {

class FishiRode : public Display {
public:
    FishiRode();

    void setRodePlace(Point place);   // where the float lies, on the board
    void throwLine();                 // ... and flies there
    void startMoveRode();             // a fish pulls at it
    void reset();

private:
    float flight() const { return flight_; }
    void setFlight(float share) {
        flight_ = share;
        showLine();
    }
    void showLine();

    Display* rod_ = nullptr;
    FrameClip* float_ = nullptr;
    Display* line_ = nullptr;
    Point place_;
    float flight_ = 1;   // 1: it has landed
};

class GainAnimation : public Display {
public:
    GainAnimation();
    void playTo(Point point);   // a place on the board

private:
    void fly();
    void land();
    void onLanded();

    FrameClip *start_ = nullptr, *end_ = nullptr;
    Display* fish_ = nullptr;
    Point target_;
};

}   // namespace zenka
