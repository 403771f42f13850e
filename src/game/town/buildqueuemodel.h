// The build queues: which are free, which cool down, and how long the paid ones last. Upgrades report here what they use.
#pragma once

#include "game/player/basemodel.h"
#include "game/town/buildqueuevo.h"

namespace zenka {

class ItemConusmerModel;
class TimeManager;

class BuildQueueModel : public BaseModel {
public:
    BuildQueueModel();

    const std::vector<Ref<OneQueueVo>>& queueVec() const { return queueVec_; }
    BuildQueueVo* vo() const { return vo_; }
    OneQueueVo* getQueueById(int id) const;   // none if it was never opened
    bool checkHasFreeQueue() const;           // the free one, or any paid one that is still there, busy or not
    bool checkFreeQueue() const;              // any that takes an upgrade now

    void updateData(const Value& queueObject);   // the login's
    void useQueue(const Value& row);             // how the server left the queue that an upgrade took
    void joinToTimeMgr();

    void sendOpenQueue(const Value& request);   // itemId and itemCount, and what else the server is to know
    void sendOpenQueueOver(const Value& reply);
    void sendClearTime(const Value& request);   // queueId, itemCount and itemID
    void sendClearTimeOver(const Value& reply);

private:
    void onNewDay() { vo_->clearCount = 0; }
    void tick();
    void pass(OneQueueVo& queue);
    void sendOpen(const Value& params);
    void sendClear(const Value& params);

    std::vector<Ref<OneQueueVo>> queueVec_;   // in the order in which they came
    const Ref<BuildQueueVo> vo_ = make<BuildQueueVo>();

    Inject<ItemConusmerModel> paidReplies;
    Inject<TimeManager> timeManager;
};

}   // namespace zenka
