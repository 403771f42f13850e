// Cells of the bag's grid and of its sale tray.
#pragma once

#include "game/player/bagitems.h"
#include "game/ui/itemicon.h"

namespace zenka {

class BagItem : public ItemIcon {
public:
    static constexpr float PITCH = 97;

    explicit BagItem(int bagIndex, bool isOpen = true);

    void setData(BaseItemVo* record);   // none: an empty cell
    BaseItemVo* vo() const { return vo_.get(); }
    bool isHasItem() const { return bool(vo_); }
    bool canBeSold() const;

    bool isOpen() const { return isOpen_; }
    void setOpen(bool open);
    void setSelected(bool selected);
    void showBugBorder() { backMovie->setFrame(BORDER); }
    void hideBugBorder() { showFrame(); }

    // While things are chosen for a sale
    void showSellMode();   // only what has a price can be chosen
    void hideSellMode();
    bool isSellMode() const { return isSellMode_; }
    void setPreSelled(bool inTray);   // what is in the tray is not seen here
    bool isPreSelled() const { return isPreSelled_; }

    const int bagIndex;

private:
    enum Frame { PLAIN, SELECTED, BORDER = SELECTED };
    void showFrame() { backMovie->setFrame(isSellMode_ ? BORDER : isOpen_ && selected_ ? SELECTED : PLAIN); }

    Ref<BaseItemVo> vo_;
    bool isOpen_, selected_ = false, isSellMode_ = false, isPreSelled_ = false;
    StrokeLabel* grade_ = nullptr;   // a gem's level, a piece's rise
    Display* lock_ = nullptr;
};

}   // namespace zenka
