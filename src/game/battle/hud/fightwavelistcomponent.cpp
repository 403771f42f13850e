#include "game/battle/hud/fightwavelistcomponent.h"

#include "game/ui/layout.h"

namespace zenka::battle {

using namespace layout;

namespace {

// clang-format off
const Layout WAVES_AND_LIVES{"base_ui2_gpu", {
    slice("jinbiListBackImage", {0, 0, 260}),
    image("waveIcon", {5, 6}),
    text("999", {55, 14, 75}, {.size = 22}).as(&FightWaveListComponent::waveLabel),
    image("lifeIcon", {135, 6}),
    text("99", {185, 14, 65}, {.size = 22}).as(&FightWaveListComponent::lifeLabel),
}};
// clang-format on

}   // namespace

FightWaveListComponent::FightWaveListComponent() {
    WAVES_AND_LIVES.build(this);
    setTouchable(false);
}

}   // namespace zenka::battle
