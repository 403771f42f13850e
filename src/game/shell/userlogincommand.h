// Signs the player in to the game server. The reply is all that the server keeps of him; this hands each feature its part
// and then lets the town appear.
#pragma once

#include "game/common/iremote.h"
#include "runtime/module/module.h"

namespace zenka {

class ActivityModel;
class BackpackModel;
class GiftCenterModel;
class HappyBreakJarModel;
class HeroModel;
class HeroPetModel;
class LostTreasureModel;
class OpenServerModel;
class SevenGiftModel;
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
    void tellChannel();
    void fillDay(const Value& reply);
    void fillTown(const Value& reply);
    void fillHeroesAndBag(const Value& reply);
    void startDay(const Value& reply);
    void tellAll();

    Inject<IRemote> remote;
    Inject<UserModel> userModel;
    Inject<HeroModel> heroModel;
    Inject<BackpackModel> backpackModel;
    Inject<HeroPetModel> heroPetModel;
    Inject<LostTreasureModel> lostTreasureModel;
    Inject<SevenGiftModel> sevenGiftModel;
    Inject<ActivityModel> activityModel;
    Inject<HappyBreakJarModel> breakJarModel;
    Inject<OpenServerModel> openServerModel;
    Inject<GiftCenterModel> giftCenterModel;
};

} // namespace zenka
