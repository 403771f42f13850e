// The two small windows of the arena: how a fight has ended, and who leads the ladder.
#pragma once

#include "game/ui/mywindoweffect.h"
#include "runtime/module/module.h"

namespace zenka {

class ArenaModel;
class HeroQualityIcon;

class FightOverView : public MyWindowEffect {
public:
    FightOverView(const char* heading, const std::string& result, const Value& won);

    GpuReelButton* btnRec = nullptr;

private:
    static const Layout LAYOUT;
    void onLeave() { hideView(); }

    Display* heading_ = nullptr;
    Label* txtRest = nullptr;
};

class FightOverMediator : public Mediator<FightOverView> {
public:
    FightOverMediator() { listen(view->btnRec, GpuReelButton::MOUSE_CLICK, &FightOverMediator::onWatchAgain); }

private:
    void onWatchAgain();

    Inject<ArenaModel> arenaModel;
};

class RankItem : public Display {
public:
    explicit RankItem(const Value& row);

private:
    static const Layout LAYOUT;
    Label *txtRank = nullptr, *txtName = nullptr, *txtLevel = nullptr;
    Label *txtRewardMoney = nullptr, *txtRewardShengwang = nullptr;
    FrameClip* mcRank = nullptr;
    HeroQualityIcon* ico = nullptr;
};

class RankView : public MyWindowEffect {
public:
    explicit RankView(const Value::List& rows);

private:
    static const Layout LAYOUT;
    Display* list_ = nullptr;
};

}   // namespace zenka
