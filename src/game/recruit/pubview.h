// The recruit altar: three lamps that call heroes, and the list of all who may come. Opened by the altar in the town, by
// the crystal button (at the list) and by links.
#pragma once

#include "game/common/imageguiderevent.h"
#include "game/recruit/carditem.h"
#include "game/recruit/cardxuankuview.h"
#include "game/recruit/pubherolist.h"
#include "game/ui/modulemediator.h"

namespace zenka {

class BackpackModel;
class GuiderModel;
class HeroModel;
class ImageGuiderModel;

class PubView : public UltimateEditionBaseView {
public:
    enum Page { CARDS = 1, HEROES };

    bool isHeroModel() const { return !_params.empty() && _params.front().asFlag(); }   // it began at the list
    void changeView(Page page);
    Page tag() const { return tag_; }
    void createList(const std::vector<PubListHeroVO>& entries);
    int imageGuiderID() const override { return ImageGuiderModuleConst::KP; }

    std::array<CardItem*, 3> cards{};
    GpuReelButton* btnCheckHero = nullptr;
    PubHeroListPanel* heroList = nullptr;

private:
    void $createChildren() override;

    Page tag_ = CARDS;
    Display* cardPage_ = nullptr;
    ZenkaScroller* scroller_ = nullptr;
};

class PubMediator : public BaseModuleMediator<PubView> {
public:
    PubMediator() { load({.group = "newpub", .name = "英灵祭坛", .atlas = "new_pub_gpu"}); }

private:
    void onResourceLoaded() override;
    void onReturn();
    void onCheckHero() { view->changeView(PubView::HEROES); }
    void onPools();
    void onSecond();
    void onFreeCount();
    void onCallOne(PubVo& pool);
    void onCallTen(PubVo& pool);
    void onCalled(const PubCall& call);
    void endShow();
    void onCallAgain();
    void showList();
    void onHero(const PubListHeroVO& entry);
    void onSure();
    void onArrived();

    void pointAtControl();   // for the tutorial
    void onCardOpen();
    void wasPointedAt(std::string_view control);

    Ref<CardXuankuView> show_;
    Ref<PubVo> tempVo;   // of the last call, which can be repeated
    bool isOne = true;
    Inject<PubModel> pubModel;
    Inject<HeroModel> heroModel;
    Inject<BackpackModel> backpackModel;
    Inject<GuiderModel> guiderModel;
    Inject<ImageGuiderModel> imageGuiderModel;
};

// Runs once when the main module starts.
class PubStartCommand : public Command {
public:
    void run();
};

}   // namespace zenka
