// The pest that lives on the farm. The player drives it off, some times a day for nothing, more often for ingots; it drops
// what it has eaten, and grows. The server counts; the farm's record brings the counters.
#pragma once

#include "game/player/basemodel.h"

namespace zenka {

class BackpackModel;
class BaseItemInfo;
class ItemConusmerModel;
class TimeManager;

class BugabooVO : public Object {
public:
    int level = 0;
    int curExp = 0, maxExp = 0;         // toward its next level
    int freeTimes = 3, vipTimes = 20;   // drives that are left today; until the farm's record says so
    int costExp = 0;
    std::vector<Ref<const BaseItemInfo>> seedList;   // what the last drive has brought, for the icons that fly
    std::string description;
    bool isLvUp = false;
};

class BugabooModel : public BaseModel {
public:
    static constexpr const char* BUGABOO_ITEM_ID = ItemId::FLY_SWATTER;   // its price is that of a drive
    static constexpr int DRIVE_METHOD_FREE = 1, DRIVE_METHOD_INGOT = 2;

    BugabooModel();

    BugabooVO* vo() const { return vo_; }
    bool isFirstOpen = true;   // no drive since the farm's record

    void updateCommonProps(const Value& record);
    void requestDriveBugaboo(int driveType);
    void requestTackOffYuanbaoComplete(const Value& request);
    void driveComplete(const Value& reply);
    void reset();

    // Lets it jump after a while.
    void startSecHandler();
    void stopSecHandler();
    void resetCount();

private:
    void keep(const Value& bonuses);
    void tick();

    const Ref<BugabooVO> vo_ = make<BugabooVO>();
    int driveType_ = 0;
    int countdown_ = -1;   // seconds; 0 or below: none

    Inject<BackpackModel> backpackModel;
    Inject<ItemConusmerModel> paidReplies;
    Inject<TimeManager> timeManager;
};

}   // namespace zenka
