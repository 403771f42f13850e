#include "game/battle/hud/battlemainuimediator.h"

#include "game/battle/core/battleherodata.h"
#include "game/battle/core/field.h"
#include "game/battle/hud/crosswave.h"
#include "game/battle/hud/showtower.h"
#include "game/battle/hud/towerfunction.h"
#include "game/battle/hud/towerselect.h"
#include "game/battle/map/gamemap.h"
#include "game/battle/map/gamemapevent.h"
#include "game/battle/map/monster.h"
#include "game/common/battletomoduleevent.h"
#include "game/common/guiderevent.h"
#include "game/common/stagemessageevent.h"
#include "game/common/sys.h"
#include "game/common/usermevent.h"
#include "game/common/zenkastage.h"
#include "game/player/guidermodel.h"
#include "game/player/heromodel.h"
#include "game/player/usermodel.h"
#include "game/player/uservo.h"
#include "game/resources/languagemanager.h"
#include "game/ui/alertmodule.h"
#include "game/ui/layout.h"
#include "game/ui/pointoutfloatflash.h"
#include "game/ui/screendriver.h"
#include "runtime/base/errors.h"
#include "runtime/device/program.h"

namespace zenka::battle {

using namespace layout;

namespace {

constexpr int LEVEL_FOR_ONE_KEY = 10;
constexpr int LAST_MAP_WITHOUT_EXIT = 4;   // the first stages are played to their end
constexpr int LAST_ROW_IN_BATTLES = 45;    // of the guide
constexpr int MAP_WITHOUT_BIG_EFFECTS = 311111;

// clang-format off
const Layout COUNT_DOWN{"ui_fight_gpu", {
    image("DaoJiShiBack", {}),
    label({0, 18, 320}, {.size = 24, .align = Align::CENTER}).as(&BattleStartCountDown::txt),
    label({0, 60, 320}, {.size = 24, .align = Align::CENTER}).as(&BattleStartCountDown::leftTimeLabel),
}};
// clang-format on

}   // namespace

BattleStartCountDown::BattleStartCountDown() { COUNT_DOWN.build(this); }

// ---- set-up

BattleMainUIMediator::BattleMainUIMediator() {
    view->setBigEffectBar(parts->bigEffects());
    ui().fightValueLayer->setVisible(false);
    if (session().isEndless) view->showEndlessUI();
}

void BattleMainUIMediator::onVoImport() {
    view->updateUI();
    onWave();
    onHp();
    BaseStalingMediator::onVoImport();
    if (session().isEndless) {
        ui().waveLayer->removeOneKeyBuild();
        ui().endLessGuWu->initData(userDataModel->getEndlessBuffByType(EndlessBuffType::BUFFTYPE_ATTACK));
    } else {
        ui().waveLayer->btn_oneKeyBuild->setGrey(!mayPlaceAll());
    }
    ui().isTopFight = session().pveType == BattleDataVo::PVETYPE_JINYING;
    onScreenResizeHandler();

    const bool allPlaced = std::ranges::all_of(session().selectTowerVector,
                                               [](const auto& hero) { return hero->battleHeroDataVo->isUsed(); });
    if (isCommon() && !allPlaced) showSelectTowerBarHandler();
    else if (isCommon() && !session().isFirst) hideSelectTowerBarHandler();
    startBattle();

    if (session().isFirst) {
        hideForFirstBattle();
        startFirstBattle();
    } else {
        ui().waveLayer->setVisible(isCommon());
    }
    if (session().isEndless) {
        onMoney();
        onKilled();
        showEndlessRewards();
    }
    view->initSlot(session().maxSlot);
    onScreenResizeHandler();
    if (GuiderModel::flag() <= LAST_ROW_IN_BATTLES) guiderModel->checkGuiderPoint();
    if (session().levelId() <= LAST_MAP_WITHOUT_EXIT &&
        !session().selectTowerVector.empty())   // who has nobody may leave
        ui().exitFunctionBar->setVisible(false);
}

void BattleMainUIMediator::mapVoListener() {
    BaseStalingMediator::mapVoListener();
    listenToButtons();

    // Waves
    listen(everywhere, BattleUIEvent::PRESS_START, &BattleMainUIMediator::pressStart);
    listen(view, BattleMainUIView::MOTION_COMPLETE, &BattleMainUIMediator::playMotionComplete);
    listen(everywhere, BattleMainUIEvent::BEGINBATTLE, &BattleMainUIMediator::waitOK);
    listen(everywhere, UserDataEvent::AUTO_BATTLE_TIME_CHANGE, &BattleMainUIMediator::onAutoTime);
    listen(everywhere, UserDataEvent::AUTO_BATTLE_STATE_CHANGE, &BattleMainUIMediator::onAutoState);
    listen(everywhere, FailureHandlerEvent::FAILURE_SHOW, &BattleMainUIMediator::closeAuto);

    // Heroes
    listen(here, TowerFunctionEvent::TOWERSELL, &BattleMainUIMediator::onSell);
    listen(everywhere, TowerSelectEvent::ADDSHOWTOWER, &BattleMainUIMediator::onDragBegins);
    listen(everywhere, ShowTowerEvent::ESCSHOWTOWER, &BattleMainUIMediator::onDragEnds);
    listen(everywhere, BattleHeroDataEvent::CHANGEDISUSED, &BattleMainUIMediator::onHeroUsed);

    // What the bars show
    UserDataVo* const battle = view->getUseDataVo();
    listen(battle, UserDataEvent::CHANGED_HP, &BattleMainUIMediator::onHp);
    listen(battle, UserDataEvent::CHANGED_WAVEID, &BattleMainUIMediator::onWave);
    if (battle->isEndless) {
        listen(battle, UserDataEvent::CHANGED_ZONGJISHA, &BattleMainUIMediator::onKilled);
        listen(battle, UserDataEvent::CHANGED_DANGQIANJISHA, &BattleMainUIMediator::onKilled);
        listen(everywhere, UserMEvent::UPDATE_USER_MENOY, &BattleMainUIMediator::onMoney);
        listen(everywhere, UserMEvent::UPDATE_USER_ZMENOY, &BattleMainUIMediator::onMoney);
        listen(everywhere, UserMEvent::UPDATE_USER_SCORE, &BattleMainUIMediator::onMoney);
    }
    listen(everywhere, UserMEvent::UPDATE_USER_PHYSICAL, &BattleMainUIMediator::onStamina);
    listen(everywhere, GameMapEvent::ADDMONSTER, &BattleMainUIMediator::onMonster);
    listen(everywhere, HandBookEvent::ADD_HANDBOOK, &BattleMainUIMediator::onNewMonster);
    listen(view->handBookListComponent, HandBookListComponent::SELECT, &BattleMainUIMediator::openHandBook);
    listen(ScreenDriver::getInstance(), ScreenDriver::SCREEN_RESIZE, &BattleMainUIMediator::onScreenResizeHandler);

    // Results
    listen(everywhere, UserDataEvent::CROSSWAVE, &BattleMainUIMediator::onCrossWave);
    listen(everywhere, UserDataEvent::HEROCROSSWAVE, &BattleMainUIMediator::onHeroCrossWave);
    listen(everywhere, UserDataEvent::ENDLESSCROSSWAVE, &BattleMainUIMediator::onEndlessCrossWave);
    listen(everywhere, UserDataEvent::FAILINWAVE, &BattleMainUIMediator::onFailInWave);
    listen(everywhere, UserDataEvent::WAVEAGAIN, &BattleMainUIMediator::onWaveAgain);
    listen(everywhere, UserDataEvent::CROSSLEVEL, &BattleMainUIMediator::onLastWave);
    listen(everywhere, UserMEvent::ExitFistBattle, &BattleMainUIMediator::exitFirstBattle);

    // Big skills
    listen(here, BattleMainUIEvent::BIGEFFECTCLICK, &BattleMainUIMediator::onBigEffect);
    listen(everywhere, GameMapViewEvent::START_DAZHAO_6_BEGIN, &BattleMainUIMediator::onPaintBegins);
    listen(everywhere, BattleMainUIEvent::EFFECTTARGETCLICK, &BattleMainUIMediator::onTarget);
    listen(everywhere, BattleMainUIEvent::EFFECTTARGETHIDE, &BattleMainUIMediator::onTargetHide);

    // The guide
    listen(everywhere, UserDataEvent::FirstBattleOver, &BattleMainUIMediator::onFirstBattleOver);
    listen(everywhere, GuiderEvent::ADD_TIP_CLICK, &BattleMainUIMediator::pointAtStart);
    listen(here, GameMapEvent::ADDTOWER, &BattleMainUIMediator::pointAtStart);
    listen(everywhere, UserDataEvent::ALL_MONSTER_OUTED, &BattleMainUIMediator::pointAtSkill);
}

void BattleMainUIMediator::listenToButtons() {
    const auto click = [this](GpuReelButton* button, auto handler) {
        if (button) listen(button, GpuReelButton::MOUSE_CLICK, handler);   // some stand in an endless battle only
    };
    click(ui().beginFunctionBar->btn_begin, &BattleMainUIMediator::pressStart);
    click(ui().beginFunctionBar->btn_autoFight, &BattleMainUIMediator::onAuto);
    click(ui().beginFunctionBar->btn_cancelFight, &BattleMainUIMediator::closeAuto);
    click(ui().waveLayer->btn_build, &BattleMainUIMediator::toggleSelectTowerBar);
    click(ui().waveLayer->btn_build1, &BattleMainUIMediator::toggleSelectTowerBar);
    click(ui().waveLayer->btn_oneKeyBuild, &BattleMainUIMediator::oneKeyBuild);
    click(ui().exitFunctionBar, &BattleMainUIMediator::onExit);
}

void BattleMainUIMediator::startBattle() {
    constexpr double TO_ATTACK = 2;   // seconds
    ui().beginFunctionBar->btn_jingong->setVisible(false);
    if (isCommon()) {
        onStamina();
        return createWaveMonsterCopy();
    }
    if (session().battleType != BattleDataVo::BATTLETYPE_PVP) return ui().setVisible(false);

    ui().playerMsgBar->setVisible(false);
    if (session().isDefenceType()) {
        ui().beginFunctionBarNeed = false;
        return showSelectTowerBarHandler();
    }
    ui().setVisible(false);
    after(TO_ATTACK, bind(&BattleMainUIMediator::pressStart));
}

// Later waves are prepared by the session. Without the first one there is no battle.
void BattleMainUIMediator::createWaveMonsterCopy() {
    try {
        waves->creatWaveByLevelIdAndWaveIdCopy(session().levelId(), session().waveId());
    } catch (const std::exception& error) {
        reportError(classOf(*this), "preparing the first wave");
        AlertModule::getInstance()->showAlert(std::string(error.what()) + "\n请刷新游戏重试",
                                              {.onCancel = bind(&BattleMainUIMediator::endBattleFunc)});
    }
}

void BattleMainUIMediator::onScreenResizeHandler() { view->reSize(); }

void BattleMainUIMediator::say(const std::string& text) { everywhere->raise(StageMessageEvent::SEND_MESSAGE, text); }

// ---- waves

void BattleMainUIMediator::pressStart() {
    if (startGuide_.removeGuiderMC()) GuiderModel::nextFlag();
    if (userDataModel->phase() != Phase::BUILDING) return;
    if (!session().isFirst) return innerStartBattle();
    setStart(false);
    playMotionComplete();
}

void BattleMainUIMediator::innerStartBattle() {
    if (towersOnMap() == 0) return say(_lang("fight_noTower"));
    if (towersOnMap() < neededTowers()) {
        if (!ui().selectTowerBar->visible()) showSelectTowerBarHandler();   // where they are
        return say("请将英雄全部布置到战场中！");
    }
    if (!userDataModel->hasStamina()) return say(_lang("fight_noTili"));

    setStart(false);
    if (ui().selectTowerBar->visible()) hideSelectTowerBarHandler();
    ui().waveLayer->setVisible(false);
    userDataModel->announceWave();
    if (session().isEndless) playMotionComplete();
    else view->showMotion(session().waveId(), session().lastWaveId);
}

// The first stages want all heroes on the field, or as many as a full line-up has there.
int BattleMainUIMediator::neededTowers() const {
    const int map = session().levelId();
    const int wanted = map == 1 || map == 2 ? 3 : map == 4 ? 4 : 0;
    return std::min(wanted, static_cast<int>(session().selectTowerVector.size()));
}

int BattleMainUIMediator::towersOnMap() const {
    return static_cast<int>(
        std::ranges::count_if(towers->buildPoints(), [this](int point) { return towers->heroOn(point); }));
}

void BattleMainUIMediator::playMotionComplete() {
    if (session().isEndless) {
        session().setDangqianJiSha(0);
        ui().endLessGuWu->setVisible(ui().endLessGuWu->vo());
    }
    if (ui().selectTowerBar->visible()) hideSelectTowerBarHandler();
    if (isCommon() && towersOnMap() == 0) return refuseStart("fight_noTower");
    if (isCommon() && !userDataModel->hasStamina()) return refuseStart("fight_noTili");
    beginBattleFunc();
}

// Something has changed while the wave was announced.
void BattleMainUIMediator::refuseStart(const char* reason) {
    say(_lang(reason));
    userDataModel->refuseWave();
    endWaveBattle();
}

void BattleMainUIMediator::beginBattleFunc() {
    everywhere->raise(BattleMainUIEvent::BEGINBATTLE);
    setStart(false);
}

void BattleMainUIMediator::setStart(bool enabled) {
    ui().beginFunctionBar->btn_begin->setEnabled(enabled);
    ui().setStartTipShow(enabled && ui().beginFunctionBar->visible());
}

// A wave begins, whoever has started it.
void BattleMainUIMediator::waitOK() {
    if (session().battleType == BattleDataVo::BATTLETYPE_PVP) return;
    setStart(false);
    if (ui().selectTowerBar->visible()) hideSelectTowerBarHandler();   // it has started by itself
    ui().beginWaveBattle();
    if (session().isFirst) ui().hideBeginFunctionBar();
    if (session().isEndless) userDataModel->setEndlessGuWuShowStatus(1);
    initBigEffect();
    if (!isCommon() || session().levelId() == MAP_WITHOUT_BIG_EFFECTS) return;
    after(giveSkillLesson(), bind(&BattleMainUIMediator::showBigEffects));
}

// Into the places that the line-up gives them
void BattleMainUIMediator::initBigEffect() {
    if (session().isFirst || session().isEndless) return view->initBigEffectByHeroSkillList(session().heroSkillList);
    std::vector<Ref<UserSkillVO>> skills;
    for (const auto& entry : session().selectTowerVector) {
        const HeroVo* const hero = heroModel->getHeroByUserHeroId(entry->battleHeroDataVo->userHeroId);
        if (entry->battleHeroDataVo->isUsed() && hero && hero->heroSkill) skills.push_back(hero->heroSkill);
    }
    view->initBigEffectByHeroSkillList(skills);
}

void BattleMainUIMediator::onAuto() {
    if (userDataModel->phase() == Phase::BUILDING) innerStartBattle();
    userDataModel->openAutoStart();
}

void BattleMainUIMediator::onAutoTime(int seconds) {
    if (seconds <= 0) return removeCountDown();
    if (!countDown_) {
        countDown_ = view->layer_popUp->addChild(make<BattleStartCountDown>());
        countDown_->moveTo(std::trunc((screenWidth() - countDown_->width()) / 2),
                           std::trunc((screenHeight() - countDown_->height()) / 2));
        countDown_->txt->setText(session().isEndless ? "一大批怪兽即将到来" : "下波即将到来");
    }
    countDown_->leftTimeLabel->setText("00：0" + std::to_string(seconds));
}

void BattleMainUIMediator::removeCountDown() {
    if (countDown_) std::exchange(countDown_, nullptr)->dispose();
}

void BattleMainUIMediator::onAutoState(bool on) {
    const BeginFunctionBar& bar = *ui().beginFunctionBar;
    if (bar.btn_autoFight) {
        bar.btn_autoFight->setVisible(!on);
        bar.btn_cancelFight->setVisible(on);
        (on ? bar.btn_cancelFight : bar.btn_autoFight)->setEnabled(true);
    }
    setStart(!on && userDataModel->phase() == Phase::BUILDING);
    if (!on) removeCountDown();
}

// ---- the hero bar

void BattleMainUIMediator::toggleSelectTowerBar() {
    constexpr int GUIDE_DRAGS_A_HERO = 10;   // row; until then the guide leads the finger
    if (GuiderModel::flag() < GUIDE_DRAGS_A_HERO &&
        GuiderModel::checkCurrentGuiderCode("", GuiderModel::DISPLAY_DRAG_HERO_CODE))
        return;
    if (ui().selectTowerBar->visible()) hideSelectTowerBarHandler();
    else showSelectTowerBarHandler();
}

void BattleMainUIMediator::showSelectTowerBarHandler() {
    ui().showBuildBar();
    ui().hideBeginFunctionBar();
    everywhere->raise(BattleMainUIEvent::SHOWTOWERSELECTBAR);
}

void BattleMainUIMediator::hideSelectTowerBarHandler() {
    ui().hideBuildBar();
    ui().showBeginFunctionBar();
    everywhere->raise(BattleMainUIEvent::HIDETOWERSELECTBAR);
}

// The bar makes room; the free build points stay in sight.
void BattleMainUIMediator::onDragBegins() {
    hideSelectTowerBarHandler();
    ui().waveLayer->setVisible(false);
    everywhere->raise(BattleMainUIEvent::SHOWTOWERSELECTBAR);
}

void BattleMainUIMediator::onDragEnds() {
    everywhere->raise(BattleMainUIEvent::HIDETOWERSELECTBAR);
    if (userDataModel->phase() != Phase::BUILDING) return;   // a wave has started by itself meanwhile
    showSelectTowerBarHandler();
    ui().waveLayer->setVisible(true);
    if (ui().selectTowerBar->getListNum() == 0) hideSelectTowerBarHandler();
}

bool BattleMainUIMediator::mayPlaceAll() const { return userModel->userVo()->userLv >= LEVEL_FOR_ONE_KEY; }

void BattleMainUIMediator::oneKeyBuild() {
    if (!mayPlaceAll()) return tell("此功能10级开放");
    userDataModel->oneKeyAddAllTower();
}

void BattleMainUIMediator::onSell(TowerVo& tower) {
    userDataModel->needSellTower(tower.mapTowerVo->buildPointVo->configId);
}

// ---- what the bars show

void BattleMainUIMediator::onKilled() {
    view->setDangQianJiShaNumber(session().dangqianJiSha());
    view->setZongJiShaNumber(session().zongJiSha());
}

void BattleMainUIMediator::onStamina() {
    const UserVo& user = *userModel->userVo();
    ui().playerMsgBar->tiliList->setTili(user.physicalValue, user.physicalMax);
}

void BattleMainUIMediator::onMoney() {
    const UserVo& user = *userModel->userVo();
    ui().playerMsgBar->moneyUI->setJinBiValue(user.userMenoy);
    ui().playerMsgBar->moneyUI->setYuanBaoValue(user.userZMenoy);
}

void BattleMainUIMediator::onMonster(MapMonsterVo& monster) {
    if (monster.monsterVo->row()->showblood) view->bossBloodListComponent->addBossBlood(&monster);
}

// On the overlay: what lies on a game that stands still could neither be drawn nor tapped.
void BattleMainUIMediator::openHandBook() {
    const MonsterInfoVo* const monster = view->handBookListComponent->selectedVO;
    if (!monster || handBook_) return;
    handBook_ = SYS::OSTAGE->addChild(make<HandBookWindow>());
    program()->loop->game->stop(handBook_);
    handBook_->setScale(static_cast<float>(Core::stage()->scale()));
    listen(handBook_, HandBookWindow::HIDEOK, &BattleMainUIMediator::closeHandBook);
    handBook_->changeMonster(monster);
}

void BattleMainUIMediator::closeHandBook() {
    if (!handBook_) return;
    std::exchange(handBook_, nullptr)->dispose();
}

}   // namespace zenka::battle
