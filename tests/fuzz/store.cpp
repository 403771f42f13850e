// A store whose file was cut off or overwritten starts empty, or with what can be read; it never stops the game.
#include "runtime/files/store.h"

#include <cstdlib>
#include <fstream>
#include <unistd.h>

extern "C" int LLVMFuzzerTestOneInput(const char* data, std::size_t size) {
    using namespace zenka;
    static const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("store-fuzz-" + std::to_string(getpid()));
    std::filesystem::create_directories(folder);
    Store(folder, "zenka").save();
    for (const auto& file : std::filesystem::directory_iterator(folder))
        std::ofstream(file.path(), std::ios::binary).write(data, static_cast<std::streamsize>(size));
    Store store(folder, "zenka");
    store.set("kept", 7);
    if (!store.save() || Store(folder, "zenka")["kept"].asInt() != 7) std::abort();
    return 0;
}
