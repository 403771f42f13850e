// One offer of premium currency for real money.
#pragma once

#include "game/common/myevent.h"

namespace zenka {

struct RechargeEvent : MyEvent {
    static constexpr EventName<> DATA_INIT_END{"data_init_end"};
    static constexpr EventName<> DATA_CHANGE{"data_change"};   // on an offer
};

class RechargeVO : public Record {
public:
    int id = 0;         // the channel's product id
    std::string desc;   // the price, in words
    int amount = 0;     // the price
    int type = 0;
    int yuanbao = 0;
    int specialGive = 0;   // what the player gets
    int normalGive = 0, giveCount = 0;
    std::string ps;
    std::string name;
    FIELDS(RechargeVO, Record, id, desc, amount, type, yuanbao, specialGive, normalGive, giveCount, ps, name)

    void update(const Value& row) {
        fill(row);
        raise(RechargeEvent::DATA_CHANGE);
    }
};

}   // namespace zenka
