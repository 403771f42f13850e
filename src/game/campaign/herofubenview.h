// The hero dungeons as a row of cards. Opened from the dungeon hub and by jump links; it stays open under the battles that
// start here, and shows what they have changed when the player comes back.
#pragma once

#include "game/campaign/heroicdungeonsmodel.h"
#include "game/ui/modulemediator.h"
#include "game/ui/mywindoweffect.h"
#include "game/ui/zenkascroller.h"

namespace zenka {

class HuntingPointModel;
class MiniLoader;

struct HerofubenEvent {   // go up to the view, with the dungeon
    static constexpr EventName<HeroicDungeonsVO> FIGHT{"herofuben_fight"};
    static constexpr EventName<HeroicDungeonsVO> SWEEP{"herofuben_sweep"};
};

class HerofubenItem : public Display {   // a card
public:
    static constexpr float PITCH = 280;

    HerofubenItem();
    void setData(HeroicDungeonsVO* dungeon);
    void headIconLoad();   // once; pictures out of sight can wait
    void showArrow(bool shown) { arrow_->setVisible(shown); }

private:
    static const Layout LAYOUT;
    void refresh();
    void onFight();
    void onSweep() { raiseUp(HerofubenEvent::SWEEP, *data_); }

    Ref<HeroicDungeonsVO> data_;
    Image *open_ = nullptr, *shut_ = nullptr;
    MiniLoader* head_ = nullptr;
    Label* title_ = nullptr;
    Display *cost_ = nullptr, *stars_ = nullptr;   // cost_: of a battle, in stamina
    GpuReelButton *fight_ = nullptr, *sweep_ = nullptr;
    FrameClip* arrow_ = nullptr;
};

class HerofubenView : public UltimateEditionBaseView {
public:
    void showList(const std::vector<Ref<HeroicDungeonsVO>>& dungeons);
    void goToVPage(int pointId = 0);   // marks a card and scrolls to it; 0: marks none

private:
    void $createChildren() override;
    void loadPictures();

    ZenkaScroller* scroller_ = nullptr;
    Ref<BaseScrollPanel> cards_ = make<BaseScrollPanel>();
    std::map<int, HerofubenItem*> byPoint_;
    bool sought_ = false;   // the card that the caller asked for has been shown
};

class HerofubenMediator : public UltimateEditionBaseMediator<HerofubenView> {
public:
    HerofubenMediator() { load({.group = "new_herofuben_gpu", .name = "英雄副本", .atlas = "new_herofuben_gpu"}); }

private:
    void onResourceLoaded() override;
    void ask() { model->init(); }
    void show();
    void showReward();
    void onFight(const HeroicDungeonsVO& dungeon);
    void onSweep(const HeroicDungeonsVO& dungeon);
    void onSwept();
    void onSweepSeen() { model->eItemListFull(); }
    void onWave(const Value& reply);
    void onBack();
    void goTo(int pointId) { view->goToVPage(pointId); }

    Value lastWave_;   // how the stages stand after the battle that runs

    Inject<HeroicDungeonsModel> model;
    Inject<HuntingPointModel> huntingPointModel;
};

// What the third star has brought.
class HeroRewardPanel : public BaseSmallPopupPanel {
public:
    explicit HeroRewardPanel(const Value& rewards);
    void addAward(const Value& rewards);

private:
    static const Layout LAYOUT;
    void onOk() { hideView(); }

    Display* cells_ = nullptr;
};

// Runs once when the main module starts.
class HerofubenStartCommand : public Command {
public:
    void run();
};

}   // namespace zenka
