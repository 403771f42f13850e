#include "game/shell/mainmodule.h"

#include "game/ui/apps.h"

namespace zenka {

void MainModule::build(Context& root) { module = make<MainMContext>(root.get<Apps>(), &root); }

// The root context keeps the layers, which keep this: the ring is opened here.
void MainModule::onDispose() {
    ModuleEntry::onDispose();
    module = nullptr;
}

// The models live in the root context, and windows hear what they raise there.
MainMContext::MainMContext(Apps* view, Context* parent) : Context(view, parent, parent->here) {}

void MainMContext::startup() {
    mapStartCommands();
    here->raise(STARTUP_COMPLETE);
}

}   // namespace zenka
