#include "game/battle/core/mainmediator.h"

#include "game/battle/core/battlemainuievent.h"
#include "game/common/battletomoduleevent.h"
#include "game/common/usermevent.h"
#include "game/resources/soundmanager.h"

#include <cmath>

namespace zenka::battle {

MainMediator::MainMediator() {
    listen(everywhere, BattleToModuleEvent::ENTERTOBATTLEFIELD, &MainMediator::onEnter);
    listen(everywhere, BattleMainUIEvent::BEGINBATTLE, &MainMediator::onBegin);
    listen(everywhere, BattleMainUIEvent::MAPMOVE, &MainMediator::onMapMove);
    listen(everywhere, BattleMainUIEvent::StartShand, &MainMediator::shake);
    listen(everywhere, BattleMainUIEvent::StopShand, &MainMediator::calmDown);
}

void MainMediator::onEnter(BattleDataVo& battle) {
    listen(everywhere, UserMEvent::ExitBattleByError, &MainMediator::onError);
    here->raise(MainContextEvent::ENTERTOBATTLEFIELD, battle);
}

void MainMediator::onBegin() {
    SoundManager::getInstance()->playSound("fight_start");
    here->raise(MainContextEvent::BEGINBATTLE);
}

void MainMediator::onError() { here->raise(BattleToModuleEvent::OUTFROMBATTLEFIELD); }

void MainMediator::shake() {
    isStopShand_ = false;
    listen(view->stage()->clock, Clock::FRAME, &MainMediator::onFrame);
}

void MainMediator::calmDown() {
    isStopShand_ = true;
    listen(view->stage()->clock, Clock::FRAME, &MainMediator::onFrame);
}

void MainMediator::onFrame() {
    constexpr float FARTHEST = 15, AT_REST = 5;   // pixels
    const float target = isStopShand_ ? 0 : FARTHEST * (2 * static_cast<float>(shaking_.draw()) - 1);
    view->setY(view->y() + (target - view->y()) / 2);
    if (!isStopShand_ || std::abs(view->y()) >= AT_REST) return;
    view->setY(0);
    unlisten(view->stage()->clock, Clock::FRAME, &MainMediator::onFrame);
}

}   // namespace zenka::battle
