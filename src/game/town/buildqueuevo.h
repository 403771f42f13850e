// The queues in which the town is built: the first one is free, the others are paid for and last for a time.
#pragma once

#include "game/common/itemid.h"
#include "game/common/myevent.h"

namespace zenka {

struct BuildQueueDataEvent : MyEvent {
    static constexpr EventName<> updateData{"updateData"};   // everywhere: a queue or the limits have changed

    // On a queue's own record
    static constexpr EventName<> coolingTimeChange{"coolingTimeChange"};
    static constexpr EventName<> openTimeChange{"openTimeChange"};
    static constexpr EventName<> queueStyleChange{"queueStyleChange"};

    static constexpr EventName<> queuqNumChange{"queueNumChange"};   // nobody raises it yet
};

struct BuildQueueConfig {
    static constexpr int queueCommonNum = 1;                                     // free queues
    static constexpr const char* speedUpNeedItemId = ItemId::FOREMANS_WHISTLE;   // ends a cool-down
};

class OneQueueVo : public Object {
public:
    int id = 0;

    double time() const { return time_; }           // seconds of cool-down left; above 0 it is busy
    double openTime() const { return openTime_; }   // seconds for which a paid queue is still there
    bool isLock() const { return isLock_; }         // it takes no upgrade now
    bool isFreeQueue() const { return id < BuildQueueConfig::queueCommonNum; }

    // Each tells those who listen to the record.
    void setTime(double seconds) {
        time_ = seconds;
        raise(BuildQueueDataEvent::coolingTimeChange);
    }
    void setOpenTime(double seconds) {
        openTime_ = seconds;
        raise(BuildQueueDataEvent::openTimeChange);
    }
    void setIsLock(bool locked) {
        isLock_ = locked;
        raise(BuildQueueDataEvent::queueStyleChange);
    }

private:
    double time_ = 0, openTime_ = 0;
    bool isLock_ = false;
};

// What the player's VIP grade allows, as it was at the login.
class BuildQueueVo : public Object {
public:
    static constexpr bool canClearCount = false;   // the limit of the day's speed-ups does not hold

    int queueCountMax = 0;
    double queueCoolTime = 0;   // seconds
    int clearCount = 0;         // speed-ups asked for today
    int clearCountMax = 0;

    int canClear() const { return canClearCount ? std::max(0, clearCountMax - clearCount) : 3; }
};

}   // namespace zenka
