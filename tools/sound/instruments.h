// The players of the kingdom's small orchestra. An instrument turns one tone into samples.
#pragma once

#include "tools/sound/sound.h"

#include <string_view>

struct Tone {
    double pitch = 440;    // Hz
    double from = 0;       // Hz at which a slide begins; 0 for none
    double slide = 0.09;   // seconds the slide takes
    double held = 0.5;     // seconds until it is let go; strings, bells and skins ring on
    double force = 0.7;    // 0 to 1: louder and brighter
    bool tied = false;     // goes on in the breath of the tone before
    bool bound = false;    // the next tone goes on in this breath
};

bool isInstrument(std::string_view name);
Samples play(std::string_view instrument, const Tone& tone, Random& random);
