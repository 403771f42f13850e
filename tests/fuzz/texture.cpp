// Whatever a texture file claims to be, its pages have a size that can be drawn, or it is refused.
#include "runtime/base/value.h"
#include "runtime/render/texture_file.h"

#include <cstdlib>

extern "C" int LLVMFuzzerTestOneInput(const char* data, std::size_t size) {
    using namespace zenka;
    try {
        const TextureFile file(std::make_shared<const std::string>(data, size));
        for (const Ref<Page>& page : file.pages()) {
            if (page->width <= 0 || page->height <= 0) std::abort();
            page->source()();
        }
    } catch (const DataError&) {}
    freeReleased();
    return 0;
}
