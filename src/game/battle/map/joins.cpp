#include "game/battle/core/wiring.h"

namespace zenka::battle {

void joinMap(Wiring&) {}

} // namespace zenka::battle
