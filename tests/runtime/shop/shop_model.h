// The shop sells goods for gold. Its goods come from the server and change with every purchase.
#pragma once

#include "runtime/base/record.h"
#include "runtime/module/module.h"

namespace zenka {

class Remote;

class GoodsVo : public Record {
public:
    int id = 0;
    std::string name;
    int price = 0;
    bool soldOut = false;
    void left(const Value& count) { soldOut = count.asInt() == 0; }

    FIELDS(GoodsVo, Record, id, name, price, soldOut, left)
};

struct ShopEvent {
    static constexpr EventName<> GOODS{"shop_goods"};            // there are new goods
    static constexpr EventName<GoodsVo> BUY{"shop_buy"};         // the player wants this one
    static constexpr EventName<GoodsVo> BOUGHT{"shop_bought"};   // and has paid for it
};

class ShopModel : public Model {
public:
    void getGoods();   // asks the server; raises GOODS
    const std::vector<Ref<GoodsVo>>& goods() const { return goods_; }

private:
    void onGoods(const Value& reply);

    Inject<Remote> remote;
    std::vector<Ref<GoodsVo>> goods_;
};

}   // namespace zenka
