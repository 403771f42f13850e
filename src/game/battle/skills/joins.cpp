#include "game/battle/core/wiring.h"

namespace zenka::battle {

void joinSkills(Wiring&) {}

} // namespace zenka::battle
