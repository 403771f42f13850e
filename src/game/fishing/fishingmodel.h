// Fishing: a cast, a wait, a bite, and a pull at the right moment, so many times a day. What was caught is changed for
// gold and other things. The pond's window shows all that; the time runs here, also while the window is closed.
#pragma once

#include "game/fishing/fishingvo.h"
#include "game/player/basemodel.h"

namespace zenka {

class CheckModel;
class ItemConusmerModel;
class TimeManager;

class FishingModel : public BaseModel {
public:
    static constexpr int ALL_AT_ONCE = 24;                        // a VIP benefit
    static constexpr const char* GOLD_FISH = ItemId::GOLD_BAIT;   // with it every cast is a catch

    FishingModel();

    const std::vector<Ref<FishVo>>& fishVect() const { return fishVect_; }   // by their id, from 1
    FishVo* getFishVoBy(int fishId) const;                                   // none if there is no such kind
    FishingVo* vo() const;

    void getDataFromSever();   // raises UPDATEALLDATA
    void joinToTimeMgr();

    void setStyleTo0() { vo_->setStyle(FishingVo::RESTS); }
    void setStyleTo1();   // ready for a cast
    void setStyleTo2();   // the line is in the water
    void setStyleTo4();   // the rod fishes by itself until no cast is left

    void sendGetFish(int grade);   // the pull, from 1 to 3
    void sendOneKeyFishing();      // all casts that are left
    void goldFishing();            // the same, with the bait
    void onAllCast(const Value& reply);
    void sendUseFish(int fishId);   // changes one for its reward
    void sendOneKeyGain();          // all of them

    const std::vector<std::string>& recordArray() const { return recordArray_; }   // what has happened, latest last
    void addRecord(const std::string& line);

    void addFish(int fishId, int count, bool set = false);   // an error if there is no such kind

private:
    static Value credited(const Value& rewards);
    bool refused(const Value& reply);
    void askAnew();   // who has seen the pond
    void onData(const Value& reply);
    void onCountChange(int count) { everywhere->raise(FishDataEvent::FISHINGLEFTCOUNT, count); }
    void tick();
    void onCaught(const Value& reply);
    void sendGold(const Value& params);
    void onUsed(int fishId, const Value& reply);
    void onAllUsed(const Value& reply);

    std::vector<Ref<FishVo>> fishVect_;
    std::vector<std::string> recordArray_;
    const Ref<FishingVo> vo_ = make<FishingVo>();

    Inject<CheckModel> checkModel;
    Inject<ItemConusmerModel> paidReplies;
    Inject<TimeManager> timeManager;
};

}   // namespace zenka
