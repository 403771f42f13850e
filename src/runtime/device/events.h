// Gives touches, keys and texts that SDL reports to the game.
#pragma once

#include "runtime/display/input.h"

union SDL_Event;

namespace zenka {

// False for events of another kind. The size is that of the window in pixels; a dense screen has several a point.
bool giveEvent(const SDL_Event& event, Input& input, int pixelWidth, int pixelHeight, float pixelsPerPoint = 1);

}   // namespace zenka
