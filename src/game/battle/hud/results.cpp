// The HUD, second part: how a wave ends, and how the player leaves.
#include "game/battle/hud/battlemainuimediator.h"
#include "game/battle/hud/crosswave.h"
#include "game/battle/hud/endlessexit.h"
#include "game/battle/hud/failurewave.h"
#include "game/common/battletomoduleevent.h"
#include "game/common/zenkastage.h"
#include "game/resources/languagemanager.h"
#include "game/resources/soundmanager.h"
#include "runtime/device/program.h"

namespace zenka::battle {

void BattleMainUIMediator::onCrossWave(const Value& reply) {
    if (isCommon()) showWon(make<CrossWaveUIView>(reply));   // also when an endless battle has been paid out
    SoundManager::getInstance()->playSound("fight_win");
    clearWave();
}

void BattleMainUIMediator::onHeroCrossWave(const Value& reply) {
    showWon(make<HeroCrossWaveUIView>(reply));
    SoundManager::getInstance()->playSound("fight_win");
    clearWave();
}

// After a moment, when the field has come to rest.
void BattleMainUIMediator::showWon(const Ref<WaveWonView>& panel) {
    constexpr double REST = 0.1;   // seconds, whether or not the game stands still
    panel->setVisible(false);
    view->layer_popUp->addChild(panel);
    endWaveBattle();
    program()->loop->timers->after(REST, bind(&BattleMainUIMediator::revealWon, panel.get()));
}

void BattleMainUIMediator::revealWon(WaveWonView* panel) {
    panel->arrive();
    view->reSize();
}

void BattleMainUIMediator::onEndlessCrossWave() {
    endWaveBattle();
    clearWave();
    showEndlessRewards();
}

void BattleMainUIMediator::onFailInWave() {
    SoundManager::getInstance()->playSound("fight_lose");
    if (isCommon()) {
        if (session().isEndless) {
            session().setHp(session().hpMax);
            askEndlessExit();
        } else {
            view->layer_popUp->addChild(make<FailureWaveUIView>());
            ui().exitFunctionBar->setVisible(true);   // on any stage: who left his heroes at home has to fetch them
        }
        endWaveBattle();
    }
    clearWave();
}

void BattleMainUIMediator::clearWave() {
    closeLeaveQuestion();   // it speaks of a wave that is over
    endSelection();
    view->bigEffectButtonList->hideAll();
    view->bossBloodListComponent->removeAll();
}

// The state between two waves
void BattleMainUIMediator::endWaveBattle() {
    ui().endWaveBattle();
    userDataModel->setEndlessGuWuShowStatus(0);
    if (!userDataModel->ifAutoStart() && !userDataModel->outSign()) setStart(true);
}

void BattleMainUIMediator::showEndlessRewards() {
    view->setEndlessMoneyItem(session().rewardMoney);
    view->setEndlessRewardItem(session().iron);
}

// Others have a panel that leads out.
void BattleMainUIMediator::onLastWave() {
    if (session().isEndless) askEndlessExit();
}

void BattleMainUIMediator::onExit() {
    if (session().isEndless) return askEndlessExit();
    closeLeaveQuestion();
    leaveQuestion_ = AlertModule::getInstance()->showAlert(
        _lang("fight_exit_content"), {.labels = {"确定", "取消"}, .onOk = bind(&BattleMainUIMediator::endBattleFunc)});
}

void BattleMainUIMediator::closeLeaveQuestion() {
    const Ref<AlertPanel> question = std::exchange(leaveQuestion_, {});
    if (question && question->parent()) question->hideView1();
}

// A question that is open already gives way to the new one.
void BattleMainUIMediator::askEndlessExit() {
    if (exitQuestion_) exitQuestion_->dispose();
    const int killed = session().zongJiSha() + session().dangqianJiSha();
    exitQuestion_ = make<EndlessExitUIPanel>("是否退出晨曦跃并领取当前累积奖励\n当前共击杀：" + std::to_string(killed),
                                             bind(&BattleMainUIMediator::onEndlessExit));
    view->layer_popUp->addChild(exitQuestion_)->showFromRight();
}

// Once the rewards are paid out, they come as a won wave, whose panel leaves.
void BattleMainUIMediator::onEndlessExit(int choice) {
    exitQuestion_ = nullptr;
    switch (choice) {
    case EndlessExitUIPanel::LEAVE: return endBattleFunc();
    case EndlessExitUIPanel::POST_AND_LEAVE: return userDataModel->endLessExit();
    default: return;
    }
}

void BattleMainUIMediator::exitFirstBattle() {
    view->bigEffectButtonList->clearAllCD();
    endBattleFunc();
}

void BattleMainUIMediator::endBattleFunc() {
    view->bossBloodListComponent->removeAll();
    here->raise(BattleToModuleEvent::OUTFROMBATTLEFIELD);
}

}   // namespace zenka::battle
