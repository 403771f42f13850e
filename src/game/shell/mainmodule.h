// The module of all features that are no battle. Its context runs their start commands, which map the features' windows
// and events; it serves every view that lies on one of the game's layers.
#pragma once

#include "runtime/module/module.h"

namespace zenka {

class Apps;

class MainModule : public ModuleEntry {
public:
    void build(Context& root) override;

private:
    void onDispose() override;
};

class MainMContext : public Context {
public:
    static constexpr EventName<> STARTUP_COMPLETE{"startupComplete"};

    MainMContext(Apps* view, Context* parent);

private:
    void onMade() override { startup(); }
    void startup();
    void mapStartCommands();   // features.cpp
    template <class C> void start() { command<C>(here, STARTUP_COMPLETE, {.once = true}); }
};

}   // namespace zenka
