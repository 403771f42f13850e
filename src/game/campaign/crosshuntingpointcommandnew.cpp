/*
 * Marks a stage as passed, makes the one after it current and announces the change once the
 * ground's data is reset. Stages count from 1; a number out of range or a stage passed before
 * changes nothing.
 */
#include "game/campaign/crosshuntingpointcommandnew.h"

#include "game/campaign/huntinggroundmodel.h"
#include "game/campaign/huntingpointmodel.h"
#include "game/common/huntinggroundevent.h"

namespace zenka {

void CrossHuntingPointCommandNew::run(int stage) {
    const auto& points = huntingPointModel->huntingPointVoVector();
    if (stage < 1 || stage > std::ssize(points)) return;

    HuntingPointVo& passed = *points[static_cast<std::size_t>(stage - 1)];
    if (passed.huntingPhase() == HuntingPointVo::PASSED) return;
    // The list counts from 0, so index "stage" is the following stage; the last one has none.
    if (stage < std::ssize(points)) points[static_cast<std::size_t>(stage)]->setHuntingPhase(HuntingPointVo::CURRENT);
    passed.setHuntingPhase(HuntingPointVo::PASSED);
    huntingGroundModel->resetData(&passed);
    here->raise(HuntingGroundEvent::HUNTING_MAP_DATA_CHANGE, passed);
}

}   // namespace zenka
