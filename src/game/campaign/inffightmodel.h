// The endless battle outside of it: attempts of the day, how far the run is, and the two rankings of kills.
#pragma once

#include "game/common/myevent.h"
#include "game/player/basemodel.h"

namespace zenka {

class ItemConusmerModel;

struct InfFightEvent : MyEvent {   // everywhere
    static constexpr EventName<> GET_DATA_SUCESS{"get_data_sucess"};
    static constexpr EventName<> REFRESH_RANK_DAY_SUCCESS{"refresh_rank_day_success"};
    static constexpr EventName<> REFRESH_RANK_WEEK_SUCCESS{"refresh_rank_week_success"};
    static constexpr EventName<> ADD_ENDLESS_SUCCESS{"add_endless_success"};   // an attempt was bought
    static constexpr EventName<> CLEAR_OUT_SUCCESS{"clear_out_success"};
};

class InfFightMyData : public Object {
public:
    static constexpr int totalWaveNum = 200;   // which the screen's track stands for

    double leftCount = 0;       // attempts left today
    double killNum = 0;         // today
    bool isBattling = false;    // a run was left, and can be gone on with
    double nextBuyOmoney = 0;   // what the next attempt costs
    double nextBuyCount = 0;    // which one it is; -1: no more today
    double nextBuyTotal = 0;
    Value dayReward, hisReward;            // the player's places: rankId, money, itemId, itemCount
    double curWaveId = 0, maxWaveId = 0;   // passed in this run, and ever
};

class InfFightModel : public BaseModel {
public:
    static constexpr const char* REFRESH_ITEM_ID = ItemId::DAWN_TICKET;   // its price is that of an attempt

    InfFightModel();

    InfFightMyData* myData() const { return myData_; }   // none until the server has answered
    const Value& rankDayData() const { return rankDayData_; }
    const Value& rankWeekData() const { return rankWeekData_; }

    void initData();
    void clearOut();    // the server runs on to where the player has been before
    void addCounts();   // buys an attempt
    void addEndlessCountComplete(const Value& reply);
    Callback<const Value&> onBought() { return bindToTheEnd(&InfFightModel::addEndlessCountComplete); }
    void refreshRankDay();
    void refreshRankWeek();

private:
    void onData(const Value& reply);
    void onClearedOut(const Value& reply);
    void sendAddCounts(const Value& params);
    void onRankDay(const Value& reply);
    void onRankWeek(const Value& reply);

    Ref<InfFightMyData> myData_;
    Value rankDayData_, rankWeekData_;

    Inject<ItemConusmerModel> paidReplies;
};

}   // namespace zenka
