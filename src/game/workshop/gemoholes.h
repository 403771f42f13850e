// The gems in a piece of equipment: its seven holes, and the list of those in the bag that fit one of them.
#pragma once

#include "game/workshop/equipmentcontents.h"

namespace zenka {

class CheckModel;
class ZenkaScroller;

class GemoHoleCell : public Display {
public:
    static constexpr int HOLES = 7;

    // These go up.
    static constexpr EventName<GemoHoleCell&> GEOMADDCLICK{"GEOMADDCLICK"};   // it is empty
    static constexpr EventName<GemoHoleCell&> GEOMSELECTED{"GEOMSELECTED"};
    static constexpr EventName<GemoHoleCell&> GEOMHECHENG{"GEOMHECHENG"};   // its gem can be made better

    explicit GemoHoleCell(int index);
    void show(EquipmentVo& piece);
    int holeNum() const { return index + 1; }
    int cellGemType() const;   // the attribute_type of the gems that it takes

    const int index;
    Ref<const GemStaticInfo> gemInfo;

private:
    static const Layout LAYOUT;
    void onTap();
    void onUpgrade() { raiseUp(GEOMHECHENG, *this); }
    void tellWhatOpensIt() const;

    Ref<EquipmentVo> equipVo;
    bool isOpen_ = false;
    ItemIcon* icon_ = nullptr;
    Display *seal_ = nullptr, *addButton_ = nullptr, *upgrade_ = nullptr;
    Inject<CheckModel> checkModel;
};

class EquipmentGemoContent : public EquipmentContent {
public:
    EquipmentGemoContent();
    GpuReelButton* tihuanButton = nullptr;   // the best gems for all holes

private:
    static const Layout LAYOUT;
    void update(const EquipmentStaticInfo& row) override;

    std::array<GemoHoleCell*, GemoHoleCell::HOLES> holes_{};
};

class GeomSelectListScrollCell : public ItemIcon {
public:
    static constexpr EventName<BagItemVo&> ITEM_SELECTED{"GeomSelectListScrollCell_ITEM_SELECTED"};   // goes up
    explicit GeomSelectListScrollCell(BagItemVo* gems);

    const Ref<BagItemVo> bagItemVO;

private:
    void onMouseOver() override { backMovie->setFrame(1); }
    void onMouseMoveFar() override { backMovie->setFrame(0); }
    void onMouseUp() override { backMovie->setFrame(0); }
    void onMouseClick() override { raiseUp(ITEM_SELECTED, *bagItemVO); }
};

class GeomSelectWindow : public Display {
public:
    GeomSelectWindow();
    void initItemList(const std::vector<BagItemVo*>& gems);
    void showFromRight();
    void hideView();

private:
    static const Layout LAYOUT;
    void onMask(const Touch& touch);
    void onHidden() { setVisible(false); }

    Quad* mask_ = nullptr;
    Display* content_ = nullptr;
    ZenkaScroller* scroller_ = nullptr;
    Tap tap_{this, taps::AXIS_15};
};

}   // namespace zenka
