// The dragon god: its level, what it adds to all escorts, and three offerings that make it grow and the player known.
// Opened from the escort's road.
#pragma once

#include "game/escort/takebiblemodel.h"
#include "game/ui/mywindoweffect.h"
#include "runtime/module/module.h"

#include <array>

namespace zenka {

class ZenkaProcessBarComponent;

class WorshipItem : public Display {
public:
    static constexpr std::array EXPS{10, 50, 500};   // for the dragon god

    explicit WorshipItem(int index);   // from 1
    GpuReelButton* btnWorship = nullptr;

private:
    static const Layout LAYOUT;
    FrameClip* mcBall = nullptr;
    Label *txtName = nullptr, *txtAddition = nullptr, *txtAddExp = nullptr, *txtCost = nullptr;
};

class WorshipView : public MyWindowEffect {
public:
    WorshipView();
    void updateExpBar(int current, int maximum);

    Label *txtLevel = nullptr, *txtExp = nullptr, *txtAddition = nullptr, *txtExpBar = nullptr, *txtTimes = nullptr;
    WorshipItem *ball1 = nullptr, *ball2 = nullptr, *ball3 = nullptr;

private:
    static const Layout LAYOUT;
    ZenkaProcessBarComponent* expBar = nullptr;
};

class WorshipMediator : public Mediator<WorshipView> {
public:
    WorshipMediator();

private:
    void render();
    void onWorship(const Event& event);
    void onWorshipped(int fame);

    int type_ = TakeBibleModel::WORSHIP_TYPE_LONGZHU;
    Inject<TakeBibleModel> model;
};

}   // namespace zenka
