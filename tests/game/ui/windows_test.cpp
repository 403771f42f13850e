#include "game/ui/alertmodule.h"
#include "tests/game/ui/uiscene.h"

namespace zenka {

namespace {

using Windows = UiScene;

class Shop : public BaseSmallPopupPanel {
public:
    Shop() { build(LAYOUT); }

    Label* name = nullptr;
    Display* page = nullptr;
    std::string heard;

private:
    static const Layout LAYOUT;
    void onBuy(int count) { heard += "buy" + std::to_string(count) + " "; }
    void onLeave() { hideView(); }
};

const Layout Shop::LAYOUT{{
    layout::label({20, 30, 200}, {.size = 24}).as(&Shop::name),
    layout::group({100, 50},
                  {
                      layout::button("btnOk", {10, 20}).click(&Shop::onBuy, 3),
                  })
        .as(&Shop::page),
    layout::button("btnCancel", {200, 200}).click(&Shop::onLeave),
}};

}   // namespace

TEST_F(Windows, AWindowIsItsTableAndItsHandlers) {
    Ref<Shop> shop = root->addChild(make<Shop>());
    Display* const buy = shop->page->child("btnOk");
    tap(buy);
    EXPECT_EQ(shop->heard, "") << "it is still appearing";

    shop->showFromRight();
    wait(0.4);
    EXPECT_EQ(buy->bounds(root).x, 345) << "the board's place, the page's and its own";
    tap(buy), wait(0.2), tap(buy);
    EXPECT_EQ(shop->heard, "buy3 buy3 ");

    tap({480, 20});
    EXPECT_TRUE(shop->disposed()) << "a tap beside the board";
}

TEST_F(Windows, APictureThatIsMissingIsToldAndHarmsNothing) {
    const Layout table{"new_mail_gpu", {layout::image("nobody", {1, 2}), layout::button("nothing", {3, 4})}};
    const auto window = make<Display>();
    table.build(window);
    EXPECT_EQ(window->children().size(), 2u);
    expectedTrace = {"no picture nobody in new_mail_gpu nor in the base atlases",
                     "no picture nothing in new_mail_gpu nor in the base atlases"};
}

}   // namespace zenka
