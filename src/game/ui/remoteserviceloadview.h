// The sign that the game waits, for its server or for the payment on the hosting page. It comes as soon as the player
// has asked for something, also while older calls still go before his. While it stands, nothing in the game can be
// tapped; it lies above all windows, on the overlay, whose dialogs can still be answered.
#pragma once

#include "game/remote/actionvo.h"
#include "runtime/display/display.h"
#include "runtime/module/module.h"

namespace zenka {

class RemoteServiceLoadView : public Display {
public:
    static constexpr const char* NAME = "waiting";
    static void await(const Awaited& what);

    RemoteServiceLoadView();

    std::vector<Awaited> waitsFor;   // it goes when all of this is over

private:
    void appear() { setVisible(true); }
};

class RemoteServiceLoadStartCommand : public Command {
public:
    void run();
};

}   // namespace zenka
