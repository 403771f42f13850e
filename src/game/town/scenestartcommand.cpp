#include "game/town/scenestartcommand.h"

#include "game/common/usermevent.h"
#include "game/town/buildqueueview.h"
#include "game/town/lifetreeview.h"
#include "game/town/maingroundmediator.h"
#include "game/town/mainscreen/avatarmediator.h"
#include "game/town/mainscreen/bottomactionmediator.h"
#include "game/town/mainscreen/leftactionview.h"
#include "game/town/mainscreen/rightactionmediator.h"
#include "game/town/mainscreen/topactionview.h"
#include "game/town/mainscreen/userlevelupview.h"
#include "game/town/onebuildingmediator.h"
#include "game/town/scenemediator.h"
#include "game/ui/pursemediators.h"

namespace zenka {

void SceneStartCommand::run() {
    context->mediate<MainGroundMediator>();
    context->mediate<SceneMediator>();
    context->mediate<AvatarMediator>();
    context->mediate<BottomActionMediator>();
    context->mediate<TopActionMediator>();
    context->mediate<LeftActionMediator>();
    context->mediate<RightActionMediator>();
    context->mediate<OneBuildingMediator>();
    context->mediate<BuildQueueMediator>();
    context->mediate<LifeTreeMediator>();
    context->mediate<SysBtnMediator>();
    context->command<AvatarCommand>(here, UserMEvent::ADD_PHYSICAL);
    context->mediate<JinBiListComponentMediator>();   // also for the purses in windows
    context->mediate<TiLiListComponentMediator>();
    context->mediate<UserLevelUpMediator>();
}

}   // namespace zenka
