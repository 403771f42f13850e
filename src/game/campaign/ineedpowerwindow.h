// A stage asks for a higher level: says for which, and leads to the tasks, where experience is earned. Opened instead of
// the battle.
#pragma once

#include "game/ui/mywindoweffect.h"
#include "runtime/module/module.h"

namespace zenka {

class INeedPowerWindow : public BaseSmallPopupPanel {
public:
    INeedPowerWindow() { build(LAYOUT); }
    void update(int level);   // the one that is needed

    GpuReelButton* upLevelButton = nullptr;

private:
    static const Layout LAYOUT;
    void onShowComplete() override;

    Label* text_ = nullptr;
};

class INeedPowerMediator : public Mediator<INeedPowerWindow> {
public:
    INeedPowerMediator();

private:
    void onTasks();
};

// Runs once when the main module starts.
class INeedPowerInitCommand : public Command {
public:
    void run() { context->mediate<INeedPowerMediator>(); }
};

}   // namespace zenka
