// Pictures in the forms that the game loads.
#pragma once
#include "kept.h"

#include <vector>

namespace assets {

// Compressed pages for the GPU, one behind the other: colours premultiplied, in the form of ASTC files.
std::string compressed(const std::vector<std::string>& pages);   // PNG files, as bytes
std::string photo(const std::string& picture);                   // a JPEG of a PNG

} // namespace assets
