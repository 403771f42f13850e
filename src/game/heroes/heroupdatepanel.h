// Pills that make a hero more experienced, one at a time. Opened by the hero screen's 升级.
#pragma once

#include "game/common/imageguiderevent.h"
#include "game/player/bagitems.h"
#include "game/player/herovo.h"
#include "game/player/imageguidermodel.h"
#include "game/ui/itemicon.h"
#include "runtime/module/module.h"

namespace zenka {

class BackpackModel;
class HeroModel;
class ZenkaProcessBarComponent;

struct HeroUpdateEvent {                                                              // goes up
    static constexpr EventName<std::string> TAKE_THE_MEDICINE{"take_the_medicine"};   // the pill's item id
};

class ItemView : public Display {   // one kind of pill
public:
    ItemView();
    void update(const BaseItemInfo* info, BagItemVo* vo);   // nothing in the bag: he has none

    ItemIcon* itemIcon = nullptr;
    GpuReelButton* useingButton = nullptr;

private:
    static const Layout LAYOUT;
    void onUse();
    void testButton() { useingButton->setEnabled(vo_); }

    Ref<BagItemVo> vo_;
};

class HeroUpdatePanel : public BaseSmallPopupPanel {
public:
    static constexpr int KINDS = 3;

    HeroUpdatePanel();
    void update(HeroVo* hero);
    ItemView* getItem(int index) const { return items_[static_cast<std::size_t>(index)]; }
    void playHeroEffect(const std::string& atlas, const std::string& clip);
    int imageGuiderID() const { return ImageGuiderModuleConst::JYD; }

    Ref<HeroVo> currentHero;

private:
    static const Layout LAYOUT;

    HeroQualityIcon* head_ = nullptr;
    Label *name_ = nullptr, *level_ = nullptr, *exp_ = nullptr;
    ZenkaProcessBarComponent* bar_ = nullptr;
    std::array<ItemView*, KINDS> items_{};
    Ref<FrameClip> effect_;
};

class HeroUpdatePanelMadiater : public Mediator<HeroUpdatePanel> {
public:
    HeroUpdatePanelMadiater();

private:
    void showPills();
    void onTake(const std::string& itemId);
    void onTaken(const std::string& itemId, HeroVo* hero, const Value& reply);
    void onGoGet(const BaseItemInfo* item, bool& closes);
    void onShown() { imageGuiderModel->startGuider(view->imageGuiderID()); }
    void onLeaving();

    Inject<HeroModel> heroModel;
    Inject<BackpackModel> bagModel;
    Inject<ImageGuiderModel> imageGuiderModel;
};

// Runs once when the main module starts.
class HeroUpdateStartCommand : public Command {
public:
    void run() { context->mediate<HeroUpdatePanelMadiater>(); }
};

}   // namespace zenka
