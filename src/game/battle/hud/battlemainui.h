// The HUD's bars in their places. They have three states: between waves the hero bar may be open or closed, and while a
// wave runs both it and the button that opens it are gone.
#pragma once

#include "game/battle/hud/bars.h"
#include "game/battle/hud/endless.h"
#include "game/battle/hud/unitmsgbar.h"

namespace zenka::battle {

class ExitFunctionBar : public GpuZenkaReelButton {
public:
    ExitFunctionBar() : GpuZenkaReelButton("ui_fight_gpu", "btn_exitFight") {}
};

class BattleMainUI : public Display {
public:
    BattleMainUI();

    void showBuildBar();   // the hero bar
    void hideBuildBar();
    void showBeginFunctionBar();
    void hideBeginFunctionBar();
    void setStartTipShow(bool shown);   // points at the start button
    void beginWaveBattle();
    void endWaveBattle();
    void showEndlessUI();
    void resize(float width, float height);

    bool isTopFight = false;            // an elite stage burns at its lower edge while a wave runs
    bool beginFunctionBarNeed = true;   // false: there is nothing to start here

    SelectTowerBar* selectTowerBar = nullptr;
    PlayerMsgBar* playerMsgBar = nullptr;
    BeginFunctionBar* beginFunctionBar = nullptr;
    ExitFunctionBar* exitFunctionBar = nullptr;
    Display* layer_drag = nullptr;
    FightValueBar* fightValueLayer = nullptr;
    NineSlice* kuangMC = nullptr;
    UnitMsgBar* unitMsgBar = nullptr;
    WaveLayerBar* waveLayer = nullptr;

    // On the screen in an endless battle only
    const Ref<EndLessJinduBar> jinduBar = make<EndLessJinduBar>();
    const Ref<EndLessGuWu> endLessGuWu = make<EndLessGuWu>();
    const Ref<EndLessAwardBar> endLessAwardBar = make<EndLessAwardBar>();

private:
    static const Layout LAYOUT;

    void showFire();
    void hideFire();
    void placeStartTip();

    FrameClip* startTip_ = nullptr;   // none in an endless battle
    Ref<FrameClip> fire_;             // made when it first burns
};

}   // namespace zenka::battle
