#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <gtest/gtest.h>
#include <link.h>
#include <sanitizer/allocator_interface.h>
#include <sanitizer/lsan_interface.h>
#include <span>
#include <string>
#include <sys/mman.h>

// The leak check misreads what a library that was loaded late, such as the graphics driver, keeps for each thread, and now
// and then falls over it. So it leaves that alone, and is told where the main thread has it. Names in a report come from
// a program that every machine has.
extern "C" const char* __asan_default_options() {
    return "intercept_tls_get_addr=0:external_symbolizer_path=/usr/bin/addr2line";
}
// Newer graphics drivers keep a little to their end.
extern "C" const char* __lsan_default_suppressions() { return "leak:libgallium\nleak:libGLX_mesa\n"; }

namespace {

int showThreadsOwn(dl_phdr_info* library, std::size_t, void*) {
    for (const auto& part : std::span(library->dlpi_phdr, library->dlpi_phnum))
        if (part.p_type == PT_TLS && library->dlpi_tls_data)
            __lsan_register_root_region(library->dlpi_tls_data, part.p_memsz);
    return 0;
}

// Pictures are large, and come and go. A page at a time, their memory would take a tenth of a journey.
void inLargePages(const volatile void* memory, std::size_t size) {
    constexpr std::size_t PAGE = 2 << 20;
    const std::uintptr_t begin = (reinterpret_cast<std::uintptr_t>(memory) + PAGE - 1) / PAGE * PAGE;
    const std::uintptr_t end = (reinterpret_cast<std::uintptr_t>(memory) + size) / PAGE * PAGE;
    if (begin < end) madvise(reinterpret_cast<void*>(begin), end - begin, MADV_HUGEPAGE);
}
void letGo(const volatile void*) {}

}   // namespace

int main(int count, char** words) {
    setenv("SDL_NO_SIGNAL_HANDLERS", "1", 0);   // Ctrl+C and kill end the tests
    // Tests draw into memory. On a desktop SDL would ask its services for more, and what those keep looks lost.
    for (const char* name : {"DISPLAY", "WAYLAND_DISPLAY", "SDL_VIDEODRIVER"}) unsetenv(name);
    // Tests name their folders by the number of their process. Another one may have had it, and was killed among its files.
    std::string folder = std::filesystem::temp_directory_path() / "tests-XXXXXX";
    if (!mkdtemp(folder.data())) return std::perror(folder.c_str()), 1;
    setenv("TMPDIR", folder.c_str(), 1);
    testing::InitGoogleTest(&count, words);
    __sanitizer_install_malloc_and_free_hooks(inLargePages, letGo);
    const int failed = RUN_ALL_TESTS();
    std::filesystem::remove_all(folder);
    // Now, and not while the program ends, when the graphics driver's threads end, too.
    dl_iterate_phdr(showThreadsOwn, nullptr);
    __lsan_do_leak_check();
    return failed;
}
