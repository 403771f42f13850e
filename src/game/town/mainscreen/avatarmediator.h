// Keeps the player panel up to date. As long as the main screen exists it also refills the player's stamina, counts down
// to the online box, and celebrates each new level.
#pragma once

#include "game/common/usermevent.h"
#include "game/town/mainscreen/avatarview.h"
#include "runtime/module/module.h"

namespace zenka {

class CheckModel;
class GiftCenterModel;
class GuiderModel;
class HeroModel;
class IRemote;
class OnlineBoxModel;
class SevenGiftModel;
class TimeManager;
class UserModel;

class AvatarMediator : public Mediator<AvatarView> {
public:
    AvatarMediator();

private:
    void updateName();
    void updateLv();
    void checkGuider();
    void updateVip();
    void updateFightValue();
    void onGold();
    void onLevelUp();
    void onIngotsBought(int amount);

    void timerHandler();
    void checkOnlineBoxStatus();
    void showOnlineBox(bool shown);
    void getOnlineGiftBack(const Value& reply);
    void onNewDay();

    void onGiftWaits();
    void onNoGift();
    void onSevenGiftWaits();
    void onNoSevenGift();

    void onVip();
    void onGift();
    void onOnlineBox();
    void onSevenGift();
    void onOpenServer();
    void onChat();

    AvatarUI* const ui = view->ui;
    Inject<UserModel> userModel;
    Inject<HeroModel> heroModel;
    Inject<CheckModel> checkModel;
    Inject<GuiderModel> guiderModel;
    Inject<OnlineBoxModel> onlineBoxModel;
    Inject<SevenGiftModel> sevenGiftModel;
    Inject<GiftCenterModel> giftCenterModel;
    Inject<TimeManager> timeManager;
};

// Buys stamina. Nobody asks for it so: the purse beside the panel has a plus button.
class AvatarCommand : public Command {
public:
    void run();

private:
    void onReply(const Value& reply);

    Inject<UserModel> userModel;
    Inject<IRemote> remote;
};

}   // namespace zenka
