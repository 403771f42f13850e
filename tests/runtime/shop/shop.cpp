#include "tests/runtime/shop/shop.h"

#include "tests/runtime/shop/floors.h"
#include "tests/runtime/shop/shop_view.h"

namespace zenka {

class ShopMediator : public Mediator<ShopView> {
public:
    ShopMediator() {
        listen(view, ShopEvent::BUY, &ShopMediator::buy);
        listen(everywhere, ShopEvent::GOODS, &ShopMediator::show);
        shop->getGoods();
    }

private:
    void buy(const GoodsVo& goods) { here->raise(ShopEvent::BUY, goods); }
    void show() { view->show(shop->goods()); }

    Inject<ShopModel> shop;
};

// Lives until the server has answered; the window may be closed by then.
class BuyCommand : public Command {
public:
    void run(const GoodsVo& goods) {
        remote->call("shop!buy", {{"id", goods.id}}, bindToTheEnd(&BuyCommand::onBought, &goods));
    }

private:
    void onBought(const GoodsVo* goods) {
        player->gold -= goods->price;
        everywhere->raise(ShopEvent::BOUGHT, *goods);
    }

    Inject<Remote> remote;
    Inject<PlayerModel> player;
};

void StartShop::run() {
    context->map<ShopModel>();
    context->mediate<ShopMediator>();
    context->command<BuyCommand>(here, ShopEvent::BUY);
}

}   // namespace zenka
