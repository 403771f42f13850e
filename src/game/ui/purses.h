// The player's purses, at the top of the town and of nearly every window: gold and ingots, and stamina. They show what
// they are told. While one is on stage, its mediator keeps it up to date and answers its plus button.
#pragma once

#include "game/ui/gpureelbutton.h"
#include "runtime/text/label.h"

namespace zenka {

class Layout;

class JinBiListComponent : public Display {
public:
    JinBiListComponent();

    void setJinBiValue(double gold);   // these two blink
    void setYuanBaoValue(double ingots);

    Label* jinbiLabel;
    Label* yuanbaoLabel;
    GpuReelButton* btnAdd;
};

class TiLiListComponent : public Display {
public:
    TiLiListComponent();

    void setTili(int value, int max = 0);   // 0: the value alone

    GpuReelButton* addButton;

private:
    static const Layout LAYOUT;
    Label* label_;
};

}   // namespace zenka
