// The shelf with the player's seeds along the farm's lower edge. It rolls up when there is something to plant.
#pragma once

#include "game/farm/plantboardevent.h"
#include "game/player/bagitems.h"
#include "game/ui/layout.h"
#include "game/ui/miniloader.h"
#include "runtime/display/touch.h"
#include "runtime/module/module.h"

namespace zenka {

class BackpackModel;
class ZenkaScroller;

// Among the parts of the farm window: the static id of what was tapped.
struct PlantOperateEvent : MyEvent {
    static constexpr EventName<std::string> CLICKSEED{"clickSeed"};
    static constexpr EventName<std::string> CLICKFERTILIZEITEM{"clickFertilizeItem"};
};

class OneSeedView : public Display {
public:
    enum Type { SEED = 1, FERTILISER };
    static constexpr float WIDTH = 140;

    explicit OneSeedView(BagItemVo* stack);
    float width() const override { return WIDTH; }

    const Ref<BagItemVo> data;
    const Type type = SEED;

private:
    static const Layout LAYOUT;
    MiniLoader* ico = nullptr;
    Label *countTxt = nullptr, *nameTxt = nullptr, *timeLabel = nullptr;
};

class PlantOperateBoardView : public Display {
public:
    PlantOperateBoardView();

    void importData(const std::vector<BaseItemVo*>& seeds);
    void rollUp();
    void rollDown();
    bool isShow() const { return isShow_; }   // it lies over the front fields; changes when it has arrived there

    GpuReelButton* _ShowOrHideMC = nullptr;

private:
    static const Layout LAYOUT;
    void roll(float to);
    void onFrame();

    Display* inside_ = nullptr;   // what moves
    ZenkaScroller* list_ = nullptr;
    bool isShow_ = false, rolls_ = false;
    float target_ = 0;
};

class OneSeedMediator : public Mediator<OneSeedView> {
public:
    OneSeedMediator();

private:
    void onTouch(const Touch& touch);
    Tap tap_{view, taps::SIDEWAYS_5};   // sideways is a drag of the list
};

class PlantOperateBoardMediator : public Mediator<PlantOperateBoardView> {
public:
    PlantOperateBoardMediator();

private:
    void fill();
    void onToggle();
    void onField(int) { view->rollUp(); }
    void onPlanted(int) { fill(); }
    void onBought(const Value&) { fill(); }
    void onOther() { view->rollDown(); }

    Inject<BackpackModel> backpackModel;
};

}   // namespace zenka
