// The time of a battle, counted in frame steps, 24 a second. In each step first the models work, then the callbacks of
// views, then the time-outs that are due; after every 24th comes what happens once a second. A replayed fight has one of
// these, too. There is one at a time, from open() to close().
//
//     TimerManager::getInstance()->addPerFrameTarget(bind(&MapMonsterModel::perFrameHandler));
#pragma once

#include "runtime/base/clock.h"

#include <algorithm>

namespace zenka::battle {

class TimerManager : public Object {
public:
    enum Kind {
        BATTLE,   // the newest of the due time-outs comes first
        REPLAY,   // the oldest comes first, and what it adds counts in the same step; a second is a second of real time
    };
    TimerManager(Clock* frames, Kind kind);

    // Begins a step: whoever strikes does it now.
    static constexpr EventName<> STEP{"step"};

    static TimerManager* getInstance() { return current_; }   // none outside a battle
    static void open(Clock* frames, Kind kind = BATTLE);
    static void startRun();
    static void stopRun();   // the whole field stands still meanwhile
    static void close();     // what was pending is never called

    // Each object and function is there once. What is added in a step is reached in the same one.
    void addPerFrameTarget(const Callback<>& target) { add(targets_, target); }
    void removePerFrameTarget(const Callback<>& target) { std::erase(targets_, target); }
    void addPerFrameCallBack(const Callback<double>& call) { add(callbacks_, call); }   // may take the seconds passed
    void removePerFrameCallBack(const Callback<double>& call) { std::erase(callbacks_, call); }
    void addPerSecondTarget(const Callback<>& target) { add(secondTargets_, target); }
    void removePerSecondTarget(const Callback<>& target) { std::erase(secondTargets_, target); }

    // Time-outs run once. Of n frames, the step after the n-th; a second of theirs has 30 frames. They give their number,
    // by which both are taken off.
    static constexpr double FPS = 30;
    int addPerFrameOut(const Callback<>& call, double frames);
    int addPerSencondOut(const Callback<>& call, double seconds) { return addPerFrameOut(call, seconds * FPS); }
    void removePerFrameOut(int id);
    void removePerSencondOut(int id) { removePerFrameOut(id); }

private:
    struct PerframeOutVO {
        int id;
        Callback<> call;
        double frames;   // left
    };
    template <class Call> static void add(std::vector<Call>& calls, const Call& call) {
        std::erase_if(calls, [](const Call& other) { return other.over(); });
        if (!std::ranges::count(calls, call)) calls.push_back(call);
    }
    template <class Call, class... Given> void work(const std::vector<Call>& calls, Given... given);
    void onFrame();
    void runTimeOuts();
    void onSecond();
    PerframeOutVO* next(int after);

    static inline Ref<TimerManager> current_;

    const Ref<Clock> frames_;
    const Kind kind_;
    bool running_ = false;
    int currentID_ = 0;
    int enterFrameCount_ = 0;
    std::vector<Callback<>> targets_, secondTargets_;
    std::vector<Callback<double>> callbacks_;
    std::vector<PerframeOutVO> timeOuts_;   // the oldest first
};

}   // namespace zenka::battle
