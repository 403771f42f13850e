#include "game/shell/mainmodule.h"

#include "game/ui/apps.h"

namespace zenka {

void MainModule::build(Context& root) { module = make<MainMContext>(root.get<Apps>(), &root); }

// The root context keeps the layers, which keep this: the ring is opened here.
void MainModule::onDispose() {
    ModuleEntry::onDispose();
    module = nullptr;
}

MainMContext::MainMContext(Apps* view, Context* parent) : Context(view, parent) {}

void MainMContext::startup() {
    mapStartCommands();
    here->raise(STARTUP_COMPLETE);
}

} // namespace zenka
