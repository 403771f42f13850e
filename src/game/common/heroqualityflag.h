// The colours and names of the quality grades, 0 to 8, of heroes, items, pets and fairies.
#pragma once

#include "runtime/display/display.h"

#include <array>

namespace zenka {

struct HeroQualityFlag {
    // By grade. Only the grades 1 to 6 have names; without one the text is empty.
    static const std::array<Colour, 9> COLCORARR;
    static const std::array<const char*, 9> HTML_COLCORARR, qualityName, colorName;

    static Colour getColorByType(int grade);   // 0 for a grade that there is not

    // Colours the whole object.
    static void changeMCColor(Display* object, int grade) { changeSpColor(object, getColorByType(grade)); }
    static void changeSpColor(Display* object, Colour colour);
};

}   // namespace zenka
