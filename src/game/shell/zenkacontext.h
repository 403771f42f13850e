// The game's root context, made when the base resources are there: all models and services of the game, the dialog that
// asks to try the network again, and the two modules that carry the rest. Lives as long as the game.
#pragma once

#include "game/common/sys.h"
#include "runtime/module/module.h"

namespace zenka {

class ExitModule;

class ZenkaContext : public Context {
public:
    explicit ZenkaContext(Display* view, Apps* apps = SYS::apps);

private:
    void onMade() override { startup(); }
    void startup();
    void mapModels();   // features.cpp
    void onNoReply();
    void retry();

    const Ref<Apps> app_;
    Ref<ExitModule> exitModule_;
};

}   // namespace zenka
