// One piece that a hero wears: what it is, what the next step makes of it, and the buttons that take it off, put another in
// its place or make it better. Opened from the hero screen:
//
//   FeatureWindows::getInstance()->open<EquipmentDetailWindow>({piece->itemSoleId});
#pragma once

#include "game/ui/mywindoweffect.h"
#include "game/workshop/gemoholes.h"

namespace zenka {

class HeroModel;
class ItemSelectListScrollCell;
class ItemSelectWindow;

class EquipmentDetailWindow : public MyWindowEffect {
public:
    enum Effect { STRENGTHENED = 1, GILDED = 2, RANKED_UP = 3 };
    static constexpr EventName<EquipmentVo&> REPLACE{"replace"};   // by this one

    // Of the hole that was tapped last
    static constexpr EventName<BagItemVo&> ADDGEOM{"ADDGEOM"};
    static constexpr EventName<> DELETEGEOM{"DELETEGEOM"}, HECHENGGEOM{"HECHENGGEOM"};

    EquipmentDetailWindow();
    ~EquipmentDetailWindow() override;

    static void open(const Value::List& params);
    void resetEquip(EquipmentVo* equipment);   // and chooses the page
    void checkShowView();
    void showDujinView() { showPage(equipmentDujinContent); }
    void showGeomView() { showPage(equipmentGemoContent); }
    void showEffectMC(Effect kind = STRENGTHENED);

    Ref<EquipmentVo> equipVO;
    EquipmentQianghuaContent* equipmentQianghuaContent = nullptr;
    EquipmentYuyiContent* equipmentYuyiContent = nullptr;
    EquipmentShenjieContent* equipmentShenjieContent = nullptr;
    EquipmentDujinContent* equipmentDujinContent = nullptr;
    EquipmentGemoContent* equipmentGemoContent = nullptr;
    GemoHoleCell* currentAddGemoCell = nullptr;

private:
    static const Layout LAYOUT;
    std::vector<EquipmentContent*> pages() const;
    void showPage(const EquipmentContent* shown);   // none hides all
    void showSelectItemWindow();
    void onChosen(ItemSelectListScrollCell& cell);
    void onEmptyHole(GemoHoleCell& hole);
    void onGem(GemoHoleCell& hole);
    void onBetterGem(GemoHoleCell& hole);
    void onGemChosen(BagItemVo& gem) { raise(ADDGEOM, gem); }
    void hideEffects();

    ItemIcon* icon_ = nullptr;
    Label *name_ = nullptr, *attributes_ = nullptr;
    Display* tabs_ = nullptr;
    GpuReelButton *stepsTab_ = nullptr, *gemsTab_ = nullptr, *gildTab_ = nullptr;
    FrameClip *strengthened_ = nullptr, *gilded_ = nullptr, *rankedUp_ = nullptr;
    Ref<ItemSelectWindow> picker_;
    Ref<GeomSelectWindow> geomSelectWindow;
    Inject<CheckModel> checkModel;
};

class EquipmentDetailWindowMediator : public Mediator<EquipmentDetailWindow> {
public:
    EquipmentDetailWindowMediator();

private:
    void onReplace(EquipmentVo& chosen);
    void onReplaced(EquipmentVo* chosen);
    void onTakeOff();
    void onTakenOff(EquipmentVo* piece, const Value& reply);
    void onStrengthen() { here->raise(FactoryPanelEvent::QIANGHUA, *view->equipVO); }
    void onRankUp() { here->raise(FactoryPanelEvent::SHENGJIE, *view->equipVO); }
    void onGild() { here->raise(FactoryPanelEvent::DUJIN, *view->equipVO); }
    void onAddGem(BagItemVo& gem) { here->raise(FactoryPanelEvent::XIANGQIAN, *view->equipVO, hole(), gem); }
    void onRemoveGem();
    void removeGem();
    void onUpgradeGem() { here->raise(FactoryPanelEvent::GEMSHENGJI, *view->equipVO, hole()); }
    int hole() const { return view->currentAddGemoCell->holeNum(); }
    void onBestGems();
    void onStrengthened();
    void onRankedUp();
    void onGilded();
    void onGemSet();
    void onGemRemoved();
    void onGemUpgraded();
    void onBestGemsSet();
    void succeeded(EquipmentDetailWindow::Effect effect);

    Inject<HeroModel> heroModel;
    Inject<BackpackModel> bagModel;
    Inject<CheckModel> checkModel;
};

}   // namespace zenka
