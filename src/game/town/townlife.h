// What moves in the town while nobody touches it: lights over the buildings, lamps, smoke, a cat, and people who still have
// something to do. Lies above the buildings; touches go through it.
#pragma once

#include "runtime/display/display.h"

namespace zenka {

class TownLife : public Display {
public:
    TownLife();
};

}   // namespace zenka
