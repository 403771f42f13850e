// The replay of a fight that the server has fought: a module like the battle, on the same clock, records and figures. The
// shell makes one when somebody raises ENTER_TO_BATTLE_PVP with the record, and it leaves by itself when all is played.
#pragma once

#include "game/battle/core/fieldmodule.h"

namespace zenka::replay {

// The stage at the bottom, the HUD above it.
class BattleMainAppView : public Display {};

class ZenkaBattlePVP : public battle::FieldModule {
public:
    ZenkaBattlePVP();
    void build(Context& root) override;
};

}   // namespace zenka::replay
