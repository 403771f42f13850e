// "+12" in the small figures that rise wherever something has grown.
#pragma once

#include "runtime/display/display.h"

namespace zenka {

Ref<Display> gainFigure(int gain);

}   // namespace zenka
