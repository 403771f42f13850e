// Joins the campaign to the rest of the game. Runs once when the main module starts.
#pragma once

#include "runtime/module/module.h"

namespace zenka {

class NewHuntingGroundStartCommand : public Command {
public:
    void run();
};

}   // namespace zenka
