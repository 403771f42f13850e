// Points for being active: what counts is listed in a table, each a few times a day, and enough points open a row of
// boxes. The server counts; the login brings how far the day has come.
#pragma once

#include "game/player/basemodel.h"
#include "game/tables/events.h"

namespace zenka {

class BackpackModel;

class ActivityModel : public BaseModel {
public:
    using Activities = std::vector<Ref<ActivityVo>>;

    ActivityModel();

    void initUserActivityInfo(const Value& info);   // the login's "activityInfo"
    void addUserActivityById(int activityId, int times = 1);
    void getReward();               // opens the next box
    void resetUserActivityData();   // a new day

    const Activities& userActivityData() const { return activities_; }   // what is still to do comes first
    int userPoint() const { return userPoint_; }
    int gotBox() const { return gotBox_; }   // the last one that was opened today
    int count() const { return count_; }     // boxes that can be opened now

private:
    void startAnew();
    void moveToTheEnd(std::size_t place);
    void countBoxes();
    void onReward(const Value& reply);

    Activities activities_;   // with the day's progress, so not the tables' own rows
    int userPoint_ = 0;
    int gotBox_ = 0;
    int count_ = 0;

    Inject<BackpackModel> bagModel;
};

}   // namespace zenka
