// A wave is lost. A tap closes the panel, and the player may try the same wave again.
#pragma once

#include "game/battle/core/userdatamodel.h"
#include "game/ui/gpureelbutton.h"
#include "game/ui/mouseintractive.h"

namespace zenka::battle {

class FailureWaveUIView : public Display {
public:
    FailureWaveUIView();

    MouseIntractiveSprite* backMovie = nullptr;   // the whole screen
    GpuReelButton* btnClose = nullptr;            // never seen
};

class FailureWaveUIMediator : public Mediator<FailureWaveUIView> {
public:
    FailureWaveUIMediator();

private:
    void onClose();

    const double since_ = view->stage()->clock->now();
    Inject<UserDataModel> userDataModel;
};

}   // namespace zenka::battle
