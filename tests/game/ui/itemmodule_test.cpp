#include "game/ui/itemmodule.h"
#include "tests/game/ui/uiscene.h"

namespace zenka {

namespace {

class Owner : public Object {
public:
    int asked = 0;
    bool closes = false;
    GoGet goGet() { return bind(&Owner::onGoGet); }
    Callback<> takeOff() { return bind(&Owner::onTakeOff); }

private:
    void onGoGet(const BaseItemInfo* item, bool& close) {
        asked += item->item_price;
        close = closes;
    }
    void onTakeOff() { ++asked; }
};

}   // namespace

TEST_F(UiScene, TheWindowOfAThingLeadsToItOnce) {
    const Ref<Owner> owner = make<Owner>();
    const Ref<BaseItemInfo> item = make<BaseItemInfo>();
    cache("icon_connection_1", {{"swat.png", 64, 64}});
    item->item_pic = "swat.png", item->item_name = "赶虫拍", item->quality_colour = 1, item->item_price = 10;
    ItemModule::getInstance()->showItem(item);
    expectedTrace = {"请设置父容器"};

    ItemModule::getInstance()->initStage(root);
    ItemModule::getInstance()->showItem(item, owner->goGet());
    const Weak<ItemDetailsPanel> window = dynamic_cast<ItemDetailsPanel*>(root->children().back().get());
    wait(0.4);
    EXPECT_EQ(window.get()->txtName->text(), "赶虫拍");
    tap(window.get()->jumpButton), tap(window.get()->jumpButton);
    EXPECT_EQ(owner->asked, 10) << "it works once";
    tap({5, 5});
    wait(0.4);
    EXPECT_FALSE(window.get());

    ItemModule::getInstance()->showGemoItem(item, owner->takeOff());
    wait(0.4);
    tap({235 + 180 + 20, 153 + 238 + 20});
    EXPECT_EQ(owner->asked, 11);
    wait(0.4);
    EXPECT_TRUE(root->children().empty());
}

}   // namespace zenka
