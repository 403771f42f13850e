// The rod with its line, the float, and the fish that leaps out of the pond into its slot.
#pragma once

#include "runtime/display/image.h"

namespace zenka {

class FishiRode : public Display {
public:
    FishiRode();

    void setRodePlace(Point place);   // where the float lies, on the board
    void startMoveRode();             // a fish pulls at it
    void reset();

private:
    void showLine();

    FrameClip* float_ = nullptr;
    Display* line_ = nullptr;
    Point place_;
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
