// Gifts for levels, from the events of the server's first days. Opened by the jump link to them.
#pragma once

#include "game/events/giftlistwindow.h"
#include "game/events/openservermodel.h"
#include "runtime/module/module.h"

namespace zenka {

class UserModel;

class LvGiftItem : public GiftRow {
public:
    LvGiftItem(OpenServerRewardInfo* reward, int level);
    void setGot();
    const Ref<OpenServerRewardInfo> vo;

private:
    static const Layout LAYOUT;
    Label* txtDay = nullptr;
};

class LvGiftView : public GiftListWindow {
public:
    LvGiftView() : GiftListWindow("等级礼包") {}
    void createList(const OpenServerRewards& rewards, int level);
};

class LvGiftMediator : public Mediator<LvGiftView> {
public:
    LvGiftMediator();

private:
    void show();

    Inject<OpenServerModel> openServerModel;
    Inject<UserModel> userModel;
};

class LvGiftItemMediator : public Mediator<LvGiftItem> {
public:
    LvGiftItemMediator();

private:
    void onGet() { openServerModel->getLevelGrowReward(view->vo->reward_id); }
    void onGot(int rewardId);

    Inject<OpenServerModel> openServerModel;
};

}   // namespace zenka
