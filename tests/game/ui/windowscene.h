// A window with its models and mediators, and a game server that answers when the test says so. What the player owns is
// there, and the base atlases; a feature's own models are mapped by its test.
#pragma once

#include "tests/game/player/account.h"
#include "tests/game/ui/uiscene.h"

namespace zenka {

class WindowScene : public UiScene {
protected:
    WindowScene() {
        cacheDrawn({"base_ui_gpu", "base_ui2_gpu", "base_ui3_gpu"}, SIZES);
        context->map<IRemote, ScriptedServer>();
        context->map<TimeManager>(), context->map<CheckModel>();
        context->map<UserModel>(), context->map<HeroModel>(), context->map<BackpackModel>();
        server = context->get<ScriptedServer>();
    }
    void TearDown() override {
        context->dispose(), context = nullptr;
        UiScene::TearDown();
    }

    Ref<Context> context = make<Context>(game.get());
    ScriptedServer* server;
};

}   // namespace zenka
