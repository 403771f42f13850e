// What happens in the bag. Raised everywhere, but for the two that a record raises on itself.
#pragma once

#include "game/common/myevent.h"

namespace zenka {

class BaseItemVo;

struct BackpackDataEvent : MyEvent {
    static constexpr EventName<> BACKPACKUPDATA{"backpackUpdata"};
    static constexpr EventName<BaseItemVo> INSERT_SUCCESS{"insert_success"};   // something came or changed its count
    static constexpr EventName<BaseItemVo> REDUCEITEM_SUCCESS{"REDUCEITEM_SUCCESS"};   // a count changed, upwards too
    static constexpr EventName<BaseItemVo> ADD_ITEM_TO_BAG_VIEW{"add_item_to_bag_view"};   // takes a cell from now on
    static constexpr EventName<std::string> DELETE_EQUIP_ON_BAG{"delete_equip_on_bag"};    // the piece's itemSoleId
    static constexpr EventName<Value> UPDATE_SUCCESS{"update_success"};
    static constexpr EventName<> ONE_KEY_EXCHANGE_EQUIPMENT_BACK{"one_key_exchange_equipment_back"};
    static constexpr EventName<> ONE_KEY_EXCHANGE_GEM_BACK{"one_key_exchange_gem_back"};

    // On a record
    static constexpr EventName<> ITEMIDCHANGE{"itemIdChange"};
    static constexpr EventName<> ITEMCOUNTCHANGE{"ITEMCOUNTCHANGE"};
};

// Of the bag's windows and commands
struct BackpackEvent : MyEvent {
    static constexpr EventName<> HECHENG_SUCCESS{"hecheng_success"};   // gems were composed
    static constexpr EventName<> SELL_ITEM_SUCCESS{"SELL_ITEM_SUCCESS"};
    static constexpr const EventName<>& MORE_SELL_ITEM_SUCCESS = SELL_ITEM_SUCCESS;
};

}   // namespace zenka
