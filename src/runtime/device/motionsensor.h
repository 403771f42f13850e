// Feels how the device is moved: shaking it is a way to play. Few desktops have one; tests bring a scripted one.
#pragma once

#include "runtime/base/object.h"

union SDL_Event;

namespace zenka {

class MotionSensor : public Object {
public:
    struct Acceleration {
        double x, y, z;   // in g
    };
    static constexpr EventName<Acceleration> UPDATE{"update"};
};

MotionSensor* motionSensor();   // none, mostly; the device's own unless a test has set another
void setMotionSensor(MotionSensor* sensor);
bool giveMotion(const SDL_Event& event);   // false for events of another kind

}   // namespace zenka
