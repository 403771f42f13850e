// The buildings of the player's town: whoever needs a building's server id, its level or what it is good for asks here.
// The life tree's gold is picked up here, too, each time that some has grown.
#pragma once

#include "game/player/basemodel.h"
#include "game/player/progress.h"
#include "game/town/buildvo.h"

namespace zenka {

class BuildQueueModel;
class ItemConusmerModel;
class TimeManager;

class BuildModel : public BaseModel, public IBuildings {
public:
    static constexpr const char* buildItemId = ItemId::TREE_WATER;
    static constexpr double buildItemEffect = 0.3;                           // so much more the life tree bears with it
    static constexpr const char* speedUpItemId = ItemId::FOREMANS_WHISTLE;   // ends the cool-down of a build queue

    BuildModel();

    const std::vector<Ref<BuildVo>>& buildVect() const { return buildVect_; }   // in the order of the login
    BuildVo* getBuildVo(int type) const;                                        // none if he has none of the type
    int buildLevel(int type) const override;                                    // 0 if he has none of the type
    int baseBuildPower() const;

    // The game login fills these and then starts the timer.
    void addBuildVo(const Ref<BuildVo>& vo, bool isLast = false);   // the first of a type counts
    int buildItemCd = 0;     // above 0: the life tree is watered; as last reported, nothing counts it down
    int getRewardTime = 0;   // seconds in which the life tree's gold grows
    void addTimer();

    void sendUpBuildingMsg(const Value& request);   // buildType, userBuildingId, and useMoney, which it costs
    void useEffectItem();
    void useEffectItemHandler(const Value& reply);
    void sendGetPrizeMoneyMsg();

private:
    void onUpgraded(int type, double cost, const Value& reply);
    void rise(BuildVo& building, const Value& reply);
    void sendEffectItem(const Value& params);
    void countGold();
    void onGold(const Value& reply);

    std::vector<Ref<BuildVo>> buildVect_;
    int grown_ = 0;           // seconds since the last gold
    bool claiming_ = false;   // until the server has answered

    Inject<BuildQueueModel> buildQueueModel;
    Inject<ItemConusmerModel> paidReplies;
    Inject<TimeManager> timeManager;
};

}   // namespace zenka
