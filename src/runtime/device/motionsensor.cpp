#include "runtime/device/motionsensor.h"

#include <SDL.h>

namespace zenka {

namespace {

class DeviceSensor : public MotionSensor {
public:
    explicit DeviceSensor(SDL_Sensor* sensor) : sensor_(sensor) {}

private:
    ~DeviceSensor() override { SDL_SensorClose(sensor_); }

    SDL_Sensor* const sensor_;
};

Ref<MotionSensor> open() {
    if (SDL_InitSubSystem(SDL_INIT_SENSOR) != 0) return nullptr;
    for (int i = 0; i < SDL_NumSensors(); ++i)
        if (SDL_SensorGetDeviceType(i) == SDL_SENSOR_ACCEL)
            if (SDL_Sensor* const sensor = SDL_SensorOpen(i)) return make<DeviceSensor>(sensor);
    return nullptr;
}

Ref<MotionSensor>& current() {
    static Ref<MotionSensor> one = open();
    return one;
}

}   // namespace

MotionSensor* motionSensor() { return current(); }

void setMotionSensor(MotionSensor* sensor) { current() = sensor; }

bool giveMotion(const SDL_Event& event) {
    if (event.type != SDL_SENSORUPDATE) return false;
    const float* const metres = event.sensor.data;
    constexpr double G = SDL_STANDARD_GRAVITY;
    const MotionSensor::Acceleration felt{metres[0] / G, metres[1] / G, metres[2] / G};
    if (MotionSensor* const sensor = motionSensor()) sensor->raise(MotionSensor::UPDATE, felt);
    return true;
}

}   // namespace zenka
