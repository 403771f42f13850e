#include "tests/runtime/shop/shop_model.h"

#include "tests/runtime/shop/floors.h"

namespace zenka {

void ShopModel::getGoods() { remote->call("shop!goods", {}, bind(&ShopModel::onGoods)); }

void ShopModel::onGoods(const Value& reply) {
    goods_ = readList<GoodsVo>(reply["goods"]);
    everywhere->raise(ShopEvent::GOODS);
}

}   // namespace zenka
