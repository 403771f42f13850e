// The module of a battle: the shell makes one when the player enters, and takes it away when he leaves.
//
// Whoever in the battle wants to leave raises BattleToModuleEvent::OUTFROMBATTLEFIELD "here".
#pragma once

#include "game/battle/core/fieldmodule.h"

namespace zenka::battle {

// The HUD lies in this one.
class UIAppView : public Display {};

// All that is seen of a battle: the map at the bottom, the HUD above it. It shakes as one. Models, mediators and commands
// of the battle get it with Inject<BattleMainAppView>.
class BattleMainAppView : public Display {
public:
    UIAppView* const uiAppView = addChild(make<UIAppView>());
};

class Wiring;

class ZenkaBattle : public FieldModule {
public:
    // What a battle is made of, in the order in which it is mapped; each stands in the joins.cpp of its folder.
    static std::vector<void (*)(Wiring&)> joins;

    ZenkaBattle();
    void build(Context& root) override;
};

}   // namespace zenka::battle
