// Three gifts at the left edge. No screen has this bar: they stand below the player panel instead.
#pragma once

#include "game/ui/gpureelbutton.h"
#include "runtime/module/module.h"

namespace zenka {

class Layout;

class LeftActionUI : public Display {
public:
    LeftActionUI();

    GpuReelButton *btnOnline = nullptr, *btnDayGift = nullptr, *btnGetGift = nullptr;

private:
    static const Layout LAYOUT;
};

class LeftActionView : public Display {
public:
    LeftActionView();

    LeftActionUI* const uiSkin;
};

class LeftActionMediator : public Mediator<LeftActionView> {
public:
    LeftActionMediator();

private:
    void onDayGift();
    void onNotOpen();
};

}   // namespace zenka
