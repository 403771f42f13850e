// Before an escort: the five dragons, the one that the player has now, and what each brings. He may ask for another one or
// call the best at once. Opened from the escort's road. Beside it, the friends who could guard the dragon.
#pragma once

#include "game/escort/takebiblemodel.h"
#include "game/ui/modulemediator.h"
#include "game/ui/mywindoweffect.h"
#include "game/ui/quicktap.h"
#include "game/ui/zenkascroller.h"

#include <array>

namespace zenka {

class ChooseTeamUI : public Display {
public:
    ChooseTeamUI();

    static constexpr std::size_t DRAGONS = 5;
    std::array<FrameClip*, DRAGONS> dragons{};
    GpuReelButton *btnCall = nullptr, *btnRefresh = nullptr, *btnStart = nullptr;
    Label *txtEscortName = nullptr, *txtEscortTime = nullptr, *txtEscortReward = nullptr;

private:
    static const Layout LAYOUT;
    enum Picture { BRIGHT, DIM };
};

class ChooseTeamView : public UltimateEditionBaseView {
public:
    enum State { READY = 0, UNDER_WAY = 1 };

    ChooseTeamUI* ui = nullptr;
    void renderEscortState(int status, int grade);

private:
    void $createChildren() override { ui = containerSprite->addChild(make<ChooseTeamUI>()); }
};

class ChooseTeamMediator : public UltimateEditionBaseMediator<ChooseTeamView> {
public:
    ChooseTeamMediator() { load({.group = "newEscort", .name = "争龙夺宝"}); }   // the road has the pictures

private:
    void onResourceLoaded() override;
    void render();
    void onCall() { model->refresh_angel(true); }
    void onRefresh();
    void onRefreshed();
    void onStart() { model->start_take_bible(); }
    void onLeave() { view->showOut(); }

    int had_ = 0;   // before he asked for another dragon
    QuickTap refresh_;
    Inject<TakeBibleModel> model;
};

// One friend in the list
class GuardRow : public Display {
public:
    explicit GuardRow(BibleFriendVO* guard);
    void setChosen(bool chosen) { ground_->setAlpha(chosen ? 0.7f : 0.3f); }

    const Ref<BibleFriendVO> guard;
    Tap tap{this, taps::AXIS_15};

private:
    static const Layout LAYOUT;
    Quad* ground_ = nullptr;
    Label *name_ = nullptr, *times_ = nullptr;
};

class SelectFriendView : public MyWindowEffect {
public:
    SelectFriendView();
    void setFriendsData(const std::vector<Ref<BibleFriendVO>>& friends);

    Ref<BibleFriendVO> selectedFriendData;   // none as long as none is chosen
    GpuReelButton* _SubmitBtn = nullptr;

private:
    static const Layout LAYOUT;
    void onRow(const Touch& touch, const Event& event);

    ZenkaScroller* _Container = nullptr;
    std::vector<GuardRow*> rows_;
};

class SelectFriendViewMediator : public Mediator<SelectFriendView> {
public:
    SelectFriendViewMediator();

private:
    void onFriends() { view->setFriendsData(model->allFriends()); }
    void onSubmit();
    void onAnswer(const Value& reply);

    Inject<TakeBibleModel> model;
};

}   // namespace zenka
