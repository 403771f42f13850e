// The clock of the game's stage. It stands while the game does; what has to go on then runs on the loop's timers.
#pragma once

#include "runtime/base/clock.h"

namespace zenka {

Clock* gameClock();

}   // namespace zenka
