// The features of the game: each has its models in the first list and its start command in the second one.
// docs/features.md tells how one joins.
#include "game/arena/arenaview.h"
#include "game/bag/bagmediator.h"
#include "game/battle/core/zenkabattle.h"
#include "game/campaign/endlessmainview.h"
#include "game/campaign/fubenview.h"
#include "game/campaign/handbookmodel.h"
#include "game/campaign/herofubenview.h"
#include "game/campaign/huntinggroundmodel.h"
#include "game/campaign/huntingpointmodel.h"
#include "game/campaign/ineedpowerwindow.h"
#include "game/campaign/infsoulmodel.h"
#include "game/campaign/newhuntinggroundstartcommand.h"
#include "game/campaign/topfightview.h"
#include "game/challenges/fameduplicatemodel.h"
#include "game/challenges/pvpmodel.h"
#include "game/challenges/secrectmodel.h"
#include "game/challenges/worldbossmodel.h"
#include "game/chat/chatview.h"
#include "game/companions/beastmodel.h"
#include "game/companions/fairymodel.h"
#include "game/companions/heropetmodel.h"
#include "game/companions/staraltarview.h"
#include "game/escort/escortview.h"
#include "game/events/activecenterview.h"
#include "game/events/activehallmodel.h"
#include "game/events/activemodel.h"
#include "game/events/activitymodel.h"
#include "game/events/breakjarview.h"
#include "game/events/cdkview.h"
#include "game/events/giftcentermodel.h"
#include "game/events/giftcenterview.h"
#include "game/events/happybreakjarmodel.h"
#include "game/events/losttreasuremodel.h"
#include "game/events/losttreasureview.h"
#include "game/events/lotterymodel.h"
#include "game/events/monthcardview.h"
#include "game/events/onlineboxmodel.h"
#include "game/events/openservermodel.h"
#include "game/events/openserverview.h"
#include "game/events/sevengiftmodel.h"
#include "game/events/signview.h"
#include "game/farm/bugaboomodel.h"
#include "game/farm/fuzzletmodel.h"
#include "game/farm/newplantstartcommand.h"
#include "game/farm/plantmodel.h"
#include "game/fishing/fishingmodel.h"
#include "game/fishing/fishingview.h"
#include "game/friends/bankmodel.h"
#include "game/friends/friendbankmodel.h"
#include "game/friends/friendhomemodel.h"
#include "game/friends/friendview.h"
#include "game/guild/conferenceview.h"
#include "game/heroes/heroupdatepanel.h"
#include "game/heroes/medalmodel.h"
#include "game/heroes/newformationview.h"
#include "game/heroes/skillview.h"
#include "game/heroes/starlightmodel.h"
#include "game/heroes/starmodel.h"
#include "game/mail/mailview.h"
#include "game/masters/mastermodel.h"
#include "game/player/backpackmodel.h"
#include "game/player/checkmodel.h"
#include "game/player/guidermodel.h"
#include "game/player/heromodel.h"
#include "game/player/imageguidermodel.h"
#include "game/player/usermodel.h"
#include "game/recruit/pubview.h"
#include "game/replay/zenkabattlepvp.h"
#include "game/shell/bugbackmodel.h"
#include "game/shell/initstartcommand.h"
#include "game/shell/mainmodule.h"
#include "game/shell/soulmodel.h"
#include "game/shell/zenkacontext.h"
#include "game/shell/zenkamainmediator.h"
#include "game/shops/glintmodel.h"
#include "game/shops/mallmodel.h"
#include "game/shops/prestigemerchantview.h"
#include "game/shops/rechargeview.h"
#include "game/shops/secretshopmodel.h"
#include "game/spending/itemconusmermodel.h"
#include "game/spending/jsandas.h"
#include "game/spending/paidaction.h"
#include "game/tasks/everydaytaskmodel.h"
#include "game/tasks/everydaytaskserver.h"
#include "game/tasks/newtaskview.h"
#include "game/tasks/taskmodel.h"
#include "game/tasks/taskservice.h"
#include "game/tasks/taskstartcommand.h"
#include "game/town/buildmodel.h"
#include "game/town/buildqueuemodel.h"
#include "game/town/killmousemodel.h"
#include "game/town/mainscreen/systemconfigview.h"
#include "game/town/minemodel.h"
#include "game/town/scenestartcommand.h"
#include "game/tutorial/chooseroleview.h"
#include "game/tutorial/firstguidestartcommand.h"
#include "game/tutorial/imageguiderview.h"
#include "game/tutorial/wayfinger.h"
#include "game/ui/remoteserviceloadview.h"
#include "game/vip/vipview.h"
#include "game/workshop/newfactoryview.h"

