// The bag: everything that the player holds and does not wear. Opened from the town's lower bar and by links. Things are
// looked at, used, composed and sold here; a tray takes up to eight for a sale at once.
#pragma once

#include "game/bag/bagitem.h"
#include "game/ui/basefullscreenpopuppanel.h"
#include "game/ui/ultimateeditionbaseview.h"

namespace zenka {

class ZenkaScroller;

class BagListComponent : public Display {
public:
    static constexpr int COL = 6;
    static constexpr EventName<BaseItemVo&> ITEM_SELECTED{"item_selected"};
    static constexpr EventName<int> ITEM_OPEN_BAG{"ITEM_OPEN_BAG"};   // a locked cell, by its place

    void crateList(int open, int all);   // those that can still be bought lie behind the others
    void setListData(const std::vector<BaseItemVo*>& records);
    [[nodiscard]] bool selectDefault();   // false if there is nothing
    bool getHasCanSell() const;
    void setSellModel(bool sells);
    BagItem* selectedCell() const { return selectedCell_; }
    void showOpenStatus(int index);
    void hideOpenStatus();
    void openTo(int index);
    Display* grid() const { return grid_.get(); }

private:
    void onTap(int index);
    void selectCell(BagItem* cell);

    Ref<Display> grid_;
    std::vector<Ref<BagItem>> cells_;
    BagItem* selectedCell_ = nullptr;
    std::string selectedStack_;   // found again after a change; pieces are not
    bool isSellModel_ = false;
};

class BagDetailsView : public Display {
public:
    static constexpr EventName<BaseItemVo&> ITEM_USE{"item_use"}, ITEM_SELL{"item_sell"}, ITEM_EQUIP{"item_equip"},
        ITEM_XIANGQIAN{"item_xiangqian"}, ITEM_HECHENG{"item_hecheng"};

    BagDetailsView();
    void setData(BaseItemVo* record);   // none: empty
    BaseItemVo* vo() const { return vo_.get(); }

private:
    static const Layout LAYOUT;
    void setButton(const std::vector<std::string>& labels);
    void onButton(const std::string& label);

    Ref<BaseItemVo> vo_;
    Display* details_ = nullptr;   // all but the board, which an empty bag has, too
    ItemIcon* icon_ = nullptr;
    Label *name_ = nullptr, *count_ = nullptr, *description_ = nullptr, *price_ = nullptr;
    Display *upperLine_ = nullptr, *lowerLine_ = nullptr, *coin_ = nullptr, *buttons_ = nullptr;
};

class BagSellView : public Display {
public:
    BagSellView();
    void addItem(BagItem* cell);
    void clearAllData();
    std::vector<BaseItemVo*> getSelledList() const;

    GpuReelButton* btnSell = nullptr;

private:
    struct Place {
        Ref<BagItem> cell;
        BagItem* from = nullptr;   // none: empty
    };
    void giveBack(int place);
    std::vector<Place> places_;
};

class BagView : public UltimateEditionBaseView {
public:
    void createList(int capacity, int all);
    void setListData(const std::vector<BaseItemVo*>& records);
    bool isSellModel() const { return isSellModel_; }
    void showOrHideSellUI();
    void extendsBagSuccess(int index);

    GpuReelButton *btnSellBatch = nullptr, *btnCancelSellBatch = nullptr;
    BagListComponent* bagList = nullptr;
    BagDetailsView* detailsUI = nullptr;
    BagSellView* sellUI = nullptr;

private:
    static const Layout LAYOUT;
    void $createChildren() override;
    void showDetails(BaseItemVo& record);
    void showCapacity();
    void onTrayGone();

    bool isSellModel_ = false;
    int used_ = 0, capacity_ = 0;
    ZenkaScroller* scroller_ = nullptr;
    Label* capacityText_ = nullptr;
};

}   // namespace zenka
