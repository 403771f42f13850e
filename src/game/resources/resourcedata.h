// What a loaded resource holds; which parts of it depends on its type. Copies share it.
#pragma once

#include "runtime/base/value.h"
#include "runtime/files/zip.h"
#include "runtime/render/texture_file.h"

namespace zenka {

struct ResourceData {
    std::shared_ptr<const std::string> bytes;     // the file; none: it is not loaded
    std::shared_ptr<const TextureFile> texture;   // of a picture or a texture
    std::shared_ptr<Zip> zip = {};
    Value rows = {};   // of a table: a list of maps from column names to texts

    explicit operator bool() const { return bytes != nullptr; }
    const std::string& text() const {
        static const std::string NONE;
        return bytes ? *bytes : NONE;
    }
};

}   // namespace zenka
