// The shop's window: a row for each of the goods. A tap on a row buys.
#pragma once

#include "tests/runtime/shop/shop_model.h"

namespace zenka {

class GoodsRow : public Display {
public:
    explicit GoodsRow(Ref<GoodsVo> goods) : goods_(goods) { name = goods->name; }
    void tap() { raiseUp(ShopEvent::BUY, *goods_); }

private:
    Ref<GoodsVo> goods_;
};

class ShopView : public Display {
public:
    void show(const std::vector<Ref<GoodsVo>>& goods) {
        removeChildren();
        for (const auto& one : goods) addChild(make<GoodsRow>(one));
    }
};

}   // namespace zenka
