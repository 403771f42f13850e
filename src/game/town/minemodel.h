// The dwarfs' mines: dug for some hours, then emptied into the bag. No window shows them yet; the mine in the town says so.
#pragma once

#include "game/common/myevent.h"
#include "game/player/basemodel.h"

namespace zenka {

class BackpackModel;
class BuildModel;
class ItemConusmerModel;
class TimeManager;

struct MineEvent : MyEvent {   // everywhere
    static constexpr EventName<> MINE_DATA_UPDATE{"mine_data_update"};
    static constexpr EventName<> MINETIMEUPDATED{"MINETIMEUPDATED"};    // each second in which somebody digs
    static constexpr EventName<Value> GETITEMSUCCED{"getItemSucced"};   // what came out
    static constexpr EventName<> HOLEMINE_SUCCESS{"HOLEMINE_SUCCESS"};

    // On a mine's record
    static constexpr EventName<> ONE_MINE_STYLE_CHANGE{"one_mine_style_change"};
    static constexpr EventName<> ONE_MINE_TIMEWORK_CHANGE{"one_mine_timework_change"};
    static constexpr EventName<> ONE_MINE_TIMELEFT_CHANGE{"one_mine_timeleft_change"};
};

class OneMineVo : public Object {
public:
    enum Style { LOCKED, STOPPED, BEGINS, DIGS };   // it digs in earnest after a while

    OneMineVo(int id, BuildModel* buildings);

    const int id;                 // from 1
    double addPercent = 0;        // how much more than the first one it yields
    int openItemCount = 0;        // what it costs to open
    unsigned powerBase() const;   // what it yields

    Style style() const { return style_; }
    int timeWork() const { return timeWork_; }   // seconds of work
    int timeLeft() const { return timeLeft_; }   // seconds for which it stays open; 0: for good, or over
    void setStyle(Style style);
    void setTimeWork(int seconds);
    void setTimeLeft(int seconds);

private:
    const Ref<BuildModel> buildModel_;
    Style style_ = LOCKED;
    int timeWork_ = 0, timeLeft_ = 0;
};

class MineModel : public BaseModel {
public:
    static constexpr const char* ITEMOPNEMINE = ItemId::CHISEL;
    static constexpr const char* ITEM = "1120057";   // what comes out of them; the workshop takes it
    static constexpr int TIMEBASE = 600;             // seconds

    MineModel();

    std::vector<Ref<OneMineVo>> mineVec;   // as the server lists them
    int timeWorkMax = 0;                   // seconds of work after which a mine stops

    OneMineVo* getMineVo(int id) const;   // none if the list lacks it
    int getWorkNum() const;               // in which somebody digs

    void getDataFromServer();
    void sendOpenMine(int id, int itemCount = 1);
    void sendOpenMineOver(const Value& reply);
    void sendStartWork(const Value& request);   // mineId, selectHours
    void sendGetItem(int id);                   // empties it

private:
    Value about(int id) const;
    void onMines(const Value& reply);
    void tick();
    void sendOpen(const Value& params);
    void onWork(int id, const Value& reply);
    void onItem(int id, const Value& reply);

    int opening_ = 0;   // the hosting page answers without its number

    Inject<BackpackModel> backpackModel;
    Inject<BuildModel> buildModel;
    Inject<ItemConusmerModel> paidReplies;
    Inject<TimeManager> timeManager;
};

}   // namespace zenka
