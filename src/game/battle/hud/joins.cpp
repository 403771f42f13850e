#include "game/battle/core/wiring.h"
#include "game/battle/hud/bigeffectbar.h"

namespace zenka::battle {

void joinHud(Wiring& battle) { battle.context->map<HudParts>(); }

} // namespace zenka::battle
