// What the player has to do for a big skill, once he has chosen it.
#pragma once

namespace zenka::battle {

enum class Aim {
    NONE,         // it cannot be cast
    AT_ONCE,      // it strikes without more ado
    POINT,        // he taps a place
    TWO_POINTS,   // he taps where it begins and where it ends
    FROM_HERO,    // he taps a place, and it comes there from its hero
    PAINTED,      // he paints with the finger
};

inline Aim aimOf(int skill) {
    constexpr int LAST = 52;
    switch (skill) {
    case 1:
    case 2: return Aim::AT_ONCE;
    case 6: return Aim::PAINTED;
    case 16:
    case 33: return Aim::TWO_POINTS;
    case 21:
    case 36:
    case 41: return Aim::FROM_HERO;
    case 7:
    case 24:
    case 26:
    case 29:
    case 30:
    case 34:
    case 38:
    case 43:
    case 44:
    case 48: return Aim::NONE;
    default: return skill >= 1 && skill <= LAST ? Aim::POINT : Aim::NONE;
    }
}

}   // namespace zenka::battle
