// The row of big-skill buttons at the foot of the HUD. What it looks like and how a button cools down stands in
// battle/skills, whose joins.cpp puts it here:
//
//     battle.context->get<HudParts>()->bigEffects = [] { return Ref<BigEffectBar>(make<BigEffectButtonList>()); };
//
// This one has no buttons: it is there until somebody has joined another.
#pragma once

#include "game/tables/skills.h"
#include "runtime/module/module.h"

namespace zenka::battle {

class BigEffectBar : public Display {
public:
    virtual void showEndlessUI() {}
    virtual void reSize(float /*stageHeight*/) {}

    // Its buttons, by their places from 0
    virtual void addBigEffect(int /*place*/, bool /*active*/) {}
    virtual void clearBigEffectCell() {}
    virtual void reInitBigEffect(UserSkillVO* /*skill*/) {}                 // into the place that it names
    virtual UserSkillVO* skillAt(int /*place*/) const { return nullptr; }   // none if that is empty
    virtual Display* buttonAt(int /*place*/) const { return nullptr; }
    virtual bool isHasBIgEffect() const { return false; }

    virtual void showAll() {}   // slides in, and all are ready a second later
    virtual void hideAll() {}

    // By the skill; nothing if no button shows it
    virtual void useCD(int /*skill*/) {}   // it was cast: its button cools down if it was ready
    virtual bool CDIsOK(int /*skill*/) const { return false; }
    virtual void showUseTip(int /*skill*/) {}   // the player aims with it
    virtual void hideUseTip(int /*skill*/) {}
    virtual void clearAllCD() {}
};

// What others put into the HUD.
class HudParts : public Model {
public:
    Ref<BigEffectBar> (*bigEffects)() = [] { return make<BigEffectBar>(); };
};

}   // namespace zenka::battle
