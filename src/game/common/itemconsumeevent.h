// How a feature sells an action: it fills a request and raises it. The player is asked, the payment goes its way, and
// then the feature's own function sends the command.
#pragma once

#include "game/common/itemconsumetype.h"
#include "runtime/base/object.h"
#include "runtime/base/value.h"

namespace zenka {

class ItemConusemrVO : public Object {
public:
    // How it is paid for. An item's copy says it after setMallType().
    enum Price { BOTH_PRICES = 1, PREMIUM = 2, BAG_ITEMS = 3 };   // the first two cost the same

    std::string itemID;   // its row has the price, or it is what the bag gives
    int itemCount = 0;
    int times = 1;          // that it is done at once; some questions name them
    int ConusemrID = 0;     // an ItemConsumeType
    int ConusemrType = 0;   // a Price
    int zoneid = 1;
    Value payparam{Value::Map()};     // of the feature's command; the payment adds to them
    Callback<const Value&> backFun;   // sends the command, with these parameters
    bool isPass = false;              // asks even a player who does not want to be asked
};

class BuyItemVO : public ItemConusemrVO {
public:
    int oprice = 0;   // for which the mall sells one
};

// Raised everywhere.
struct ItemConsumeEvent {
    static constexpr EventName<ItemConusemrVO&> ITEMCONSUME_EVENT{"ItemConsume_Event"};
    static constexpr EventName<BuyItemVO&> BUY_ITEMCONSUME_EVENT{"BUY_ItemConsume_Event"};   // the mall's
};

}   // namespace zenka
