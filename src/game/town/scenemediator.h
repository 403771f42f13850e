// Folds the main screen's two bars away and brings them back, and says so when something is not there yet.
#pragma once

#include "game/town/sceneview.h"
#include "runtime/module/module.h"

namespace zenka {

class SceneMediator : public Mediator<SceneView> {
public:
    SceneMediator();

private:
    void onSysBtn();
    void onNotOpen();
};

}   // namespace zenka
