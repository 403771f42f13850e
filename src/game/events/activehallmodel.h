// The activity hall: events that the server opens one after the other, a wheel with a ranking, offers, a rebate and a game
// of cards. No window of the game opens it. Each event is viewed before anything else is asked of it.
#pragma once

#include "game/common/myevent.h"
#include "game/player/basemodel.h"
#include "game/tables/events.h"

namespace zenka {

class BackpackModel;
class CheckModel;

class TurntableData : public Record {   // the wheel
public:
    int period = 0;
    double activeLeftTime = 0;
    int openStatu = 0, rewardStatu = 0;
    int lotteryTimes = 0, leftLotteryTimes = 0;
    int singleScore = 0, totalScore = 0;
    int consumeValue = 0;
    Value rankList, recordList;   // as the server tells them
    int items = 0;
    FIELDS(TurntableData, Record, period, activeLeftTime, openStatu, rewardStatu, lotteryTimes, leftLotteryTimes,
           singleScore, totalScore, consumeValue, rankList, recordList, items)
};

class OfferData : public Record {
public:
    int period = 0;
    double activeLeftTime = 0;
    int consumeValue = 0, freeStatus = 0;
    std::vector<Ref<ActiveHallRewardVo>> dataList;
    FIELDS(OfferData, Record, period, activeLeftTime, consumeValue, freeStatus)
};

class RebateEntry : public Record {   // a day
public:
    std::string date;
    int rebateGold = 0, rebateItem = 0, rebateOmoney = 0;
    int status = 0;
    FIELDS(RebateEntry, Record, date, rebateGold, rebateItem, rebateOmoney)
};

class RebateData : public Record {
public:
    int period = 0;
    double activeLeftTime = 0;
    int status = 0;   // 1: claimed
    std::vector<Ref<RebateEntry>> rebList;
    double totalGold = 0, totalOmoney = 0, totalItem = 0;
    double rebateTotalGold = 0, rebateTotalOmoney = 0, rebateTotalItem = 0;
    FIELDS(RebateData, Record, period, activeLeftTime, status, totalGold, totalOmoney, totalItem, rebateTotalGold,
           rebateTotalOmoney, rebateTotalItem)
};

class MahjongCardVo : public Object {
public:
    int index = 0;
    int id = 0;   // its face; 0 while it lies face down
    int color = 0;
    Ref<GiftVo> giftVo;
    bool isOpen() const { return id != 0; }
};

class MahjongData : public Record {   // the game of cards
public:
    int period = 0;
    double activeLeftTime = 0;
    Gifts itemList;
    std::vector<Ref<MahjongCardVo>> cardList;
    int leftTimes = 0;
    int nextNeedCount = 0;   // turning slips for the next card
    double nextRestTime = 0;
    FIELDS(MahjongData, Record, period, activeLeftTime, leftTimes, nextNeedCount, nextRestTime)
};

struct ActiveHallEvent : MyEvent {
    static constexpr EventName<Value> ERROR_SERVER{"activehall_server_error"};   // the code
    static constexpr EventName<> ACTIVEHALL_INIT_SUCCESS{"activehall_init_success"};
    static constexpr EventName<> TURNTABLE_INIT_SUCCESS{"turntable_init_success"};
    static constexpr EventName<Value> TURNTABLE_LOTTERY_SUCCESS{"turntable_lottery_success"};             // the reply
    static constexpr EventName<Value> TURNTABLE_REFRESH_RANK_SUCCESS{"turntable_refresh_rank_success"};   // the list
    static constexpr EventName<> TURNTABLE_GET_REWARD_SUCCESS{"turntable_get_reward_success"};
    static constexpr EventName<> OFFER_INIT_SUCCESS{"offer_init_success"};
    static constexpr EventName<> OFFER_GET_FREE_REWARD_SUCCESS{"offer_get_free_reward_success"};
    static constexpr EventName<int> OFFER_GET_REWARD_SUCCESSS{"offer_get_reward_successs"};   // the gift's id
    static constexpr EventName<> REBATE_INIT_SUCCESS{"rebate_init_success"};
    static constexpr EventName<Value> REBATE_GET_REWARD_SUCCESS{"rebate_get_reward_success"};   // money, oMoney, item
    static constexpr EventName<> MAHJONG_INIT_SUCCESS{"mahjong_init_success"};
    static constexpr EventName<MahjongCardVo&> MAHJONG_TURN_CARD_SUCCESS{"mahjong_turn_card_success"};
    static constexpr EventName<> MAHJONG_RESET_CARD_SUCCESS{"mahjong_reset_card_success"};
};

class ActiveHallModel : public BaseModel {
public:
    static constexpr const char *TURN_ITEM = ItemId::TURNING_SLIP, *RESET_ITEM = ItemId::SHUFFLING_SLIP;
    enum Reset { FREE, PAID };

    void initData();   // which event is open
    void turntableInit();
    void turntableLottery();
    void turntableRefreshRank();
    void turntableGetReward();
    void offerInit();
    void offerGetFreeReward();
    void offerGetReward(int rewardId);
    void rebInit();
    void rebGetReward();
    void mahInit();
    void mahTurnCard(int index);
    void mahResetCard(Reset way = PAID);

    int curActiveId = 0;
    std::vector<Ref<ActiveHallVo>> activeArr;
    // None before they are viewed
    Ref<TurntableData> turnData;
    Ref<OfferData> offData;
    Ref<RebateData> rebData;
    Ref<MahjongData> mahData;

private:
    bool refused(const Value& reply);
    void onHall(const Value& reply);
    void onTurntable(const Value& reply);
    void onDrawn(const Value& reply);
    void onRank(const Value& reply);
    void onRankReward(const Value& reply);
    void onOffers(const Value& reply);
    void onFreeGift(const Value& reply);
    void onGift(const Value& reply);
    void onRebate(const Value& reply);
    void onRebatePaid(const Value& reply);
    void onCards(const Value& reply);
    void sendTurn(const Value& params);
    void onTurned(const Value& reply);
    void sendReset(const Value& params);
    void onReset(const Value& reply);

    Inject<BackpackModel> bagModel;
    Inject<CheckModel> checkModel;
};

}   // namespace zenka
