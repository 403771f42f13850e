// 毛掌柜's shelves: five goods each, which he gives away for fame. Opened from his figure in the town and by links.
#pragma once

#include "game/shops/perstigemerchantmodel.h"
#include "game/ui/modulemediator.h"

namespace zenka {

class ItemIcon;
class List;
class ZenkaScroller;

class RowItemRenderer : public Display {   // one of the goods
public:
    explicit RowItemRenderer(PerstigeMerchantItemVO* goods);

    const Ref<PerstigeMerchantItemVO> data;
    GpuReelButton* buyButton = nullptr;

private:
    static const Layout LAYOUT;
    void show();

    ItemIcon* icon_ = nullptr;
    Display* fame_ = nullptr;
    Label *count_ = nullptr, *name_ = nullptr, *price_ = nullptr;
};

class PrestigeMerchantView : public UltimateEditionBaseView {
public:
    static constexpr EventName<PerstigeMerchantItemVO&> BUY{"buy"};
    static constexpr int A_SHELF = 5;

    void showList(const std::vector<Ref<PerstigeMerchantItemVO>>& goods);
    void setFame(int fame) { userFameLabel->setText(std::to_string(fame)); }
    void setTime(double milliseconds);

    GpuReelButton* refreshButton = nullptr;

private:
    static const Layout LAYOUT;
    void $createChildren() override;
    void onBuy(const Event& event);

    ZenkaScroller* listContainer = nullptr;
    Label *timeLabel = nullptr, *userFameLabel = nullptr;
};

class PrestigeMerchantMediator : public UltimateEditionBaseMediator<PrestigeMerchantView> {
public:
    PrestigeMerchantMediator();

private:
    void onResourceLoaded() override;
    void tick();
    void showList();
    void showFame();
    void onBuy(PerstigeMerchantItemVO& goods);
    void onBought();
    void onRefresh();
    void onNewDay() { model->init(); }

    Inject<PerstigeMerchantModel> model;
};

// Runs once when the main module starts, for both merchants.
class PrestigeMerchantInitCommand : public Command {
public:
    void run();
};

}   // namespace zenka
