// The events of a game server's first days: who is ahead, gifts for levels, for friends and for recharges, goods that are
// cheap for a time. One request loads them all; what was claimed stays marked for the whole run.
#pragma once

#include "game/player/basemodel.h"
#include "game/tables/events.h"

#include <map>

namespace zenka {

class CheckModel;
class ItemConusmerModel;
class JsAndAs;

using OpenServerRewards = std::vector<Ref<OpenServerRewardInfo>>;

struct RushRankVo {   // the rewards, and who is where, as the server tells it
    OpenServerRewards lvRewardList, arenaRewardList, huntRewardList, pvcRewardList;
    Value LvList, arenaList, huntList, pvcList;
};

struct LevelGrowVo {
    bool isOpen = false;
    OpenServerRewards dataList;
    int lv = 0;   // of the player
};

struct FriendInviteVo {
    bool isOpen = false;
    OpenServerRewards dataList;
    int count = 0;
};

struct TotalChargeVo {
    bool isOpen = false;
    OpenServerRewards dataList;
    double oZmoney = 0;   // premium currency bought during the event
};

class OpenServerModel : public BaseModel {
public:
    enum ActivityType {
        LEVEL_RANK = 1,
        ARENA_RANK,
        HUNT_RANK,
        FIRST_KILLS,
        LEVEL_GROW,
        TOTAL_CHARGE,
        FRIEND_INVITE,
        FIRST_CHARGE,
        DAILY_CHARGE
    };

    OpenServerModel();

    void initData();
    bool isLoaded() const { return friendInviteData_.has_value(); }

    // None before they are loaded
    const std::optional<RushRankVo>& rushRankData() const { return rushRankData_; }
    const std::optional<LevelGrowVo>& levelGrowData() const { return levelGrowData_; }
    const std::optional<FriendInviteVo>& friendInviteData() const { return friendInviteData_; }
    const std::optional<TotalChargeVo>& totalChargeData() const { return totalChargeData_; }

    // The login sets these two rewards.
    void setFirstGot(int status);
    void setDailyFirstCharge(double amount, int status);
    void resetDailyCharge();   // a new day
    OpenServerRewardInfo* firstChargeData() const { return firstChargeData_; }
    OpenServerRewardInfo* dailyChargeData() const { return dailyChargeData_; }

    void getLevelGrowReward(int rewardId);
    void getFriendInviteReward(int rewardId);
    void getTotalChargeReward(int rewardId);
    void getFirstChargeReward();
    void getDailyChargeReward();

    void viewLimitGoods();
    const std::vector<Ref<LimitGoodsInfo>>& limitBuyData() const { return limitBuyData_; }
    void buyLimitGoods(LimitGoodsInfo* goods);
    void buyLimitGoodsComplete(const Value& reply);   // paid for on the hosting page

private:
    struct Claim;
    static const Claim LEVEL, INVITE, CHARGE;
    void claim(const Claim& kind, int rewardId);

    OpenServerRewards rewards(int type, const Value& claimed = {});
    OpenServerRewardInfo* onlyReward(int type, int status);   // none if the tables lack it

    void onData(const Value& reply);
    void onClaimed(const Claim& kind, const Value& reply);
    void onFirstCharge(const Value& reply);
    void onDailyCharge(const Value& reply);
    void onGoods(const Value& reply);
    void onBought(LimitGoodsInfo* goods, const Value& reply);

    std::map<int, OpenServerRewards> rewards_;   // by type, once they were asked for
    std::optional<RushRankVo> rushRankData_;
    std::optional<LevelGrowVo> levelGrowData_;
    std::optional<FriendInviteVo> friendInviteData_;
    std::optional<TotalChargeVo> totalChargeData_;
    Ref<OpenServerRewardInfo> firstChargeData_, dailyChargeData_;
    std::vector<Ref<LimitGoodsInfo>> limitBuyData_;
    Ref<LimitGoodsInfo> buying_;

    Inject<CheckModel> checkModel;
    Inject<ItemConusmerModel> paidReplies;
    Inject<JsAndAs> jsAndAs;
};

}   // namespace zenka
