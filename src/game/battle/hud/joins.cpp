#include "game/battle/core/wiring.h"

namespace zenka::battle {

void joinHud(Wiring&) {}

} // namespace zenka::battle
