#include "tests/game/battle/core/battlefield.h"

namespace zenka::battle {

namespace {

class BattleClock : public Battlefield {
protected:
    void TearDown() override {
        ear = nullptr, worker = nullptr;
        Battlefield::TearDown();
    }
    std::string heardIn(int count) {
        frames(count);
        return std::exchange(ear->heard, {});
    }

    // Adds a time-out while the clock works.
    struct Worker : Object {
        int frames = 0;
        Ref<Ear> ear;
        Callback<> call() { return bind(&Worker::work); }
        void work() {
            TimerManager::getInstance()->addPerFrameOut(ear->call("out"), frames);
            TimerManager::getInstance()->removePerFrameTarget(call());
        }
    };

    // Walks by the time that has passed.
    struct Walker : Object {
        double walked = 0;
        Ref<Ear> ear;
        Callback<double> call() { return bind(&Walker::walk); }
        void walk(double seconds) { walked += seconds, ear->call("view")(); }
    };

    Ref<Ear> ear = make<Ear>();
    Ref<Worker> worker = make<Worker>();
};

}   // namespace

TEST_F(BattleClock, ATimeOutOfSoManyFramesComesInTheNextOne) {
    time().addPerFrameOut(ear->call("0"), 0);
    time().addPerFrameOut(ear->call("3"), 3);
    time().addPerSencondOut(ear->call("fifth"), 0.2);   // six frames, not five
    EXPECT_EQ(heardIn(1), "0");
    EXPECT_EQ(heardIn(2), "");
    EXPECT_EQ(heardIn(1), "3");
    EXPECT_EQ(heardIn(2), "");
    EXPECT_EQ(heardIn(1), "fifth");
    EXPECT_EQ(heardIn(100), "");
}

TEST_F(BattleClock, AddedInAFrameItCountsFromThatFrameOn) {
    worker->ear = ear;
    for (const int count : {0, 1}) {
        worker->frames = count;
        time().addPerFrameTarget(worker->call());
        EXPECT_EQ(heardIn(1), count ? "" : "out");
        EXPECT_EQ(heardIn(1), count ? "out" : "");
    }
}

TEST_F(BattleClock, AFrameGoesFromModelsToViewsToTimeOutsAndTheSecondComesLast) {
    frames(23);
    time().addPerSecondTarget(ear->call("second"));
    time().addPerFrameOut(ear->call("older"), 0);
    time().addPerFrameOut(ear->call("newer"), 0);
    const auto walker = make<Walker>();
    walker->ear = ear;
    time().addPerFrameCallBack(walker->call());
    time().addPerFrameTarget(ear->call("model"));
    EXPECT_EQ(heardIn(1), "model view newer older second");
    EXPECT_EQ(heardIn(1), "model view");
    EXPECT_EQ(walker->walked, 2 * Clock::STEP);
}

TEST_F(BattleClock, WhileItStandsNothingCounts) {
    time().addPerFrameOut(ear->call("out"), 1);
    frames();
    TimerManager::stopRun();
    EXPECT_EQ(heardIn(50), "");
    TimerManager::startRun();
    EXPECT_EQ(heardIn(1), "out");
}

TEST_F(BattleClock, ClosingForgetsWhatWasPending) {
    time().addPerFrameOut(ear->call("out"), 1);
    TimerManager::close();
    EXPECT_EQ(TimerManager::getInstance(), nullptr);
    TimerManager::open(clock);
    TimerManager::startRun();
    EXPECT_EQ(heardIn(10), "");
    EXPECT_EQ(time().addPerFrameOut({}, 0), 1);
}

TEST_F(BattleClock, AReplayCallsTheOldestFirstAndMayEndInTheMiddleOfAFrame) {
    struct Curtain : Object {
        Callback<> call() { return bind(&Curtain::fall); }
        void fall() { TimerManager::close(); }
    };
    TimerManager::close();
    TimerManager::open(clock, TimerManager::REPLAY);
    TimerManager::startRun();
    const auto curtain = make<Curtain>();
    time().addPerSecondTarget(ear->call("second"));
    time().addPerFrameOut(ear->call("older"), 23);
    time().addPerFrameOut(curtain->call(), 23);
    time().addPerFrameOut(ear->call("newer"), 23);
    EXPECT_EQ(heardIn(30), "second older");
    EXPECT_EQ(TimerManager::getInstance(), nullptr);
}

}   // namespace zenka::battle
