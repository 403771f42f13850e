// Here the lantern dragon brings spirits: one for each stroke along his back, or many at a time. They gather at both sides
// until the player keeps them, lets them merge, or has too many. Chips that fall off buy the one he wants. Opened from the
// spirits' page of the hero screen, and lies above it.
#pragma once

#include "game/common/imageguiderevent.h"
#include "game/heroes/spiritboard.h"
#include "game/player/imageguidermodel.h"
#include "game/ui/modulemediator.h"
#include "game/ui/quicktap.h"

namespace zenka {

class ZenkaScroller;

class Dalong : public Display {
public:
    static constexpr EventName<> TOUCH_DALONG{"touch_dalong"};   // stroked

    Dalong();
    void changeSkin(int level);   // of the next call

private:
    void onTouch(const Touch& touch);
    void onFaded();
    void onShown() { busy_ = false; }
    void onStroked();

    Image* picture_;
    int level_ = 0;
    bool busy_ = true;   // nobody strokes him while he changes or calls
};

class SpiritTempBoard : public SpiritBoard {
public:
    SpiritTempBoard() : tempCell(addCells<TempCell>()) {}
    void createList(const FairyModel::Cells& entries, Display* dragon);

private:
    TempCell* tempCell;
};

class SpiritCallView : public UltimateEditionBaseView {
public:
    void changeBtnCall(const CallData& callData);
    void showChips(int chips) { txtChip->setText(std::to_string(chips)); }
    void chipsCome(int chips);
    int imageGuiderID() const override { return ImageGuiderModuleConst::JING_LING; }

    SpiritTempBoard* tempCell = nullptr;
    Dalong* dalong = nullptr;
    Label *txtChip = nullptr, *tip = nullptr;   // the second: the bells that may be rung today
    GpuReelButton *btnExchange = nullptr, *btnOneKeyDevour = nullptr, *btnOneKeyCall = nullptr, *btnTopCall = nullptr;

private:
    static const Layout LAYOUT;
    void $createChildren() override;
    void onChipsUp(int chips);

    Display *icoChip = nullptr, *cost_ = nullptr;
    Label *txtCostMoney = nullptr, *txtLeftCount = nullptr;
};

class SpiritShopItem : public Display {
public:
    explicit SpiritShopItem(const FairyShopVo& offer);
    GpuReelButton* btnExchange = nullptr;   // none as long as the player is too young

private:
    static const Layout LAYOUT;
    Label *name_ = nullptr, *gain_ = nullptr, *price_ = nullptr, *need_ = nullptr;
};

class SpiritShopView : public MyWindowEffect {
public:
    static constexpr EventName<std::string, int> SHOP_CLICK_EXCHANGE{"shop_click_exchange"};   // the spirit, its price
    explicit SpiritShopView(int level);

private:
    static const Layout LAYOUT;
    void onExchange(const std::string& fairyId, int price) { raise(SHOP_CLICK_EXCHANGE, fairyId, price); }
    ZenkaScroller* scroller_ = nullptr;
};

class SpiritCallMediator : public UltimateEditionBaseMediator<SpiritCallView> {
public:
    SpiritCallMediator() { load({.group = "formation", .name = "精灵"}); }   // whose atlas goes with the hero screen

private:
    void onResourceLoaded() override;
    void onArrived() { imageGuiderModel->startGuider(view->imageGuiderID()); }

    void showCalls();

    void onStroked();
    void onOneKeyCall();
    void onTopCall();
    void onCalled(const FairyGain& gain);

    void onTapped(SpiritItem& cell);
    void onDropped(SpiritItem& from, SpiritItem& to);
    void onDevour();
    void devour() { fairyModel->devourFairyAll(); }

    void onShop();
    void onExchange(const std::string& fairyId, int price);
    void onExchanged();

    bool isFull() const { return fairyModel->getTmpBagCount() == std::ssize(fairyModel->tmpBagData()); }

    QuickTap exchange_;
    Inject<FairyModel> fairyModel;
    Inject<ImageGuiderModel> imageGuiderModel;
};

}   // namespace zenka
