// The cells that spirits lie in, and how they are dragged from one to another. A cell follows what happens to its spirit by
// itself. The hero screen's page and the summoning screen have a board each.
#pragma once

#include "game/companions/fairymodel.h"
#include "game/ui/itemicon.h"
#include "game/ui/mywindoweffect.h"

namespace zenka {

class SpiritItem : public MouseIntractiveSprite {
public:
    static constexpr float SIZE = 85;

    SpiritItem(int type, int index);   // a FairyModel::Store, and the cell in it

    const int type, index;
    Weak<HeroVo> hero;   // whose place it is

    FairyInfoVo* vo() const { return vo_; }
    void setVo(FairyInfoVo* fairy);   // none: empty

    // Of a hero's place
    int fairy_slot_id() const { return (index - 1) % 2; }   // the kind of spirit that fits
    int slotType = 0;                                       // the same, as the tables have it
    bool isLock() const { return isLock_; }
    void setLock(bool isLock, int level);   // until the hero has reached it

    void showEnableStatus(bool canTake);
    void playEff(const Callback<>& then);   // light, out of which somebody steps
    enum Company { ALONE, AMONG_OTHERS };
    void flyIn(const FairyInfoVo& fairy, Company company,
               const Callback<>& landed);   // from the dragon, if there is one
    Weak<Display> dragon;

    MiniLoader* picContainer() const { return pic_; }
    void resetCell();   // its picture comes home

private:
    void onDispose() override;   // the picture may be anywhere
    void onAbove(Display* flier, const Callback<>& landed);
    void onLanded(Display* flier, const Callback<>& landed);

    FrameClip* back_;
    Display* kind_ = nullptr;
    const Ref<MiniLoader> pic_;
    Label *name_, *txtNeedLv_ = nullptr;
    Ref<FairyInfoVo> vo_;
    bool isLock_ = false;
};

// Cells of one store. Which of them take a spirit differs.
class SpiritCells : public Display {
public:
    SpiritItem* add(int type, int index, Point at);
    SpiritItem* cell(std::size_t number) const { return static_cast<SpiritItem*>(children()[number].get()); }

    SpiritItem* getNearestItem(const Touch& touch, const FairyInfoVo& dragged) const;   // none within reach
    void showEnableStatus(const FairyInfoVo& dragged);
    void hideEnableStatus();

protected:
    virtual bool takes(const SpiritItem& cell, const FairyInfoVo& dragged) const = 0;
};

class SlotCell : public SpiritCells {
    bool takes(const SpiritItem& cell, const FairyInfoVo& dragged) const override;
};
class DepotCell : public SpiritCells {
    bool takes(const SpiritItem&, const FairyInfoVo&) const override { return true; }
};
class TempCell : public SpiritCells {   // there, two can only merge
    bool takes(const SpiritItem& cell, const FairyInfoVo&) const override { return cell.vo(); }
};

class SpiritBoard : public Display {
public:
    static constexpr EventName<SpiritItem&, SpiritItem&> FINDSPIRITITEM{
        "FINDSPIRITITEM"};                                                        // dropped on the second one
    static constexpr EventName<SpiritItem&> CLICKSPIRITITEM{"CLICKSPIRITITEM"};   // somebody is there

    // The first one is dropped where the second one lies: asks whether they shall merge, and sends it.
    void showComfirm(FairyModel* model, SpiritItem& from, SpiritItem& to, HeroVo* hero = nullptr);
    static void send(FairyModel& model, const SpiritItem& from, const SpiritItem& to, HeroVo* hero);

protected:
    template <class Cells> Cells* addCells() {   // those that come first are looked at first
        Cells* const cells = addChild(make<Cells>());
        cells_.push_back(cells);
        return cells;
    }
    SpiritItem* add(SpiritCells* cells, int type, int index, Point at);
    void endDrag();   // without a drop

private:
    void onDispose() override { endDrag(); }
    void onTap(const Event& event);
    void startDrag(const Event& event);
    void track();
    void drop();
    void onAgreed(const Ref<FairyModel>& model, const Ref<SpiritItem>& from, const Ref<SpiritItem>& to,
                  const Ref<HeroVo>& hero, int kind);

    std::vector<SpiritCells*> cells_;
    Ref<SpiritItem> selectedItem;
    SpiritItem* findedItem = nullptr;
};

class SpiritItemMediator : public Mediator<SpiritItem> {
public:
    SpiritItemMediator();

private:
    FairyInfoVo* entry() const;   // who lies there now
    void show() { view->setVo(entry()); }
    void onCalled(const FairyGain& gain);
    void onExchanged(const FairyGain& gain);
    void onCalledAll() { onAll(true); }
    void onDevoured() { onAll(false); }
    void onAll(bool fromDragon);
    void appear(SpiritItem::Company company);
    void onMoved(const FairyMove& move);

    Inject<FairyModel> model;
};

// What is known about one: a tap on him.
class SpiritItemDetail : public BaseSmallPopupPanel {
public:
    explicit SpiritItemDetail(const FairyInfoVo& fairy);

private:
    static const Layout LAYOUT;
    ItemIcon* icon_ = nullptr;
    Label *name_ = nullptr, *kind_ = nullptr, *gain_ = nullptr;
};

}   // namespace zenka
