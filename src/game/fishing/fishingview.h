// The pond behind the town: casts, bites and fish. Opened from the activity hub and by links.
#pragma once

#include "game/ui/modulemediator.h"

namespace zenka {

class FishingUI;

class FishingView : public UltimateEditionBaseView {
public:
    FishingUI* mainUi = nullptr;

private:
    static const Layout LAYOUT;
    void $createChildren() override { build(LAYOUT); }
};

class FishingMediator : public UltimateEditionBaseMediator<FishingView> {
public:
    FishingMediator() { load({.group = "fishing", .name = "钓鱼", .atlas = "new_fishing_gpu"}); }
};

// Runs once when the main module starts.
class FishingStartCommand : public Command {
public:
    void run();
};

}   // namespace zenka
