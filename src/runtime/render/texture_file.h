// Texture files. Their first bytes tell what they are: ASTC, PNG or JPEG. A file may hold several pages, one behind
// the other. Compressed pages go to the GPU as they are, if it can read them; otherwise they are unpacked.
#pragma once

#include "runtime/display/texture.h"

#include <atomic>
#include <memory>
#include <string>

namespace zenka {

enum class TextureForm { SIZE, BLOCKS, PIXELS };

// What pages are wanted as. Their size is enough as long as there is no GPU; the renderer knows the rest.
inline std::atomic<TextureForm> wantedForm = TextureForm::SIZE;

class TextureFile {
public:
    static bool isOne(std::string_view bytes);

    // Finds the pages. Pictures are unpacked at once, so that is work for other cores; compressed pages that the GPU
    // cannot read are unpacked on those by themselves. A DataError says what is wrong with the file.
    explicit TextureFile(std::shared_ptr<const std::string> bytes);

    // New ones each time
    std::vector<Ref<Page>> pages() const;
    Ref<Texture> picture() const;   // the first page as a whole

private:
    struct Sheets;
    std::shared_ptr<Sheets> sheets_;
};

}   // namespace zenka
