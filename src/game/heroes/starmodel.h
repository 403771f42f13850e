// The star academy, in which heroes gain experience by themselves: each takes a place for 2, 4 or 8 hours. A window that
// shows them joins the clock and asks for the list.
#pragma once

#include "game/common/myevent.h"
#include "game/player/basemodel.h"
#include "game/player/herovo.h"

#include <map>

namespace zenka {

class BackpackModel;
class BuildModel;
class HeroModel;
class ItemConusmerModel;
class TimeManager;

struct StarDataEvent : MyEvent {
    // Everywhere
    static constexpr EventName<> STARDATAISUPDATE{"starDataIsUpdate"};    // the list is there
    static constexpr EventName<int> TRAINSUCCED{"starHeroTrainSucced"};   // who began, ended or rose, by his static id
    static constexpr EventName<> TRAINCELLOPNESUCCED{"strainCellOpenSucced"};   // one more place
    static constexpr EventName<std::string> SEVER{"sever"};                     // refused, and what
    static constexpr EventName<const HeroInfo&> ROUSESUCCED{"RouseSucced"};     // a new hero

    // On a TrainVo
    static constexpr EventName<> STARTRAIN_TIMECHANGE{"starHeroTrainTimeChange"};
    static constexpr EventName<> STARTRAIN_EXPCHANGE{"starHeroTrainExpChange"};
};

class TrainVo : public Object {
public:
    int id = 0;                                     // the hero, by his static id
    int timeSelect = 0;                             // hours
    int trainType = 0;                              // 0: paid in gold, or else with incense
    double timeLeft() const { return timeLeft_; }   // seconds
    unsigned expGet() const { return expGet_; }     // so far
    void setTimeLeft(double seconds);
    void setExpGet(unsigned exp);

private:
    double timeLeft_ = 0;
    unsigned expGet_ = 0;
};

class StarModel : public BaseModel {
public:
    static constexpr int SENDMSGCOOLDOWN = 10, GETEXPCOLLDOWN = 600;   // seconds between two fetches, two counts
    static constexpr int CELLBASE = 1;                                 // places that everybody has
    static constexpr const char *ITME1 = ItemId::TRAINING_INCENSE, *ITME2 = ItemId::WAKING_TEA,
                                *OpenCellItemID = ItemId::WORK_BADGE;

    StarModel();

    void joinToTimeMgr();
    void getDataFromServer(bool respectsCoolDown = false);
    TrainVo* getHeroCurExp(int heroId) const;   // none if he does not train
    int cellCount() const { return cellCount_; }
    int cellTotalCount() const { return cellTotalCount_; }

    void StartTrain(int heroId, int moneyType, int hours, int cost);
    void StopTrain(int heroId);   // its time is up
    void ClearTime(int heroId);   // at once, for tea
    void sendOpenCell();
    void sendRouse(const std::string& itemId, int count);
    void sendStarUp(int heroId);   // to his next form

private:
    void updateTrainData(const Value& reply);
    void tick();
    double getExpBase() const;   // an hour, in this building
    unsigned expOf(const TrainVo& training) const;
    Value params(int heroId) const;   // nothing for a hero or a building that is not there

    void onStarted(int heroId, int moneyType, int hours, int cost, const Value& reply);
    void onStopped(int heroId, const Value& reply);
    void sendClearTime(int heroId, const Value& params);
    void onCleared(int heroId, const Value& reply);
    void ClearTimeCommandOver(const Value& reply) { onCleared(clearing_, reply); }   // paid for by the hosting page
    void sendCell(const Value& params);
    void sendOpenCellOver(const Value& reply);
    void onRoused(const std::string& itemId, int count, const Value& reply);
    void onStarUp(int heroId, int nextId, const Value& reply);

    std::map<int, Ref<TrainVo>> trainObj;
    int sendMsgCoolDown = 0, getExpCollDown = GETEXPCOLLDOWN;
    int cellCount_ = 0;
    const int cellTotalCount_;
    double expBase = 0;
    int clearing_ = 0;

    Inject<TimeManager> timeMgr;
    Inject<HeroModel> heroModel;
    Inject<BackpackModel> bagModel;
    Inject<BuildModel> buildingModel;
    Inject<ItemConusmerModel> paidReplies;
};

}   // namespace zenka
