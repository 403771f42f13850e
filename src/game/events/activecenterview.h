// The activity hub: a row of posters, each the door to a small activity. Opened from the right bar and by jump links.
#pragma once

#include "game/ui/modulemediator.h"
#include "game/ui/mouseintractive.h"

namespace zenka {

class CheckModel;
class ZenkaScroller;

class ActiveItem : public MouseIntractiveSprite {
public:
    explicit ActiveItem(int index);
    const int index;
};

class ActiveCenterView : public UltimateEditionBaseView {
public:
    static constexpr EventName<int> CLICK_ACTIVE{"click_active"};   // the poster
    void createList();

private:
    static const Layout LAYOUT;
    void $createChildren() override { build(LAYOUT); }
    void onTile(const Event& event);

    ZenkaScroller* scroller = nullptr;
};

class ActiveCenterMediator : public UltimateEditionBaseMediator<ActiveCenterView> {
public:
    ActiveCenterMediator() { load({.group = "newActiveCenter", .name = "活动中心", .atlas = "new_activeCenter_gpu"}); }

private:
    void onResourceLoaded() override;
    void open(int index);

    Inject<CheckModel> checkModel;
};

// Runs once when the main module starts. The gift windows without a start command of their own are here, too.
class ActiveCenterStartCommand : public Command {
public:
    void run();
};

}   // namespace zenka
