// The features of the game: each has its models in the first list and its start command in the second one.
// docs/features.md tells how one joins.
#include "game/companions/heropetmodel.h"
#include "game/companions/totemmodel.h"
#include "game/events/activitymodel.h"
#include "game/events/giftcentermodel.h"
#include "game/events/happybreakjarmodel.h"
#include "game/events/losttreasuremodel.h"
#include "game/events/openservermodel.h"
#include "game/events/sevengiftmodel.h"
#include "game/player/backpackmodel.h"
#include "game/player/checkmodel.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/shell/initstartcommand.h"
#include "game/shell/mainmodule.h"
#include "game/shell/zenkacontext.h"
#include "game/spending/itemconusmermodel.h"
#include "game/spending/jsandas.h"
#include "game/spending/paidaction.h"
#include "game/ui/remoteserviceloadview.h"

namespace zenka {

// One of each for the whole game, made when somebody first needs it. Their order has no effect.
void ZenkaContext::mapModels() {
    map<UserModel>();
    map<BackpackModel>();
    map<HeroModel>();
    map<CheckModel>();
    map<JsAndAs>();
    map<ItemConusmerModel>();
    map<HeroPetModel>();
    map<TotemModel>();
    map<SevenGiftModel>();
    map<GiftCenterModel>();
    map<ActivityModel>();
    map<LostTreasureModel>();
    map<HappyBreakJarModel>();
    map<OpenServerModel>();
}

// These run once, in this order, before the server has answered anything. What hears an event first is what was
// mapped first, so a feature that joins takes its place by the order in docs/features.md.
void MainMContext::mapStartCommands() {
    start<InitStartCommand>();
    start<RemoteServiceLoadStartCommand>();
    start<NewStarAltarStartCommand>();
    start<ItemConsumeStartCommand>();
}

} // namespace zenka
