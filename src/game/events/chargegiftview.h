// Two tabs of the launch weeks' window: gifts for what was recharged in all, and the one for the first recharge.
#pragma once

#include "game/events/giftlistwindow.h"
#include "game/events/openservermodel.h"
#include "runtime/module/module.h"

namespace zenka {

class ZenkaProcessBarComponent;

class ChargeGiftItem : public GiftRow {   // a step
public:
    ChargeGiftItem(OpenServerRewardInfo* reward, int charged);
    void setGot();

    const Ref<OpenServerRewardInfo> vo;

private:
    static const Layout LAYOUT;
    FrameClip* mcStep = nullptr;
    Label* txtNeed = nullptr;
};

class ChargeGiftView : public Display {
public:
    ChargeGiftView();
    void createList(const OpenServerRewards& rewards, int charged);

    GpuReelButton* btnCharge = nullptr;

private:
    static const Layout LAYOUT;
    Label *txtCharge = nullptr, *txtProgress = nullptr;
    ZenkaProcessBarComponent* barProgress = nullptr;
    ZenkaScroller* scroller_ = nullptr;
};

class ChargeGiftMediator : public Mediator<ChargeGiftView> {
public:
    ChargeGiftMediator();

private:
    void show();
    void onCharge();

    Inject<OpenServerModel> model;
};

class ChargeGiftItemMediator : public Mediator<ChargeGiftItem> {
public:
    ChargeGiftItemMediator();

private:
    void claim() { model->getTotalChargeReward(view->vo->reward_id); }
    void onClaimed(int rewardId);

    Inject<OpenServerModel> model;
};

class ChargeFirstView : public Display {
public:
    ChargeFirstView() { LAYOUT.build(this); }
    void setData(const OpenServerRewardInfo& reward);

    GpuReelButton* btnGetNow = nullptr;

private:
    static const Layout LAYOUT;
    GiftIcons* rewardList = nullptr;
};

class ChargeFirstMediator : public Mediator<ChargeFirstView> {
public:
    ChargeFirstMediator();

private:
    void claim() { model->getFirstChargeReward(); }
    void onClaimed() { view->btnGetNow->setVisible(false); }

    Inject<OpenServerModel> model;
};

}   // namespace zenka
