// The settings: background music and sound effects on or off. Opened from the last button of the bottom bar. The sound
// manager keeps what the player chooses.
#pragma once

#include "game/ui/mouseintractive.h"
#include "game/ui/mywindoweffect.h"
#include "runtime/module/module.h"

namespace zenka {

class SystemConfigView : public MyWindowEffect {
public:
    SystemConfigView();
    static void open();   // over everything else

private:
    enum SwitchPicture { ON, OFF };
    static constexpr float WIDTH = 520, HEIGHT = 378;
    static const Layout LAYOUT;

    void showSwitches();
    void onMusic();
    void onEffects();
    void onDefaults();
    void onReturn() { hideView(); }

    ZenkaMouseInteractiveReel* music_ = nullptr;
    ZenkaMouseInteractiveReel* effects_ = nullptr;
};

class SystemConfigViewMediator : public Mediator<SystemConfigView> {};

class SystemConfigStartCommand : public Command {
public:
    void run();
};

}   // namespace zenka
