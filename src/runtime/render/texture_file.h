// Texture files. Their first bytes tell what they are: ASTC, PNG or JPEG. A file may hold several pages, one behind
// the other. Compressed pages go to the GPU as they are, if it can read them; otherwise they are unpacked.
#pragma once

#include "runtime/display/texture.h"

#include <atomic>
#include <memory>
#include <string>

namespace zenka {

inline std::atomic<bool> gpuReadsAstc = false;   // told by the renderer

class TextureFile {
public:
    static bool isOne(std::string_view bytes);

    // Finds the pages. Pictures are unpacked at once, so that is work for other cores; compressed pages that the GPU
    // cannot read are unpacked on those when they are first drawn. A DataError says what is wrong with the file.
    explicit TextureFile(std::shared_ptr<const std::string> bytes);

    // New ones each time
    std::vector<Ref<Page>> pages() const;
    Ref<Texture> picture() const;   // the first page as a whole

private:
    struct Sheets;
    std::shared_ptr<Sheets> sheets_;
};

}   // namespace zenka
