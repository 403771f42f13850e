// The secret shop: common goods that change every few hours, and some better ones. Entered at each change of the day;
// from then on it counts down to the next goods and fetches them by itself.
#pragma once

#include "game/common/myevent.h"
#include "game/player/basemodel.h"

namespace zenka {

class CheckModel;
class ItemConusmerModel;
class JsAndAs;
class TimeManager;

struct SecretShopEvent : MyEvent {
    static constexpr EventName<> GET_INFO_SUCCESS{"get_info_success"};
    static constexpr EventName<int> BUY_GOODS_SUCCESS{"buy_goods_success"};   // the goods' id
    static constexpr EventName<> COUNT_DOWN{"count_down"};
};

class SecretShopVo : public Record {
public:
    enum Money { GOLD = 1, ALSO_PREMIUM, PREMIUM };   // as the server is told

    int goodsId = 0;
    int type = 0;   // as of a GiftVo
    std::string itemId;
    int itemCount = 0, itemPrice = 0;
    std::string moneyType;   // three flags
    int goodsType = 0;       // goes back with a purchase
    FIELDS(SecretShopVo, Record, goodsId, type, itemId, itemCount, itemPrice, moneyType, goodsType)

    std::string realItemId() const { return type == 0 ? itemId : std::to_string(type); }
    std::string itemName() const;
    std::string itemIco() const;
    int realMoneyType() const;
};

class SecretShopModel : public BaseModel {
public:
    using Goods = std::vector<Ref<SecretShopVo>>;
    static constexpr const char* REFRESH_ITEM_ID = ItemId::SECRET_SHOP_TAG;   // brings new goods at once
    enum Refresh { FREE, PAID };

    SecretShopModel();

    void getInfo();
    void buyGoods(const SecretShopVo& goods);
    void refreshGoods(Refresh way = FREE);
    void refreshGoodsComplete(const Value& reply);
    void buyGoodsComplete(const Value& reply);

    int cdTime() const { return cdTime_; }   // seconds until the next free goods
    const Goods& commList() const { return commList_; }
    const Goods& specialList() const { return specialList_; }

private:
    void onInfo(const Value& reply);
    void sendRefresh(const Value& params);
    void countDown();
    void wait(const Value& seconds);

    int cdTime_ = 0;
    Goods commList_, specialList_;

    Inject<CheckModel> checkModel;
    Inject<ItemConusmerModel> paidReplies;
    Inject<JsAndAs> jsAndAs;
    Inject<TimeManager> timeManager;
};

// At each change of the day.
class EnterSecretShopCommand : public Command {
public:
    void run() { model->getInfo(); }

private:
    Inject<SecretShopModel> model;
};

}   // namespace zenka
