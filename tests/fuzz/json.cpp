// Whatever text is taken must be written and read again as the same.
#include "runtime/files/json.h"

#include <cstdlib>

extern "C" int LLVMFuzzerTestOneInput(const char* data, std::size_t size) {
    using namespace zenka;
    try {
        const std::string text = writeJson(readJson({data, size}));
        if (writeJson(readJson(text)) != text) std::abort();
    } catch (const DataError&) {}
    return 0;
}
