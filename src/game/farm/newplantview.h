// The farm: fifteen fields, the seeds, the pest that drops some when it is driven off, and the cat. Opened by the field in
// the town and by links.
#pragma once

#include "game/farm/animation2dqueue.h"
#include "game/farm/fuzzletmodel.h"
#include "game/farm/plantmodel.h"
#include "game/ui/modulemediator.h"

namespace zenka {

class BaseItemInfo;
class BugabooModel;
class BugabooVO;
class OneFieldView;
class PlantOperateBoardView;
class ZenkaProcessBarComponent;

class NewPlantView : public UltimateEditionBaseView {
public:
    void showUI(const PlantModel::Fields& fields);
    void showMark(unsigned field);
    unsigned index() const { return index_; }   // the selected field, from 1
    void hiddenAllToolTip();
    void updateBugaboo(BugabooVO& pest);
    void daDouDou();   // it is hit
    void updateFuzzlet(FuzzletVo& cat, int feedMaxCount);

    GpuReelButton *yButton = nullptr, *jButton = nullptr;            // drives off the pest: for nothing, for ingots
    GpuReelButton *feedButton = nullptr, *shouhuoButton = nullptr;   // the cat's, in one place
    Display* background = nullptr;

private:
    static const Layout LAYOUT;
    void $createChildren() override;
    void flySeeds(const std::vector<Ref<const BaseItemInfo>>& seeds);
    void onLanded(const Ref<Display>& icon) { icon->dispose(); }
    void onHurtOver();
    void showSleep();

    std::vector<OneFieldView*> fields_;
    unsigned index_ = 1;
    Ref<Display> mark_;
    FrameClip *pest_ = nullptr, *hurtPest_ = nullptr, *cat_ = nullptr, *sleepingCat_ = nullptr;
    Label *pestLevel_ = nullptr, *pestExp_ = nullptr, *free_ = nullptr, *paid_ = nullptr, *sleep_ = nullptr,
          *fed_ = nullptr;
    ZenkaProcessBarComponent* pestBar_ = nullptr;
    Ref<FuzzletVo> fuzzlet_;
    std::vector<Ref<Animation2DQueue>> flights_;
};

class NewPlantMediator : public UltimateEditionBaseMediator<NewPlantView> {
public:
    NewPlantMediator() { load({.group = "plant", .name = "庄园", .atlas = "ui_plant_gpu"}); }

private:
    void onResourceLoaded() override;
    void onData();
    void refresh();
    void selectEmpty();
    void onEmpty(int field);
    void onSelected(int field) { view->showMark(static_cast<unsigned>(field)); }
    void onLocked(int field);
    void onSeed(const std::string& id);
    void onFertiliser(const std::string& id);
    void toNextField(int) { selectEmpty(); }
    void onDriven();
    void onDriveFailed(const Value& code);
    void onCat();
    void onCollected(const Value& reply);
    void onFreeDrive();
    void onPaidDrive();
    void onFeed() { fuzzletModel->feedPet(); }
    void onCollect() { fuzzletModel->getPetExp(); }
    void onBackground(const Touch& touch);

    Inject<PlantModel> plantModel;
    Inject<BugabooModel> bugabooModel;
    Inject<FuzzletModel> fuzzletModel;
};

}   // namespace zenka
