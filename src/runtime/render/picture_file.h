// Pictures from files and into files.
#pragma once

#include "runtime/display/texture.h"

#include <string>
#include <string_view>

namespace zenka {

Pixels unpackPicture(std::string_view file);                        // PNG or JPEG; a DataError if it is broken
Pixels readPicture(const std::string& path);                        // fails with the path and the reason
void writePicture(const std::string& path, const Pixels& pixels);   // as PNG
std::string packJpeg(const Pixels& pixels, int quality);            // 0 to 100
Ref<Page> pageFrom(const std::string& path);                        // read again after a lost graphics context

}   // namespace zenka
