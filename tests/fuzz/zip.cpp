// An archive of made-up names and types, with some bytes changed, writes nothing outside its folder. The folder lies in
// one that must stay otherwise empty.
#include "runtime/files/zip.h"
#include "runtime/base/value.h"
#include "tests/support/archive.h"

#include <cstdlib>
#include <fuzzer/FuzzedDataProvider.h>
#include <unistd.h>

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    using namespace zenka;
    namespace fs = std::filesystem;
    FuzzedDataProvider chance(data, size);
    std::vector<ArchiveEntry> entries(chance.ConsumeIntegralInRange(0, 4));
    for (auto& [name, content, type] : entries) {
        name = chance.ConsumeRandomLengthString(30);
        content = chance.ConsumeRandomLengthString(100);
        type = chance.PickValueInArray({S_IFREG, S_IFDIR, S_IFLNK});
    }
    std::string bytes = archive(entries);
    while (!bytes.empty() && chance.remaining_bytes() > 0)
        bytes[chance.ConsumeIntegralInRange<std::size_t>(0, bytes.size() - 1)] = chance.ConsumeIntegral<char>();

    static const fs::path around = fs::temp_directory_path() / ("zip-fuzz-" + std::to_string(getpid()));
    fs::create_directories(around / "in");
    try {
        const Zip zip(bytes);
        zip.read("a");
        zip.unpackInto(around / "in");
    } catch (const std::runtime_error&) {   // a DataError, or the disk refuses: a file and a folder of one name
    }
    if (std::distance(fs::directory_iterator(around), {}) != 1) std::abort();
    fs::remove_all(around);
    return 0;
}
