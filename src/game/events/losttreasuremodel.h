// Lost treasure: old maps become gold, a few times a day for nothing, then for maps or premium currency. The server says
// what the next one costs and brings; opened from the activity hub.
#pragma once

#include "game/player/basemodel.h"

namespace zenka {

class BackpackModel;
class ItemConusmerModel;

class LostTreasureModel : public BaseModel {
public:
    static constexpr const char* EXCHANGE_ITEM = ItemId::TREASURE_MAP;

    LostTreasureModel();

    // As the server last said. The login brings them.
    int exchangeTimes = 0, freeExchangeTimes = 0;       // left today
    int exchangeNeedProps = 0, exchangeGainMoney = 0;   // maps and gold of the next one ...
    int batchNeedProps = 0, batchGainMoney = 0;         // ... and of the next ten
    void setBaseInfo(const Value& info);
    void resetTimes();   // a new day

    void exchange();
    void batchExchange();
    void exchangeComplete(const Value& reply);
    void batchExchangeComplete(const Value& reply);

private:
    void onVip();
    void onLevel();
    void priceBatch();
    int timesOfGrade_ = 0;   // digs a day, by the VIP grade; 0: not known yet
    int levelOfGain_ = 0;    // the player's, for which the gold of a dig holds

    void send(const Value& params);
    void sendBatch(const Value& params);
    bool book(const Value& reply, int times);   // false if the server has refused

    Inject<BackpackModel> bagModel;
    Inject<ItemConusmerModel> paidReplies;
};

}   // namespace zenka
