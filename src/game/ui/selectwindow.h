// Lists that slide in over a screen, to choose what goes into one of its places. They darken the screen but for that
// place. A tap beside the list closes it. Here is the one for equipment and pets; heroes have their own.
#pragma once

#include "game/player/bagitems.h"
#include "game/ui/holemaskback.h"
#include "game/ui/itemicon.h"
#include "game/ui/mydisplayobjecteffect.h"

namespace zenka {

class HeroPetVO;
class Layout;
class ZenkaScroller;

namespace formation {

// What shows through its hole cannot be touched either.
class HoleMaskBack : public zenka::HoleMaskBack {
private:
    void cut(const Rect& hole) override;
};

}   // namespace formation

// A row of such a list. It lights up under a finger.
class SelectCell : public MouseIntractiveSprite {
protected:
    FrameClip* back = nullptr;

private:
    void onMouseOver() override { back->setFrame(1); }
    void onMouseMoveFar() override { back->setFrame(0); }
    void onMouseUp() override { back->setFrame(0); }
};

class SelectWindow : public MyDisplayObjectEffect {
protected:
    // Where its left edge is while it is away and while it is open, the latter from the middle of the screen; and what
    // stays light, from the same middle.
    struct Place {
        float away, open;
        Rect light;
    };
    explicit SelectWindow(const Place& place);

    void setCells(const std::vector<Ref<SelectCell>>& cells);
    formation::HoleMaskBack* hole_ = nullptr;

private:
    static const Layout LAYOUT;

    Display* content_ = nullptr;
    ZenkaScroller* scroller_ = nullptr;
};

// ---- equipment that nobody wears, or pets

class ItemSelectListScrollCell : public SelectCell {
public:
    static constexpr EventName<ItemSelectListScrollCell&> ITEM_SELECTED{"ITEM_SELECTED"};   // goes up
    explicit ItemSelectListScrollCell(EquipmentVo* equipment);
    explicit ItemSelectListScrollCell(HeroPetVO* pet);

    const Ref<EquipmentVo> equipmentVo;   // one of the two
    const Ref<HeroPetVO> heroPetVO;

private:
    static const Layout LAYOUT;
    void onMouseClick() override { raiseUp(ITEM_SELECTED, *this); }
    void show(const std::string& picture, const std::string& name, const TextStyle& style);

    ItemIcon* icon_ = nullptr;
    Display* titleBack_ = nullptr;
    Label *name_ = nullptr, *level_ = nullptr, *growth_ = nullptr, *attributes_ = nullptr;
};

class ItemSelectWindow : public SelectWindow {
public:
    ItemSelectWindow();
    void initItemList(const std::vector<EquipmentVo*>& equipment);
    void initPetList(const std::vector<HeroPetVO*>& pets);
    void darkenAll();   // nothing of the screen stays light
};

}   // namespace zenka
