// The login lottery: a ring of eight prizes, some draws a day for nothing, and a ranking of the luckiest. No window of
// the game opens it.
#pragma once

#include "game/common/myevent.h"
#include "game/player/basemodel.h"

#include <array>

namespace zenka {

class BackpackModel;
class BaseItemInfo;
class BaseItemVo;
class ItemConusmerModel;
class LotteryPrizeInfo;
class LotteryRankStepInfo;

struct LotteryEvent : MyEvent {
    static constexpr EventName<Value> ERROR_SERVER{"error_server"};   // the code
    static constexpr EventName<> INIT_DATA_SUCCESS{"init_data_success"};
    static constexpr EventName<> LOTTERY_SUCCESS{"lottery_success"};
    static constexpr EventName<> REFRESH_RANK_SUCCESS{"refresh_rank_success"};
    static constexpr EventName<std::string> GET_PRIZE_SUCCESS{"get_prize_success"};   // "热汤面+2"
};

struct LotteryPrizeVo {
    int id = 0;   // of a row
    const LotteryPrizeInfo* lotteryPrizeInfo() const;
    const BaseItemInfo* baseItemInfo() const;
};

struct RankIconVo {   // what a place in the ranking brings
    int rankId = 0, rankListNum = 0;
    const LotteryRankStepInfo* rankStepInfo() const;
    const BaseItemInfo* baseItemInfo() const;
};

struct RankVo {
    std::string userName;
    int luckValue = 0;
};

class LotteryModel : public BaseModel {
public:
    static constexpr const char* LOTTERY_ITEM = ItemId::LOTTERY_SLIP;   // pays for a draw
    // Where the prizes stand, in columns and rows of a three by three ring, clockwise from the top.
    static constexpr std::array<std::pair<int, int>, 8> movePositionArr{
        {{1, 0}, {2, 0}, {2, 1}, {2, 2}, {1, 2}, {0, 2}, {0, 1}, {0, 0}}};

    LotteryModel();

    void initData();
    void startLottery();
    void starLotteryDataComplete(const Value& reply);
    void addPrizeTobag();   // the latest draw's, once it has been shown
    void refreshRank();
    void getPrize();
    void resetFreeTimes();   // a new day

    int freeCount = 0, luckyValue = 0, loginCount = 0, prizeId = 0, targetId = 0;
    int rankId = 0;   // whose prize waits for the player; 0: none
    int itemCount() const;
    std::vector<RankIconVo> rankIconVec;
    std::vector<RankVo> rankVec;
    std::vector<LotteryPrizeVo> lotteryPrizeVec, tmplotteryPrizeVec;   // at the opening, after the latest draw

private:
    bool refused(const Value& reply);
    void onData(const Value& reply);
    void send(const Value& params);
    void onRank(const Value& reply);
    void onPrize(const Value& reply);

    Ref<BaseItemVo> prize_;
    int prizeGold_ = 0;

    Inject<BackpackModel> bagModel;
    Inject<ItemConusmerModel> paidReplies;
};

}   // namespace zenka
