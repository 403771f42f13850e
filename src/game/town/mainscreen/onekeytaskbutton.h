// The way to the tasks. A sign over it says that some are open, or that one has been done and pays.
#pragma once

#include "game/town/mainscreen/jumpingsign.h"

namespace zenka {

class OneKeyTaskButton : public GpuZenkaReelButton {
public:
    static constexpr float currentHeight = 80;   // what it takes in its column
    enum Tip { OPEN = 1, CLAIMABLE = 2 };

    OneKeyTaskButton() : GpuZenkaReelButton("base_ui_gpu", "newBtn_btnHunt") {}

    void showTip(int kind) {
        if (kind != OPEN && kind != CLAIMABLE) return;
        hideTip();
        (kind == OPEN ? open_ : claimable_).show(this, {56, -10});
    }
    void hideTip() { open_.hide(), claimable_.hide(); }

private:
    JumpingSign open_{"newTaskTip"}, claimable_{"newTaskFinishTip"};
};

}   // namespace zenka
