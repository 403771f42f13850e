// The strengthen screen: all the player's equipment but wings on the left, and what the next step makes of the selected piece
// on the right. Opened by the town's lower bar and by links.
#pragma once

#include "game/ui/modulemediator.h"
#include "game/workshop/steppreview.h"

namespace zenka {

class ZenkaScroller;

class NewFactoryItem : public MouseIntractiveSprite {
public:
    static constexpr float HEIGHT = 128;
    static constexpr EventName<EquipmentVo&> SELECTED{"Item_Selected"};   // goes up

    explicit NewFactoryItem(EquipmentVo* equipment);
    void update();
    void setSelected(bool selected) { selectedBg->setFrame(selected ? 1 : 0); }

    const Ref<EquipmentVo> data;

private:
    static const Layout LAYOUT;
    void onMouseClick() override { raiseUp(SELECTED, *data); }

    FrameClip* selectedBg = nullptr;
    ItemIcon* iconLoader = nullptr;
    Display* wearer_ = nullptr;
    HeroQualityIcon* heroIcon = nullptr;
    Label *equipName = nullptr, *txtProperty = nullptr, *heroName = nullptr;
};

// The next strengthen level of a piece ...
class QiangHuaPanel : public Display {
public:
    QiangHuaPanel() { LAYOUT.build(this); }
    void update(const EquipmentStaticInfo& row) { qianghuaBtn->setEnabled(preview_->showLevel(row)); }
    GpuReelButton* qianghuaBtn = nullptr;

private:
    static const Layout LAYOUT;
    StepPreview* preview_ = nullptr;
};

// ... or its next rank, once it has all levels.
class ShengJiePanel : public Display {
public:
    ShengJiePanel() { LAYOUT.build(this); }
    void update(const EquipmentStaticInfo& row) { bigShenjieButton->setEnabled(preview_->showRank(row, false)); }
    GpuReelButton* bigShenjieButton = nullptr;

private:
    static const Layout LAYOUT;
    StepPreview* preview_ = nullptr;
};

class NewFactoryBoard : public Display {
public:
    NewFactoryBoard();
    void setData(EquipmentVo* equipment);
    void update();
    void showEffectMC();

    QiangHuaPanel* qianghuaPanel = nullptr;
    ShengJiePanel* shengJiePanel = nullptr;

private:
    static const Layout LAYOUT;
    void hideEffect();

    Ref<EquipmentVo> _data;
    ItemIcon* iconLoader = nullptr;
    Label *EquipName = nullptr, *currentProperty = nullptr;
    FrameClip* _qianghuaEffectMC = nullptr;
};

class NewFactoryView : public UltimateEditionBaseView {
public:
    void showEquipmentList(const std::vector<EquipmentVo*>& pieces);
    void changeSelectEquipment(EquipmentVo& equipment);
    void updateEquipItemUI();

    NewFactoryBoard* board = nullptr;
    Ref<EquipmentVo> equipVo;   // the selected one; none if there is no equipment

private:
    static const Layout LAYOUT;
    void $createChildren() override { build(LAYOUT); }

    ZenkaScroller* list_ = nullptr;
    std::vector<Ref<NewFactoryItem>> _equipItemList;
};

class NewFactoryMediator : public UltimateEditionBaseMediator<NewFactoryView> {
public:
    NewFactoryMediator() { load({.group = "newqianghua", .name = "强化", .atlas = "new_qianghua_gpu"}); }

private:
    void onResourceLoaded() override;
    void onStrengthen();
    void onRankUp();
    void onSuccess();

    Inject<BackpackModel> bagModel;
};

// Runs once when the main module starts.
class NewFactoryStartCommand : public Command {
public:
    void run();
};

}   // namespace zenka
