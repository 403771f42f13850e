// What the shop brings to the game. It stands in the list of start commands.
#pragma once

#include "runtime/module/module.h"

namespace zenka {

class StartShop : public Command {
public:
    void run();
};

}   // namespace zenka
