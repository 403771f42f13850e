// The farm's start: what its window asks for, and who does it.
#pragma once

#include "runtime/module/module.h"

namespace zenka {

class NewPlantStartCommand : public Command {
public:
    void run();
};

}   // namespace zenka
