// Pictures in the forms that the game loads.
#pragma once
#include "tools/build/kept.h"

#include <cairo/cairo.h>
#include <memory>
#include <string_view>
#include <vector>

namespace assets {

using Surface = std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)>;

// A PNG or JPEG. Of several that lie one behind the other the first, which is then taken off.
Surface readPicture(std::string_view& bytes);

// Compressed pages for the GPU, one behind the other: colours premultiplied, in the form of ASTC files.
std::string compressed(const std::vector<std::string>& pages);   // PNG files, as bytes
std::string photo(const std::string& picture);                   // a JPEG of a PNG

}   // namespace assets
