// Calls functions back with every picture, and tells them the milliseconds since the last one: what moves by the clock.
#pragma once

#include "runtime/display/display.h"

namespace zenka {

class EnterFrameManager : public Object {
public:
    static EnterFrameManager* getInstance();

    void registerStage(Stage* stage) { stage_ = stage; }   // whose pictures count
    void startEnterFrame();
    void stopEnterFrame();   // the functions stay

    // The same is there once. Who came last is called first.
    void registerEnterFrameFunction(const Callback<double>& call);
    void removeEnterFrameFunction(const Callback<double>& call) { std::erase(calls_, call); }

private:
    void onScreen(double seconds);

    Weak<Stage> stage_;
    std::vector<Callback<double>> calls_;
};

}   // namespace zenka
