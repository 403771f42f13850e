// The spinner that a player sees, and cannot tap through, while the game waits for its server or for the payment on the
// hosting page:
//
//   PopupManager::getInstance()->showPanel<RemoteServiceLoadView>({.modal = true})->waitsFor = &action;
#pragma once

#include "game/remote/actionvo.h"
#include "game/ui/basepopuppanel.h"
#include "runtime/module/module.h"

namespace zenka {

class RemoteServiceLoadView : public BasePopupPanel {
public:
    RemoteServiceLoadView();

    Awaited waitsFor;   // it closes when this very thing is over
};

class RemoteServiceLoadStartCommand : public Command {
public:
    void run();
};

}   // namespace zenka
