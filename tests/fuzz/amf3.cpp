// Whatever record is taken must be written and read again as the same.
#include "runtime/files/amf3.h"

#include <cstdlib>

extern "C" int LLVMFuzzerTestOneInput(const char* data, std::size_t size) {
    using namespace zenka;
    try {
        const std::string bytes = writeAmf3(readAmf3({data, size}));
        if (writeAmf3(readAmf3(bytes)) != bytes) std::abort();
    } catch (const DataError&) {}
    return 0;
}
