// The VIP window: the grades with their rewards on the left, the player's own grade and what the chosen one brings on the
// right. Opened by the badge beside the player's head.
#pragma once

#include "game/player/guidermodel.h"
#include "game/ui/modulemediator.h"
#include "game/vip/vipmodel.h"
#include "runtime/display/touch.h"

namespace zenka {

class GiftIcons;
class UserVo;
class VipVo;
class ZenkaProcessBarComponent;
class ZenkaScroller;

class VipItem : public Display {
public:
    static constexpr float PITCH = 109.6f;

    explicit VipItem(const VipVo* grade);
    void checkGet(const UserVo& user);
    void select(bool selected) { mcBg->setFrame(selected ? 1 : 0); }

    const Ref<const VipVo> vo;
    GpuReelButton* btnGet = nullptr;

private:
    static const Layout LAYOUT;
    FrameClip *mcBg = nullptr, *mcVipLv = nullptr;
    GiftIcons* list = nullptr;
    Display* tagGot = nullptr;
};

class VipUI : public Display {
public:
    VipUI();
    void createList();
    void showDetail(int level);
    void showMyInfo(const UserVo& user);

    GpuReelButton* btnBeVip = nullptr;

private:
    static const Layout LAYOUT;
    FrameClip* mcVipLv = nullptr;
    ZenkaProcessBarComponent* expBar = nullptr;
    ZenkaScroller *grades_ = nullptr, *privileges_ = nullptr;
    Label *txtExp = nullptr, *txtChargeNext = nullptr, *txtCurVip = nullptr, *txtChargeTs = nullptr,
          *txtRewardLv = nullptr;
    GiftIcons* listReward = nullptr;
};

class VipView : public UltimateEditionBaseView {
public:
    VipUI* ui = nullptr;

private:
    void $createChildren() override;
};

class VipItemMediator : public Mediator<VipItem> {
public:
    VipItemMediator();

private:
    void onTouch(const Touch& touch);
    void onSelected(int level);
    void onGet();
    void show();

    Tap tap_{view, taps::AXIS_15};
    Inject<VipModel> model;
    Inject<UserModel> userModel;
};

class VipMediator : public UltimateEditionBaseMediator<VipView> {
public:
    VipMediator() { load({.group = "newvip", .name = "VIP特权", .atlas = "new_vip_gpu"}); }

private:
    void onResourceLoaded() override;
    void onSelected(int level) { view->ui->showDetail(level); }
    void onBeVip();
    void onReward();
    void showMyInfo();
    void onClosed() { guiderModel->checkGuiderPoint(); }

    Inject<VipModel> model;
    Inject<GuiderModel> guiderModel;
};

// Runs once when the main module starts.
class VipStartCommand : public Command {
public:
    void run();
};

}   // namespace zenka
