// The endless battle's own screen: how far the player has run, his places in the rankings, and the ways to go on. Opened
// from the dungeon hub and by jump links; it stays open under the battle.
#pragma once

#include "game/campaign/inffightmodel.h"
#include "game/ui/modulemediator.h"
#include "game/ui/mywindoweffect.h"
#include "game/ui/zenkascroller.h"

namespace zenka {

class HuntingPointModel;
class JsAndAs;

struct EndlessRankListCellVo {
    int rank = 0;
    std::string userName;
    int killNum = 0;
    double jinbi = 0, zhanhun = 0;   // the reward: gold and war souls
};

class EndlessRanklistCell : public Display {
public:
    static constexpr float PITCH = 40;
    explicit EndlessRanklistCell(const EndlessRankListCellVo& place);
};

class EndlessRanklistView : public MyWindowEffect {
public:
    EndlessRanklistView();

    using Places = std::vector<EndlessRankListCellVo>;
    void show(const Places& day, const Places& week);
    void selectDay() { select(true); }
    void selectWeek() { select(false); }

private:
    static const Layout LAYOUT;
    void select(bool day);

    GpuReelButton *btnDay = nullptr, *btnWeek = nullptr;
    ZenkaScroller *listDay = nullptr, *listWeek = nullptr;
};

class EndlessRanklistMediator : public Mediator<EndlessRanklistView> {
public:
    EndlessRanklistMediator();

private:
    Inject<InfFightModel> model;
};

class EndlessHelpPanel : public MyWindowEffect {
public:
    EndlessHelpPanel();

private:
    static const Layout LAYOUT;
    void onOk() { dispose(); }
};

class EndlessMainView : public UltimateEditionBaseView {
public:
    void setMyData(const InfFightMyData& data);

    GpuReelButton *btnStart = nullptr, *btnReStart = nullptr, *btnClearOut = nullptr, *btnAddCount = nullptr,
                  *btnRanklist = nullptr, *btnHelp = nullptr;
    Image *spProgressMc = nullptr, *spProgressBg = nullptr;

private:
    static const Layout LAYOUT;
    void $createChildren() override { build(LAYOUT); }

    Label *txtMyRankDay = nullptr, *txtMyRewardDay = nullptr, *txtMyRankWeek = nullptr, *txtMyRewardWeek = nullptr,
          *txtLeftCount = nullptr, *txtKillNum = nullptr;
};

class EndlessMainMediator : public UltimateEditionBaseMediator<EndlessMainView> {
public:
    EndlessMainMediator() { load({.group = "up", .name = "晨曦跃(无尽副本)", .atlas = "ui_up_new_gpu"}); }

private:
    void onResourceLoaded() override;
    void ask() { model->initData(); }
    void show();
    bool mayRun();
    void onStart();
    void onClearOut();
    void onClearedOut();
    void onBuy();
    int price() const;
    void buy();
    void onRanklist();
    void onHelp();
    void onMarker(const Touch& touch);

    int firstBlock_ = 0;   // where the last clear-out began
    std::optional<Tap> markerTap_;

    Inject<InfFightModel> model;
    Inject<HuntingPointModel> huntingPointModel;
    Inject<JsAndAs> page;
};

// Runs once when the main module starts.
class EndlessFubenStartCommand : public Command {
public:
    void run();
};

}   // namespace zenka
