// The pictures of the lessons lie above the game, and move while it stands still.
#pragma once

#include "runtime/display/image.h"

namespace zenka::battle {

Ref<Display>
lessonClip(const std::string& name);   // plays; its middle lies at its place. Without the picture: nothing to see

}   // namespace zenka::battle
