// The mall on the screen: titled sections of goods. Who opens it hands it the sections and hears what the player wants.
#pragma once

#include "game/shops/mallmodel.h"
#include "game/ui/itemicon.h"
#include "game/ui/ultimateeditionbaseview.h"

namespace zenka {

class ZenkaScroller;

class MallItem : public Display {
public:
    explicit MallItem(MallItemVo* goods);

    const Ref<MallItemVo> vo;
    GpuReelButton* btnBuy = nullptr;

private:
    static const Layout LAYOUT;
    ItemIcon* pic = nullptr;
    Label *txtName = nullptr, *txtPrice = nullptr;
    FrameClip* mcPrice = nullptr;
};

class MallView : public UltimateEditionBaseView {
public:
    static constexpr EventName<MallItemVo&> MALL_CLICK_BUY{"mall_click_buy"};

    struct Section {
        std::string title;
        MallModel::Goods goods;
    };
    void createList(const std::vector<Section>& sections);

private:
    void $createChildren() override;
    void onBuy(const Event& event);

    ZenkaScroller* scroller_ = nullptr;
};

}   // namespace zenka
