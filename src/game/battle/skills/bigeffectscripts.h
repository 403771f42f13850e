// How each big skill looks where it strikes, and when it hits. A script is a list of stages, each with a clip of its own;
// the last one ends the effect. Frames and hits of a stage count from its own beginning, 24 a second.
#pragma once

#include "runtime/display/geometry.h"

#include <vector>

namespace zenka::battle {

struct BigEffectStage {
    enum Cue { AT_ONCE, WITH_HIT, AFTERWARDS };   // when it begins, seen from the stage before it
    enum Length {
        ONE_PASS,
        LEVEL,
        PASS_OR_LEVEL,
        IN_FLIGHT
    };   // of its clip; as the skill's level says; what ends first

    const char* clip = "";   // without its "Nirvana_"; none: a pause
    Point pivot = {};
    float scale = 1;
    float turn = 0;   // radians

    Cue cue = AT_ONCE;
    double delay = 0;   // seconds from the beginning; only with AT_ONCE
    Length length = ONE_PASS;
    double seconds = 0;   // instead of the length
    bool loop = false;
    bool anywhere = false;   // begins at any frame but its first, so that a row of them does not play in step
    bool ground = false;     // below monsters and towers

    std::vector<int> hits = {};   // at these frames
    int every = 0;                // and again after each so many
    bool gaps = false;            // whenever the level says
    bool lastHit = false;         // at its end

    const char *sound = "", *hitSound = "";
};

struct BigEffectScript {
    enum Kind { PLAIN, SCATTERED, CHAIN, BEAM, FLIES };

    const char* atlas;
    std::vector<BigEffectStage> stages;
    Kind kind = PLAIN;
    double speed = 0, faster = 0;   // of one that flies, in pixels a frame
};

const BigEffectScript& bigEffectScriptOf(int skill);   // one that has none only hits

}   // namespace zenka::battle
