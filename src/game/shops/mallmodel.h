// The mall's goods as the server lists them, and buying them for gold, coupons or premium currency. Some are offers that
// end after a while.
#pragma once

#include "game/common/mallevent.h"
#include "game/player/basemodel.h"

namespace zenka {

class BackpackModel;
class BaseItemInfo;
class ItemConusmerModel;
class TimeManager;

class MallItemVo : public Object {
public:
    enum Money { GOLD = 1, COUPONS = 2, PREMIUM = 3 };

    explicit MallItemVo(const Value& row);

    const std::string itemId;
    const int type;   // 0 and 1: an offer that ends
    int leftTime;     // seconds until then
    int discountId = 0;
    int selectMoneyType = 0;                // set by who buys: a Money
    const int tuangouCurrent, tuangouMax;   // so many have bought it together, and so many have to
    const bool tuangouFinish;
    const Ref<const BaseItemInfo> baseInfo;   // none if the tables lack it

    std::string name() const;
    bool isTimed() const { return type == 0 || type == 1; }
    bool isForGold() const { return isForGold_; }
    int new_price() const;    // in gold: the server's, or else the item's own. 0: there is none
    int new_oprice() const;   // in premium currency
    int cost(int money) const { return money == GOLD ? new_price() : new_oprice(); }

private:
    const bool isForGold_;
    const int price_, oprice_;
};

class MallModel : public BaseModel {
public:
    using Goods = std::vector<Ref<MallItemVo>>;
    enum Order { PLAIN, FOR_WORKSHOP };

    MallModel();

    void getDataFromServer();
    void getDataFromModel() { everywhere->raise(MallEvent::MALL_UPDATE_COMPLETE); }   // what is held already
    const Goods& mallItemList() const { return goods_; }
    MallItemVo* getMallItemByItemId(const std::string& itemId) const;
    Goods getItemByType(int type = 1) const;   // without offers that have ended

    void buy(MallItemVo* goods, int count = 1, Order order = PLAIN);
    void buyHandler(const Value& reply);   // of the purchase that was begun last

private:
    struct Purchase : Object {
        Ref<MallItemVo> goods;
        int count = 0, money = 0;
        Order order = PLAIN;
    };
    void onGoods(const Value& reply);
    void countDown();
    void send(const Ref<Purchase>& purchase, const Value& params);
    void book(const Ref<Purchase>& purchase, const Value& reply);

    Goods goods_;
    Ref<Purchase> latest_;

    Inject<BackpackModel> bagModel;
    Inject<ItemConusmerModel> paidReplies;
    Inject<TimeManager> timeManager;
};

}   // namespace zenka
