// Signs the player in to the game server. The reply is all that the server keeps of him; this hands each feature its part
// and then lets the town appear.
#pragma once

#include "game/common/iremote.h"
#include "runtime/module/module.h"

namespace zenka {

class ActivityModel;
class BackpackModel;
class BeastModel;
class BuildModel;
class BuildQueueModel;
class EveryDayTaskModel;
class GiftCenterModel;
class HandBookModel;
class HappyBreakJarModel;
class HeroModel;
class HeroPetModel;
class HuntingGroundModel;
class ImageGuiderModel;
class JsAndAs;
class LostTreasureModel;
class MedalModel;
class OpenServerModel;
class PlantModel;
class SevenGiftModel;
class TopFightModel;
class UserModel;

class UserLoginCommand : public Command {
public:
    void run();

private:
    Value params() const;
    void onReply(const Value& reply);

    // In this order: what comes later may need what came before.
    void fillPlayer(const Value& reply);
    void fillProgress(const Value& reply);
    void tellChannel() const;
    void fillDay(const Value& reply);
    void fillTown(const Value& reply);
    void addBuildings(const Value& list);
    void fillHeroesAndBag(const Value& reply);
    void startDay(const Value& reply);
    void tellAll();

    Inject<IRemote> remote;
    Inject<UserModel> userModel;
    Inject<HeroModel> heroModel;
    Inject<BackpackModel> backpackModel;
    Inject<BeastModel> beastModel;
    Inject<BuildModel> buildModel;
    Inject<BuildQueueModel> buildQueueModel;
    Inject<PlantModel> plantModel;
    Inject<HuntingGroundModel> huntingGroundModel;
    Inject<HandBookModel> handBookModel;
    Inject<TopFightModel> topFightModel;
    Inject<EveryDayTaskModel> everyDayTaskModel;
    Inject<ImageGuiderModel> imageGuiderModel;
    Inject<HeroPetModel> heroPetModel;
    Inject<MedalModel> medalModel;   // has to be there when heroes are first asked what they can do
    Inject<LostTreasureModel> lostTreasureModel;
    Inject<SevenGiftModel> sevenGiftModel;
    Inject<ActivityModel> activityModel;
    Inject<HappyBreakJarModel> breakJarModel;
    Inject<OpenServerModel> openServerModel;
    Inject<GiftCenterModel> giftCenterModel;
    Inject<JsAndAs> jsAndAs;   // hears that the player is in, and talks with a hosting page from then on
};

}   // namespace zenka
