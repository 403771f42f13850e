// All things and landmarks that can stand on a battle ground or on the world map, by the names that the files in
// art/places use. Unknown names are errors.
#pragma once
#include "tools/art/places/props.h"

namespace art {

const Prop& propNamed(const std::string& name);
std::vector<Prop> propsNamed(const std::vector<std::string>& names);

}   // namespace art
