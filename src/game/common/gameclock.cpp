#include "game/common/gameclock.h"

#include "runtime/device/program.h"

namespace zenka {

Clock* gameClock() { return program()->loop->game->clock; }

}   // namespace zenka
