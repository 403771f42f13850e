#include "game/battle/core/wiring.h"

namespace zenka::battle {

void joinTowers(Wiring&) {}

} // namespace zenka::battle
