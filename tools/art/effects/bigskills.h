// The heroes' big skills. A new one is a drawing and a line:
//
//     void potFalls(const Moment& now) {                      // in the file of its kind, below
//         dropThing(now, "jar", 90, 40, 340, EMBER);          // a thing out of the bag that says its name
//         impact(now.c, now.after(), 110, EMBER);             // and what it does to the road; blocks.h has more
//     }
//     {"Nirvana_53", "Nirvana_53_Hold", potFalls, 18, 210, 380, {105, 330}, ONCE, 1, 6},   // at the foot of that file
//
// `art look road Nirvana_53` shows it on a road, among monsters; `art look strips Nirvana_53` tells what is cut off. A
// line in art/effectsheet.txt puts it on the contact sheet.
#pragma once
#include "tools/art/effects/effect.h"

#include <vector>

namespace art::effects {

std::vector<Effect> bigSkills();   // by their numbers

std::vector<Effect> skillsFromAbove();    // what comes down out of the sky
std::vector<Effect> skillsThatStrike();   // what gathers on the road and strikes once
std::vector<Effect> skillsThatStay();     // what rolls, runs or grows there for a while

constexpr double BIG = 1 / 0.6;   // the scale at which the game shows many of them

}   // namespace art::effects
