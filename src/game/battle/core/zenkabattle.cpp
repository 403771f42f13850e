/*
 * Builds a battle in steps that rest on each other. The field is opened and its view mapped first,
 * so that what the joins add can ask for it. The joins then fill the Wiring, start() makes and
 * registers the models, and only after that do the two views get their mediators and the field
 * starts.
 */
#include "game/battle/core/zenkabattle.h"

#include "game/battle/core/wiring.h"
#include "game/common/battletomoduleevent.h"

namespace zenka::battle {

std::vector<void (*)(Wiring&)> ZenkaBattle::joins{joinCore, joinMap, joinHud, joinTowers, joinSkills};

ZenkaBattle::ZenkaBattle()
    : FieldModule({.time = TimerManager::BATTLE,
                   .stands = BattleToModuleEvent::BATTLEFIELDCREATOVER,
                   .leaves = BattleToModuleEvent::OUTFROMBATTLEFIELD,
                   .musicAfter = "main_scene",
                   .atlases = {"ui_fight_gpu", "towerIcon_gpu", "ui_fight_first_new_gpu", "Daojishi1Reel",
                               "Daojishi2Reel", "Daojishi3Reel"}}) {}

void ZenkaBattle::build(Context& root) {
    const auto view = make<BattleMainAppView>();
    openField(root, view);
    module->mapValue<BattleMainAppView>(view);

    // Needed only while building: start() hands the models on to the LogicManager.
    Wiring battle(module);
    for (const auto join : joins) join(battle);
    battle.start();

    module->mediateNow(view);
    module->mediateNow(view->uiAppView);
    startField();
}

}   // namespace zenka::battle
