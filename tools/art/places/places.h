// Every battle ground of the game, in the order they are played. Read from art/places/grounds.txt.
#pragma once
#include "tools/art/places/regions.h"

namespace art {

const std::vector<GroundRecipe>& battleGrounds();
const GroundRecipe& groundNamed(const std::string& file);   // "map1_05"

}   // namespace art
