#include "game/battle/core/zenkabattle.h"

#include "game/battle/core/towertables.h"
#include "game/battle/core/wiring.h"
#include "game/battle/frame/texturemanager.h"
#include "game/battle/frame/timermanager.h"
#include "game/common/battletomoduleevent.h"
#include "game/resources/soundmanager.h"

namespace zenka::battle {

std::vector<void (*)(Wiring&)> ZenkaBattle::joins{joinCore, joinMap, joinHud, joinTowers, joinSkills};

void ZenkaBattle::build(Context& root) {
    LogicManager::open();
    TimerManager::open(stage()->clock);
    TextureManager::open();
    TimerManager::startRun();

    battleMainAppView_ = addChild(make<BattleMainAppView>());
    module = make<Context>(battleMainAppView_, &root);
    module->mapValue<BattleMainAppView>(battleMainAppView_);

    Wiring battle(module);
    for (const auto join : joins) join(battle);
    battle.start();

    module->mediateNow(battleMainAppView_);
    module->mediateNow(battleMainAppView_->uiAppView);
    listen(module->here, BattleToModuleEvent::OUTFROMBATTLEFIELD, &ZenkaBattle::onLeave);
    listen(&root, Context::ENDS, &ZenkaBattle::close,
           {.priority = 1});   // while its models still hear that records end
    listen(stage()->clock, Clock::FRAME, &ZenkaBattle::onFieldOver, {.once = true});
}

// The shell answers with what the battle is about.
void ZenkaBattle::onFieldOver() {
    if (!battleMainAppView_) return;
    importBattleTables();
    raise(BattleToModuleEvent::BATTLEFIELDCREATOVER);
}

void ZenkaBattle::onLeave() {
    if (!battleMainAppView_) return;
    close();
    raise(BattleToModuleEvent::OUTFROMBATTLEFIELD);
    SoundManager::getInstance()->playBgSound("main_scene");
    dispose();
}

// The records first: some take their time-outs off the clock.
void ZenkaBattle::close() {
    const Ref<BattleMainAppView> view = std::exchange(battleMainAppView_, nullptr);
    if (!view) return;
    LogicManager::close();
    TimerManager::close();
    TextureManager::close();
    view->dispose();
    std::exchange(module, nullptr)->dispose();   // or it would hold the root context, and that this battle
}

void ZenkaBattle::onDispose() {
    close();
    for (const char* atlas : {"ui_fight_gpu", "towerIcon_gpu", "ui_fight_first_new_gpu"})
        ZenkaTextureManager::getInstance()->clearDisposeTextureCache(atlas);
    ModuleEntry::onDispose();
}

}   // namespace zenka::battle
