// Whatever a player or a server writes is shown as text with formats that cover all of it.
#include "runtime/text/richtext.h"

#include <cstdlib>

extern "C" int LLVMFuzzerTestOneInput(const char* data, std::size_t size) {
    using namespace zenka;
    RichText text;
    text.readMarkup({data, size}, {});
    std::size_t end = 0;
    for (const RichText::Run& run : text.runs) {
        if (run.end < end || run.format.link > text.links.size()) std::abort();
        end = run.end;
    }
    if (text.runs.empty() || end != text.letters.size()) std::abort();
    return 0;
}
