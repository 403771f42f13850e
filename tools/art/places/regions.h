// What the battle grounds of a region share, by the region's name: earth, light, and the things that stand about.
// Read from art/places/regions.txt.
#pragma once
#include "tools/art/places/battleground.h"

namespace art {

const Region& regionNamed(const std::string& name);

}   // namespace art
