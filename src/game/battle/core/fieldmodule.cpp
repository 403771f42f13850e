#include "game/battle/core/fieldmodule.h"

#include "game/battle/core/towertables.h"
#include "game/battle/frame/logicmanager.h"
#include "game/battle/frame/texturemanager.h"
#include "game/resources/soundmanager.h"
#include "runtime/base/errors.h"

namespace zenka::battle {

void FieldModule::openField(Context& root, const Ref<Display>& view) {
    LogicManager::open();
    TimerManager::open(stage()->clock, ways_.time);
    TextureManager::open();
    TimerManager::startRun();
    view_ = addChild(view);
    module = make<Context>(view_, &root);
    listen(&root, Context::ENDS, &FieldModule::close,
           {.priority = 1});   // while its models still hear that records end
}

// Whatever the module's own parts do when somebody leaves comes first.
void FieldModule::startField() {
    listen(module->here, ways_.leaves, &FieldModule::onLeave);
    listen(stage()->clock, Clock::FRAME, &FieldModule::onFieldOver, {.once = true});
}

void FieldModule::onFieldOver() {
    if (!view_) return;
    try {
        importBattleTables();
    } catch (const std::exception&) {
        reportError(classOf(*this), "reading its tables");   // whoever misses a row tells the player
    }
    raise(ways_.stands);
}

void FieldModule::onLeave() {
    if (!view_) return;
    close();
    raise(ways_.leaves);
    if (ways_.musicAfter) SoundManager::getInstance()->playBgSound(ways_.musicAfter);
    dispose();
}

// The records first: some take their time-outs off the clock.
void FieldModule::close() {
    const Ref<Display> view = std::exchange(view_, nullptr);
    if (!view) return;
    LogicManager::close();
    TimerManager::close();
    TextureManager::close();
    view->dispose();
    std::exchange(module, nullptr)->dispose();   // or it would hold the root context, and that this module
}

void FieldModule::onDispose() {
    close();
    for (const char* const atlas : ways_.atlases) ZenkaTextureManager::getInstance()->clearDisposeTextureCache(atlas);
    ModuleEntry::onDispose();
}

}   // namespace zenka::battle
