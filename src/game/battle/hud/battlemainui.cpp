#include "game/battle/hud/battlemainui.h"

#include "game/common/gameclock.h"
#include "game/common/zenkastage.h"
#include "game/resources/zenkatexturemanager.h"
#include "game/ui/stretched.h"

namespace zenka::battle {

using namespace layout;

// clang-format off
const Layout BattleMainUI::LAYOUT{"ui_fight_gpu", {
    control<SelectTowerBar>({}).as(&BattleMainUI::selectTowerBar),
    control<PlayerMsgBar>({0, 6}).as(&BattleMainUI::playerMsgBar),
    control<BeginFunctionBar>({}).as(&BattleMainUI::beginFunctionBar),
    clip("nextTipMovie", {}).hidden().untouchable().as(&BattleMainUI::startTip_),
    control<ExitFunctionBar>({10, 10}).named("btn_exitFight").as(&BattleMainUI::exitFunctionBar),
    group({}, {}).as(&BattleMainUI::layer_drag),
    control<FightValueBar>({}).as(&BattleMainUI::fightValueLayer),
    stretched("battleWaikuang", {50, 50, 150, 150}, {}).untouchable().as(&BattleMainUI::kuangMC),
    control<UnitMsgBar>({0, 5}).hidden().as(&BattleMainUI::unitMsgBar),
    control<WaveLayerBar>({}).as(&BattleMainUI::waveLayer),
}};
// clang-format on

namespace {
// From the top of the hero bar to that of the build buttons
constexpr float BUTTONS_OPEN = 30, BUTTONS_CLOSED = 60;
constexpr float FROM_EDGE = 26;
constexpr float BELOW_THE_BARS = 58, AWARD_SIZE = 0.7f;
}   // namespace

BattleMainUI::BattleMainUI() {
    LAYOUT.build(this);
    startTip_->setPivot(startTip_->width(), startTip_->height() / 2);
}

void BattleMainUI::showBuildBar() {
    selectTowerBar->setVisible(true);
    selectTowerBar->setTouchable(true);
    waveLayer->setY(selectTowerBar->y() + BUTTONS_OPEN);
    waveLayer->setOpen(true);
    endLessGuWu->setVisible(false);
}

void BattleMainUI::hideBuildBar() {
    selectTowerBar->setVisible(false);
    selectTowerBar->setTouchable(false);
    waveLayer->setY(selectTowerBar->y() + BUTTONS_CLOSED);
    waveLayer->setOpen(false);
    endLessGuWu->setVisible(endLessGuWu->vo());
}

void BattleMainUI::showBeginFunctionBar() {
    beginFunctionBar->setVisible(beginFunctionBarNeed);
    beginFunctionBar->setTouchable(true);
    setStartTipShow(beginFunctionBarNeed && beginFunctionBar->btn_begin->enabled());
}

void BattleMainUI::hideBeginFunctionBar() {
    beginFunctionBar->setVisible(false);
    beginFunctionBar->setTouchable(false);
    setStartTipShow(false);
}

void BattleMainUI::setStartTipShow(bool shown) {
    if (!startTip_) return;
    placeStartTip();
    startTip_->setVisible(shown);
    if (shown) startTip_->playOn(gameClock());
    else startTip_->stop();
}

void BattleMainUI::placeStartTip() { startTip_->moveTo(beginFunctionBar->x() + 70, beginFunctionBar->y() + 60); }

void BattleMainUI::beginWaveBattle() {
    waveLayer->setVisible(false);
    showBeginFunctionBar();
    hideBuildBar();
    showFire();
}

void BattleMainUI::endWaveBattle() {
    waveLayer->setOpen(false);
    waveLayer->setVisible(true);
    unitMsgBar->setVisible(false);
    hideFire();
}

void BattleMainUI::showFire() {
    if (!isTopFight) return;
    if (!fire_) fire_ = ZenkaTextureManager::getInstance()->getMCByPrefix1("ui_fight_gpu", "FireMC");
    if (!fire_) return;
    fire_->setTouchable(false);
    fire_->setWidth(screenWidth());
    fire_->setY(screenHeight() - fire_->height());
    addChildAt(fire_, 0)->playOn(gameClock());   // behind all that is read and tapped
}

void BattleMainUI::hideFire() {
    if (!fire_) return;
    fire_->stop();
    fire_->removeFromParent();
}

void BattleMainUI::showEndlessUI() {
    if (startTip_) std::exchange(startTip_, nullptr)->dispose();
    playerMsgBar->showEndlessUI();
    beginFunctionBar->showEndlessUI();
    endLessAwardBar->setScale(AWARD_SIZE);
    endLessAwardBar->setTouchable(false);
    endLessGuWu->setX(490);
    addChild(endLessAwardBar);
    addChild(jinduBar);
    addChild(endLessGuWu);
}

void BattleMainUI::resize(float width, float height) {
    kuangMC->setWidth(width);
    kuangMC->setHeight(height);
    playerMsgBar->setX(std::round((width - playerMsgBar->width()) / 2));
    exitFunctionBar->moveTo(10, 10);
    fightValueLayer->setX((width - fightValueLayer->width()) / 2);

    selectTowerBar->setBarWidth(width);
    selectTowerBar->moveTo(0, height - SelectTowerBar::HEIGHT);
    waveLayer->moveTo(FROM_EDGE, selectTowerBar->y() + (selectTowerBar->visible() ? BUTTONS_OPEN : BUTTONS_CLOSED));
    beginFunctionBar->moveTo(width - beginFunctionBar->width(), height - beginFunctionBar->height());
    if (startTip_) placeStartTip();

    endLessGuWu->setY(height - beginFunctionBar->height());
    endLessAwardBar->moveTo(width - endLessAwardBar->width() - 8, BELOW_THE_BARS);
    unitMsgBar->moveTo(beginFunctionBar->x() + 10 - unitMsgBar->width(), 5);
}

}   // namespace zenka::battle
