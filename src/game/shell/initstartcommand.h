// Starts the way to the player's town: the static tables fill, then the player signs in to the game server.
#pragma once

#include "runtime/module/module.h"

namespace zenka {

class InitStartCommand : public Command {
public:
    void run();
};

}   // namespace zenka
