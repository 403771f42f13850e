// The dragon escort's road: every dragon that is on its way, whose and how far. From here the player sends his own, stops
// others, and worships or calls the dragon god. Opened from the activity hub and by links.
#pragma once

#include "game/escort/bigmove.h"
#include "game/ui/modulemediator.h"

#include <random>

namespace zenka {

class EscortUI : public Display {
public:
    EscortUI();

    GpuReelButton *btnStart = nullptr, *btnRefresh = nullptr, *btnSpeedUp = nullptr, *btnCallDragon = nullptr,
                  *btnWorship = nullptr;
    Label *txtLeftRobCounts = nullptr, *txtLeftProtectCounts = nullptr, *txtCountDown = nullptr,
          *txtCallDragonCountDown = nullptr;
    Display* moveBox = nullptr;   // the road

private:
    static const Layout LAYOUT;
};

class EscortView : public UltimateEditionBaseView {
public:
    static constexpr EventName<> OWN_ARRIVED{"ownArrived"};
    static constexpr EventName<EscortTeam> ROB{"robTeam"};

    EscortUI* ui = nullptr;

    void moveBoxReset() { ui->moveBox->removeChildren(); }
    void addTakeBibleTeam(const EscortTeam& team);
    void changeLayel();                 // lower ones fly in front
    void changeLastTime(int seconds);   // of the own one; 0: there is none

private:
    void $createChildren() override;
    void onArrived(const Event& event);
    void onDownTime(int seconds, const Event& event);
    void onRob(const Event& event);

    int lane_ = 0;
    std::minstd_rand chance_{std::random_device{}()};
};

class EscortMediator : public UltimateEditionBaseMediator<EscortView> {
public:
    EscortMediator() { load({.group = "newEscort", .name = "争龙夺宝", .atlas = "new_escort_gpu"}); }

private:
    void onResourceLoaded() override;
    void onDispose() override;
    void ask();
    void onOpened();
    void render();
    void showCounts();
    void showCall();
    void onSecond();

    void onStart();
    void onRefresh();
    void onSpeedUp();
    void onCall();
    void onCallAgreed();
    void onWorship();
    void onOwnArrived();
    void onAward();
    void onRob(const EscortTeam& team);
    void onRobAgreed();
    void onRobbed(const Value& fight);
    void onFightOver();
    void onCalled(int gold, int fame);

    EscortTeam victim_;   // of the question that is open
    bool isFighting_ = false;

    Inject<TakeBibleModel> model;
    Inject<TimeManager> timeManager;
};

// Runs once when the main module starts.
class EscortStartCommand : public Command {
public:
    void run();
};

}   // namespace zenka
