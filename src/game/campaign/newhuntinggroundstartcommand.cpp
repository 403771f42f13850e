#include "game/campaign/newhuntinggroundstartcommand.h"

#include "game/campaign/crosshuntingpointcommandnew.h"
#include "game/common/huntinggroundevent.h"

namespace zenka {

void NewHuntingGroundStartCommand::run() {
    context->command<CrossHuntingPointCommandNew>(everywhere, HuntingGroundEvent::HUNTING_CROSS_POINT);
}

} // namespace zenka
