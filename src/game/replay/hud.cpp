#include "game/replay/hud.h"

#include "game/common/zenkastage.h"
#include "game/replay/events.h"
#include "game/replay/tower.h"
#include "game/resources/zenkatexturemanager.h"
#include "game/ui/screendriver.h"
#include "game/ui/stretched.h"

namespace zenka::replay {

using namespace layout;

namespace {

constexpr const char* ATLAS = "ui_fight_pvp_gpu";
constexpr float RIGHT = 440;                        // from the bar's right end to the right half
constexpr double BEFORE_MOTION = 0.5, MOTION = 2;   // seconds
const TextStyle DEFENDER{.size = 20, .colour = 0xFF7171, .wraps = false},
    ATTACKER{.size = 20, .colour = 0xB0F7FF, .wraps = false};

// clang-format off
const Layout LAYOUT{ATLAS, {
    stretched("pvpFightValueBackGround", {535, 0, 280, 78}, {}).as(&BattleMainUI::back),
    image("fightIcon1", {50, 21}),
    image("fightValueIcon1", {294, 27}),
    label({144, 30, 164}, DEFENDER).as(&BattleMainUI::txt_defName),
    label({328, 30, 150}, DEFENDER).as(&BattleMainUI::txt_defFightValue),
    group({}, {
        image("fightIcon2", {0, 21}),
        image("fightValueIcon1", {250, 27}),
        label({86, 30, 164}, ATTACKER).as(&BattleMainUI::txt_attackName),
        label({290, 30, 150}, ATTACKER).as(&BattleMainUI::txt_attackFightValue),
    }).as(&BattleMainUI::right),
    slice("fullscreenBorderImage", {}).as(&BattleMainUI::border),
}};
// clang-format on

}   // namespace

BattleMainUI::BattleMainUI() {
    LAYOUT.build(this);
    const auto width = screenWidth();
    back->setWidth(width);
    right->setX(width - RIGHT);
    border->setWidth(width);
    border->setHeight(screenHeight());
}

void BattleMainUIView::updateView() {
    const FormationInfoVO& info = static_cast<BattlePVPDataVO*>(vo())->info;
    ui->txt_attackName->setText(info.pvp1.userName);
    ui->txt_attackFightValue->setText(std::to_string(info.pvp1.fightValue));
    ui->txt_defName->setText(info.pvp2.userName);
    ui->txt_defFightValue->setText(std::to_string(info.pvp2.fightValue));
}

void BattleMainUIView::showMotion() {
    stage()->clock->after(MOTION, bind(&BattleMainUIView::onMotionOver));
    const auto clip = ZenkaTextureManager::getInstance()->getMCByPrefix1(ATLAS, "StartBattleMC", false);
    if (!clip) return;
    clip->setPivot(clip->width() / 2, clip->height() / 2);
    clip->moveTo(screenWidth() / 2, screenHeight() / 2 - 100);
    addChild(clip)->playOn(stage()->clock);
    motion_ = clip;
}

void BattleMainUIView::onMotionOver() {
    raise(MOTION_COMPLETE);
    if (motion_) std::exchange(motion_, nullptr)->dispose();
}

void BattleMainUIMediator::onVoImport() {
    BaseStalingMediator::onVoImport();
    listen(view, BattleMainUIView::MOTION_COMPLETE, &BattleMainUIMediator::onMotionOver);
    listen(ScreenDriver::getInstance(), ScreenDriver::SCREEN_RESIZE, &BattleMainUIMediator::onResize);
    view->stage()->clock->after(BEFORE_MOTION, bind(&BattleMainUIMediator::onReady));
}

void BattleMainUIMediator::onMotionOver() {
    everywhere->raise(BattleMainUIEvent::BEGINBATTLE);
    towerModel->startPlayCheck();
}

void BattleMainUIMediator::onResize() { view->reSize(screenWidth()); }

}   // namespace zenka::replay
