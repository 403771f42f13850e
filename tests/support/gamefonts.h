// The fonts that tests, measurements and pictures use. Whoever includes this has them.
#pragma once

#include "runtime/text/fonts.h"

#include <stdexcept>

namespace zenka {

inline const bool GAME_FONTS = [] {
    if (fonts().addAll(ASSETS "/fonts.txt", FONTS "/")) return true;
    throw std::runtime_error("the fonts are not installed");
}();

}   // namespace zenka
