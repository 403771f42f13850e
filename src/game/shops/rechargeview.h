// Premium currency for real money: the offers, and the window that hands the chosen one to the channel's payment. Opened by
// the plus beside the ingots and from the VIP window. What was bought is told by the server later.
#pragma once

#include "game/shops/rechargemodel.h"
#include "game/ui/modulemediator.h"

namespace zenka {

class ZenkaScroller;

class RechargeItem : public Display {
public:
    static constexpr float PITCH = 168;

    explicit RechargeItem(RechargeVO* offer);

    const Ref<RechargeVO> data;
    GpuReelButton* buyButton = nullptr;

private:
    static const Layout LAYOUT;
    void show();
    Label *amount_ = nullptr, *price_ = nullptr;
};

class RechargeView : public UltimateEditionBaseView {
public:
    static constexpr EventName<RechargeVO&> BUY{"buy"};

    void showList(const std::vector<Ref<RechargeVO>>& offers);

    GpuReelButton* teQuanBtn = nullptr;

private:
    static const Layout LAYOUT;
    void $createChildren() override { build(LAYOUT); }
    void onBuy(const Event& event);

    ZenkaScroller* scroller_ = nullptr;
};

class RechargeMediator : public UltimateEditionBaseMediator<RechargeView> {
public:
    RechargeMediator() { load({.group = "new_recharge_gpu", .name = "充值面板", .atlas = "new_recharge_gpu"}); }

private:
    void onResourceLoaded() override;
    void onVip();
    void onBuy(RechargeVO& offer);

    Inject<RechargeModel> model;
};

// Runs once when the main module starts.
class RechargeStartCommand : public Command {
public:
    void run();
};

}   // namespace zenka
