// A day at the pond: the cast that goes on, and the fish that were caught. They tell those who listen to them what
// changes; only the model changes them.
#pragma once

#include "game/fishing/fishdataevent.h"

namespace zenka {

class FishInfo;

struct FishingConfig {
    static constexpr double TIMETOTEL = 6;       // seconds in which the wait bar runs
    static constexpr double TIMERISE = 3;        // the shortest wait for a bite
    static constexpr double MISSPERCENT = 0.1;   // of the waits last longer than the bar
    static constexpr int FISHTYPECOUNT = 10;
    static constexpr int ONEKEYFISHINGTIME = 30;   // seconds a cast when the rod fishes by itself
    static constexpr int BITE = 10;                // seconds in which a fish can be pulled out
};

class FishingVo : public Object {
public:
    enum Style { RESTS, READY, WAITS, BITES, BY_ITSELF };

    bool canOneKeyFishing = false;   // all casts at once, for nothing or for gold
    int countMax = 0;                // casts a day
    double time1 = 0;                // seconds until the bite

    int count() const { return count_; }   // casts left today
    Style style() const { return style_; }
    int time2() const { return time2_; }   // seconds left to pull
    int time3() const { return time3_; }   // seconds for which the rod still fishes by itself
    void setCount(int count);
    void setStyle(Style style);
    void setTime2(int seconds);
    void setTime3(int seconds);
    void updateData(const Value& reply);

private:
    int count_ = 0, time2_ = 0, time3_ = 0;
    Style style_ = RESTS;
};

class FishVo : public Object {
public:
    explicit FishVo(int id) : id(id) {}

    const int id;   // 1 to 10
    int count() const { return count_; }
    void updateVo(int count);
    const FishInfo* info() const;   // none if the tables lack it

private:
    int count_ = 0;
    bool changed_ = false;
};

}   // namespace zenka
