// The battle has reported a campaign stage as passed: the road goes on.
#pragma once

#include "runtime/module/module.h"

namespace zenka {

class HuntingGroundModel;
class HuntingPointModel;

class CrossHuntingPointCommandNew : public Command {
public:
    void run(int stage);

private:
    Inject<HuntingGroundModel> huntingGroundModel;
    Inject<HuntingPointModel> huntingPointModel;
};

}   // namespace zenka
