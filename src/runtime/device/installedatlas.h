// Pictures that are installed with the program, so they are there before the game's resources are.
#pragma once

#include "runtime/display/texture.h"

namespace zenka {

Ref<Atlas> installedAtlas(const std::string& name);   // none if its files are missing

}   // namespace zenka
