// The cat on the farm. Whoever has fed her often enough may collect what she has found; in between she sleeps.
#pragma once

#include "game/common/myevent.h"
#include "runtime/module/module.h"

namespace zenka {

class CheckModel;
class FuzzletInfo;
class IRemote;
class TimeManager;
class UserModel;

struct FuzzletConfig {
    static constexpr int feedMaxCount = 10;   // then she is full
};

// Raised everywhere, with the server's reply; the last three on her record.
struct FzlDataEvent : MyEvent {
    static constexpr EventName<Value> INIT_PETDATA{"INIT_PETDATA"};
    static constexpr EventName<Value> FEED_PET{"FEED_PET"};
    static constexpr EventName<Value> GET_PETEXP{"GET_PETEXP"};
    static constexpr EventName<Value> SEVER_ERROR{"sever_error"};
    static constexpr EventName<> FUZZ_STYLE_CHANGGE{"fuzz_style_changge"};
    static constexpr EventName<> FUZZ_SLEEPTIME_CHANGGE{"fuzz_sleeptime_changge"};
    static constexpr EventName<> FUZZ_LEVEL_CHANGGE{"fuzz_level_changge"};
};

class FuzzletVo : public Object {
public:
    enum Style { HUNGRY = 1, FULL, ASLEEP };

    int feedCount = 0;   // since the last collection
    int curExp = 0;
    bool isFeed = false;   // she can be fed now

    int curLevel() const { return curLevel_; }
    int leftSleepTime() const { return leftSleepTime_; }   // seconds
    Style style() const { return style_; }
    void setCurLevel(int level);
    void setLeftSleepTime(int seconds);
    void setStyle(Style style);

    void update(const Value& reply);   // what it holds of her
    const FuzzletInfo* info() const;   // an error if the tables lack her level

private:
    int curLevel_ = 0, leftSleepTime_ = 0;
    Style style_ = HUNGRY;
};

class FuzzletModel : public Model {
public:
    void initPetData(int friendId = 0);   // 0: one's own
    void feedPet();                       // these two ask for her data as long as it has not come
    void getPetExp();

    FuzzletVo* cachedData() const { return cachedData_.get(); }   // none before
    int leftRewardCount = 0;                                      // feedings that still bring gold

private:
    void onData(const Value& reply);
    void onFed(const Value& reply);
    void onCollected(const Value& reply);
    bool refused(const Value& reply);
    void sleep();
    void tick();

    Ref<FuzzletVo> cachedData_;
    Inject<UserModel> userModel;
    Inject<IRemote> remote;
    Inject<TimeManager> timeManager;
    Inject<CheckModel> checkModel;
};

}   // namespace zenka
