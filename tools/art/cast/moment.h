// A pose and what the pose of a body cannot say: the thing on the back, the hat, the light of a blow. The files in
// art/moves/ tell moments in words like `arm=1.3`; moment.cpp lists them.
#pragma once
#include "tools/art/cast/pose.h"

#include <string>

namespace art::moves {

// Only numbers, so that any two moments mix. A new one also needs a word, in moment.cpp.
struct Moment {
    Pose pose;
    double backX = 0, backY = 0, backTurn = 0, backSize = 1, backSway = 0;   // the thing on the back, once it is free
    double hatX = 0, hatY = 0, hatTurn = 0;                                  // so the hat
    double grip = 0;                                                         // 1: the far hand holds the shaft too
    double thrown = 0, thrownFar = 0;                                        // what was in the hand is on its way
    double reach = 0;                                                        // of a neck, a string, a line
    double ringX = 0, ringY = 0, ring = 0;                                   // something was struck here, and rings
    double power = 0;                                                        // what a charged blow gathers
    double trail = 1;                                                        // the blade leaves a light in the air
    double spin = 0;                                                         // head over heels, about the belt
    double free = 0;                                                         // 1: hat or back are drawn on their own
};

// One number of a moment, in the pose or beside it.
class Number {
public:
    constexpr Number(double Pose::*number) : ofPose_(number) {}
    constexpr Number(double Moment::*number) : ofMoment_(number) {}
    double& in(Moment& m) const { return ofPose_ ? m.pose.*ofPose_ : m.*ofMoment_; }
    double in(const Moment& m) const { return ofPose_ ? m.pose.*ofPose_ : m.*ofMoment_; }

private:
    double Pose::*ofPose_ = nullptr;
    double Moment::*ofMoment_ = nullptr;
};

Number numberCalled(const std::string& word);   // throws when there is none
Moment mix(const Moment& a, const Moment& b, double t);
void comeHomeTheShortWay(Moment& m, const Moment& rest);   // no angle is more than half a turn away from its rest

}   // namespace art::moves
