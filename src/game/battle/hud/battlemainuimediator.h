// Runs the HUD: sets it up for the kind of battle, starts waves, and passes on what the player and the session say
// (battlemainuimediator.cpp); shows how waves end and leads out of the battle (results.cpp); decides what a tap on a big
// skill means (skillselection.cpp); and plays the first battle and the skill lessons (lessons.cpp).
#pragma once

#include "game/battle/core/battlemainuievent.h"
#include "game/battle/core/userdatamodel.h"
#include "game/battle/hud/battleguilderview.h"
#include "game/battle/hud/battlemainuiview.h"
#include "game/battle/hud/endlessexit.h"
#include "game/battle/map/effects.h"
#include "game/ui/alertmodule.h"
#include "game/ui/guirdstarbutton.h"

namespace zenka {
class GuiderModel;
}

namespace zenka::battle {

class GameMapModel;
class MapBuildPointModel;
class MapMonsterModel;
class IWaves;
class ITowers;
class WaveWonView;
class TowerVo;

struct BattleUIEvent : MyEvent {
    static constexpr EventName<> PRESS_START{"pressStart"};   // everywhere: as if the start button were tapped
};

// Tells how long it is until the next wave starts by itself.
class BattleStartCountDown : public Display {
public:
    BattleStartCountDown();
    Label* txt = nullptr;
    Label* leftTimeLabel = nullptr;
};

class BattleMainUIMediator : public BaseStalingMediator<BattleMainUIView> {
public:
    BattleMainUIMediator();

private:
    void onVoImport() override;
    void mapVoListener() override;
    void listenToButtons();
    UserDataVo& session() const { return *userDataModel->userDataVo(); }
    BattleMainUI& ui() const { return *view->ui; }
    bool isCommon() const { return session().battleType == BattleDataVo::BATTLETYPE_COMMON; }
    void after(double seconds, const Callback<>& call) { view->stage()->clock->after(seconds, call); }
    void say(const std::string& text);

    // Set-up
    void startBattle();
    void createWaveMonsterCopy();
    void onScreenResizeHandler();

    // Waves
    void pressStart();
    void innerStartBattle();
    int neededTowers() const;
    int towersOnMap() const;
    void playMotionComplete();
    void refuseStart(const char* reason);
    void beginBattleFunc();
    void setStart(bool enabled);
    void waitOK();
    void showBigEffects() { view->bigEffectButtonList->showAll(); }
    void initBigEffect();
    void onAuto();
    void closeAuto() { userDataModel->closeAutoStart(); }
    void onAutoTime(int seconds);
    void removeCountDown();
    void onAutoState(bool on);

    // The hero bar
    void toggleSelectTowerBar();
    void showSelectTowerBarHandler();
    void hideSelectTowerBarHandler();
    void onDragBegins();
    void onDragEnds();
    void onHeroUsed() { view->resetSelectTowerBar(true); }
    bool mayPlaceAll() const;   // with one tap
    void oneKeyBuild();
    void onSell(TowerVo& tower);

    // What the bars show
    void onHp() { ui().playerMsgBar->setHp(session().hp()); }
    void onWave() { ui().playerMsgBar->setOwnWave(session().waveId(), session().lastWaveId); }
    void onKilled();
    void onStamina();
    void onMoney();
    void onMonster(MapMonsterVo& monster);
    void onNewMonster(const HandBookMonsterVO& entry) { view->handBookListComponent->addHandBook(entry); }
    void openHandBook();
    void closeHandBook();

    // Results
    void onCrossWave(const Value& reply);
    void onHeroCrossWave(const Value& reply);
    void onEndlessCrossWave();
    void onFailInWave();
    void onWaveAgain() { endWaveBattle(); }
    void onLastWave();
    void showWon(const Ref<WaveWonView>& panel);
    void revealWon(WaveWonView* panel);
    void clearWave();
    void endWaveBattle();
    void showEndlessRewards();
    void onExit();
    void closeLeaveQuestion();
    void askEndlessExit();
    void onEndlessExit(int choice);
    void exitFirstBattle();
    void endBattleFunc();

    // Big skills
    void onBigEffect(UserSkillVO& skill);
    void onPaintBegins();
    void onTarget(BigEffectTargetVO& target);
    void onTargetHide(BigEffectTargetVO& target);
    void deselect(UserSkillVO& skill);
    void endSelection();
    void showSkillTip(const UserSkillVO& skill);
    void hideSkillTip();

    // The first battle, the lessons on big skills, and the guide
    void hideForFirstBattle();
    void startFirstBattle();
    void showDialog1();
    void onDialog1Over();
    void showDialog2();
    void onDialog2Over();
    void showDialog3();
    void onDialog3Over();
    void onFirstBattleOver();
    void leaveFirstBattle() { userDataModel->onFistOk(); }
    double giveSkillLesson();   // the seconds until the buttons come
    void showSkillLesson();
    void onSkillLessonOver();
    UserSkillVO* skillToTeach(int wanted) const;   // none if the player has none that can be cast
    BattleLesson lessonOn(UserSkillVO* skill);
    void castTaught();
    void pointAtStart();
    void pointAtSkill();
    void onDispose() override;

    Ref<UserSkillVO> selected_;       // the big skill that the player aims with
    Ref<BigEffectTargetVO> taught_;   // it strikes when the lesson is over
    Ref<FrameClip> skillTip_;         // made when it is first shown
    Ref<BattleStartCountDown> countDown_;
    Ref<EndlessExitUIPanel> exitQuestion_;
    Ref<AlertPanel> leaveQuestion_;       // in all other battles
    Ref<HandBookWindow> handBook_;        // the battle stands still behind it
    GuideHost startGuide_, skillGuide_;   // the guide's finger on the start button, and on the first skill

    Inject<UserDataModel> userDataModel;
    Inject<HudParts> parts;
    Inject<GameMapModel> gameMapModel;
    Inject<MapBuildPointModel> mapBuildPointModel;
    Inject<MapMonsterModel> mapMonsterModel;
    Inject<IWaves> waves;
    Inject<ITowers> towers;
    Inject<UserModel> userModel;
    Inject<HeroModel> heroModel;
    Inject<GuiderModel> guiderModel;
};

}   // namespace zenka::battle
