#include <gtest/gtest.h>
#include <link.h>
#include <sanitizer/lsan_interface.h>
#include <span>

// The leak check falls over a library that is loaded late (a graphics driver, a game package) if what it keeps for each
// thread happens to lie at the beginning of a page. So it is told itself where the main thread's own things are.
extern "C" const char* __lsan_default_options() { return "use_tls=0"; }

namespace {

int showThreadsOwn(dl_phdr_info* library, std::size_t, void*) {
    for (const auto& part : std::span(library->dlpi_phdr, library->dlpi_phnum))
        if (part.p_type == PT_TLS && library->dlpi_tls_data)
            __lsan_register_root_region(library->dlpi_tls_data, part.p_memsz);
    return 0;
}

}   // namespace

int main(int count, char** words) {
    testing::InitGoogleTest(&count, words);
    const int failed = RUN_ALL_TESTS();
    // Now, and not while the program ends, when the graphics driver's threads end, too.
    dl_iterate_phdr(showThreadsOwn, nullptr);
    __lsan_do_leak_check();
    return failed;
}
