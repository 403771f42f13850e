// The prestige merchant's shelves: goods for fame, which change every few hours, and earlier for a card. His window
// enters the store each time it opens, and watches the clock.
#pragma once

#include "game/common/myevent.h"
#include "game/player/basemodel.h"

namespace zenka {

class CheckModel;

class PerstigeMerchantItemVO : public Object {   // a place on the shelf, which stays when its goods change
public:
    static constexpr EventName<> CHANGE{"change"};
    enum Type { ITEM = 0, FAME = 5 };   // else as of a GiftVo

    int id = 0;   // 0: it is empty
    int type = ITEM;
    int count = 0, currencyCount = 0, itemID = 0;

    void update(const Value& entry);
    void buyed();
};

struct PerstigeMerchantEvent : MyEvent {   // each brings the reply
    static constexpr EventName<Value> PERSTIGE_MERCHANT_INITED{"perstige_merchant_inited"};
    static constexpr EventName<Value> PERSTIGE_MERCHANT_BUY_ITEM_RETURN{"perstige_merchant_buy_item_return"};
    static constexpr EventName<Value> PERSTIGE_MERCHANT_BUY_REFRESH_RETURN{"perstige_merchant_buy_refresh_return"};
};

class PerstigeMerchantModel : public BaseModel {
public:
    static constexpr const char* CARD = ItemId::PRESTIGE_SHOP_TAG;   // asks for new goods

    void init();
    void buyItem(int goodsId);
    void refresh();     // for nothing once the time is over, else for a card
    void keepWatch();   // once a second: asks for the new goods when their time has come, once
    const std::vector<Ref<PerstigeMerchantItemVO>>& data() const { return data_; }

    double remainingTime() const;   // milliseconds
    bool isTimeOver() const { return end_ && remainingTime() <= 0; }

private:
    void onEntered(const Value& reply);
    void onBought(int goodsId, int price, const Value& reply);
    void sendRefresh(const Value& params);
    void onRefreshed(const Value& reply);
    void setCdTime(const Value& seconds);

    std::vector<Ref<PerstigeMerchantItemVO>> data_;
    std::optional<double> end_;   // on the device's own clock, in seconds
    bool asked_ = false;          // for the goods of this time

    Inject<CheckModel> checkModel;
};

}   // namespace zenka
