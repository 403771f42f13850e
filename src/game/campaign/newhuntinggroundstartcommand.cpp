#include "game/campaign/newhuntinggroundstartcommand.h"

#include "game/campaign/crosshuntingpointcommandnew.h"
#include "game/campaign/mappointdetailwindow.h"
#include "game/campaign/saodangselectorview.h"
#include "game/campaign/smallmapview.h"
#include "game/campaign/worldmapviewnew.h"
#include "game/common/huntinggroundevent.h"
#include "game/ui/featurewindows.h"

namespace zenka {

void NewHuntingGroundStartCommand::run() {
    FeatureWindows::getInstance()->add<WorldMapViewNew>();
    context->mediate<WorldMapMediatorNew>();
    context->mediate<SmallMapViewMediator>();
    context->mediate<AttackPointListScrollCellMediator>();
    context->mediate<SaoDangSelectorMediator>();
    context->command<CrossHuntingPointCommandNew>(everywhere, HuntingGroundEvent::HUNTING_CROSS_POINT);
}

}   // namespace zenka
