// The example feature, played through its window.
#include "tests/runtime/shop/floors.h"
#include "tests/runtime/shop/shop.h"
#include "tests/runtime/shop/shop_view.h"
#include "tests/support/scene.h"

#include <map>

namespace zenka {
namespace {

// Answers when the test wants it to.
class SlowRemote : public Remote {
public:
    void call(const char* command, const Value&, Callback<const Value&> reply) override { waiting[command] = reply; }
    void answer(const char* command, const Value& value = {}) { waiting.extract(command).mapped()(value); }

private:
    std::map<std::string, Callback<const Value&>> waiting;
};

class Shop : public Scene {
protected:
    static constexpr EventName<> STARTED{"started"};

    Shop() {
        root->mapValue<Remote>(remote);
        root->map<PlayerModel>();
        root->command<StartShop>(root->here, STARTED, {.once = true});
        root->here->raise(STARTED);
        root->get<PlayerModel>()->gold = 100;
    }
    void TearDown() override {
        remote = nullptr;
        Scene::TearDown();
    }
    Ref<SlowRemote> remote = make<SlowRemote>();
};

TEST_F(Shop, APurchaseIsBookedEvenIfWindowAndGoodsAreGone) {
    const auto window = stage->addChild(make<ShopView>());
    remote->answer("shop!goods", {{"goods", Value::List{{{"id", 1}, {"name", "sword"}, {"price", "30"}}}}});
    static_cast<GoodsRow*>(window->child("sword"))->tap();
    window->dispose();
    root->get<ShopModel>()->getGoods();
    remote->answer("shop!goods");
    clock->turn(1);

    remote->answer("shop!buy");
    EXPECT_EQ(root->get<PlayerModel>()->gold, 70);
}

}   // namespace
}   // namespace zenka