namespace zenka {

// The shell makes one when the player enters a battle, or watches a fight that the server has fought.
const auto BATTLE = ZenkaMainMediator::makeBattle = [] { return Ref<Display>(make<battle::ZenkaBattle>()); };
const auto REPLAY = ZenkaMainMediator::makeReplay = [] { return Ref<Display>(make<replay::ZenkaBattlePVP>()); };

// One of each for the whole game, made when somebody first needs it. Their order has no effect.
void ZenkaContext::mapModels() {
    map<EveryDayTaskServer>();
    map<UserModel>();
    map<BuildModel>();
    map<BackpackModel>();
    map<HeroModel>();
    map<PlantModel>();
    map<SoulModel>();
    map<HandBookModel>();
    map<HuntingGroundModel>();
    map<HuntingPointModel>();
    map<TaskModel>();
    map<TaskService>();
    map<EveryDayTaskModel>();
    map<GuiderModel>();
    map<OnlineBoxModel>();
    map<SevenGiftModel>();
    map<LostTreasureModel>();
    map<CheckModel>();
    map<BugBackModel>();
    map<BuildQueueModel>();
    map<TotemModel>();
    map<TopFightModel>();
    map<InfFightModel>();
    map<InfSoulModel>();
    map<HeroicDungeonsModel>();
    map<ActivityModel>();
    map<OpenServerModel>();
    map<GiftCenterModel>();
    map<BugabooModel>();
    map<FuzzletModel>();
    map<FishingModel>();
    map<MineModel>();
    map<KillMouseModel>();
    map<HappyBreakJarModel>();
    map<ArenaModel>();
    map<HeroPetModel>();
    map<FairyModel>();
    map<PubModel>();
    map<MedalModel>();
    map<StarlightModel>();
    map<StarModel>();
    map<BeastModel>();
    map<JsAndAs>();
    map<ImageGuiderModel>();
    map<WayFinger>();
    map<ItemConusmerModel>();
    map<MailModel>();
    map<FriendModel>();
    map<FriendhomeModel>();
    map<BankModel>();
    map<FriendBankModel>();
    map<MasterModel>();
    map<FactoryModel>();
    map<ChatModel>();
    map<IGuild, GuildModel>();
    map<SignModel>();
    map<VipModel>();
    map<RechargeModel>();
    map<MallModel>();
    map<SecretShopModel>();
    map<PerstigeMerchantModel>();
    map<GlintModel>();
    map<MonthCardModel>();
    map<ExchangeModel>();
    map<ActiveModel>();
    map<LotteryModel>();
    map<ActiveHallModel>();
    map<TakeBibleModel>();
    map<FameDuplicateModel>();
    map<PvpModel>();
    map<TargetBagModel>();
    map<SecrectModel>();
    map<WorldBossModel>();
}

// These run once, in this order, before the server has answered anything. What hears an event first is what was mapped
// first. A new feature goes to the end, unless it has to hear something before another one.
void MainMContext::mapStartCommands() {
    start<ChatStartCommand>();
    start<InitStartCommand>();
    start<SceneStartCommand>();
    start<RemoteServiceLoadStartCommand>();
    start<NewFormationStartCommand>();
    start<FubenStartCommand>();
    start<SystemConfigStartCommand>();
    start<BagStartCommand>();
    start<FriendStartCommand>();
    start<PubStartCommand>();
    start<NewStarAltarStartCommand>();
    start<NewHuntingGroundStartCommand>();
    start<NewPlantStartCommand>();
    start<ItemConsumeStartCommand>();
    start<EndlessFubenStartCommand>();
    start<TopFightStartCommand>();
    start<FishingStartCommand>();
    start<LostTreasureStartCommand>();
    start<ChooseRoleStartCommand>();
    start<VipStartCommand>();
    start<BreakJarStartCommand>();
    start<ArenaStartCommand>();
    start<NewFactoryStartCommand>();
    start<NewTaskStartCommand>();
    start<TaskStartCommand>();
    start<FirstGuideStartCommand>();
    start<GiftCenterStartCommand>();
    start<ActiveCenterStartCommand>();
    start<SkillStartCommand>();
    start<HeroUpdateStartCommand>();
    start<ImageGuiderInitCommand>();
    start<OpenServerStartCommand>();
    start<SignStartCommand>();
    start<PrestigeMerchantInitCommand>();
    start<MailStartCommand>();
    start<EscortStartCommand>();
    start<INeedPowerInitCommand>();
    start<ConferenceStartCommand>();
    start<HerofubenStartCommand>();
    start<RechargeStartCommand>();
}

}   // namespace zenka
