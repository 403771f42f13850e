#include "runtime/files/zip.h"

#include "runtime/base/value.h"
#include "runtime/files/file.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>
#include <zip.h>
#include <zlib.h>

namespace zenka {

namespace {

// "image/a.png" does, "../a", "/a", "a/../../b" and "C:\a" do not.
bool staysInside(std::string_view name) {
    if (name.empty() || name.find_first_of("\\:") != name.npos) return false;
    for (std::size_t begin = 0; begin < name.size();) {
        const auto end = std::min(name.find('/', begin), name.size());
        const auto part = name.substr(begin, end - begin);
        if (part.empty() || part == "." || part == "..") return false;
        begin = end + 1;
    }
    return true;
}

// Archives from phones and PCs know no file types; those from Unix may hold links and devices.
bool isPlain(zip_t* archive, zip_uint64_t index) {
    zip_uint8_t system = 0;
    zip_uint32_t attributes = 0;
    if (zip_file_get_external_attributes(archive, index, 0, &system, &attributes) != 0) return false;
    const auto type = attributes >> 16 & S_IFMT;
    return type == 0 || type == S_IFREG || type == S_IFDIR;
}

zip_stat_t statOf(zip_t* archive, zip_uint64_t index) {
    zip_stat_t stat;
    constexpr zip_uint64_t NEEDED = ZIP_STAT_NAME | ZIP_STAT_SIZE;
    if (zip_stat_index(archive, index, 0, &stat) != 0 || (stat.valid & NEEDED) != NEEDED)
        throw DataError("an archive with an entry that cannot be read");
    return stat;
}

// Whether this very entry was unpacked before. Most files of a new build are those of the last.
bool isThere(const std::filesystem::path& file, const zip_stat_t& entry) {
    std::error_code none;
    if (!(entry.valid & ZIP_STAT_CRC) ||
        !std::filesystem::is_regular_file(std::filesystem::symlink_status(file, none)) ||
        std::filesystem::file_size(file, none) != entry.size)
        return false;
    const auto bytes = readFile(file);
    return bytes && crc32_z(0, reinterpret_cast<const Bytef*>(bytes->data()), bytes->size()) == entry.crc;
}

}   // namespace

Zip::Zip(std::string bytes) : bytes_(std::move(bytes)) {
    zip_error_t error;
    zip_error_init(&error);
    zip_source_t* source = zip_source_buffer_create(bytes_.data(), bytes_.size(), 0, &error);
    archive_ = source ? zip_open_from_source(source, ZIP_RDONLY, &error) : nullptr;
    if (!archive_ && source) zip_source_free(source);
    zip_error_fini(&error);
    if (!archive_) throw DataError("no ZIP archive");
}

Zip::Zip(const std::filesystem::path& file) : archive_(zip_open(file.c_str(), ZIP_RDONLY, nullptr)) {
    if (!archive_) throw DataError("no ZIP archive: " + file.filename().string());
}

Zip::~Zip() { zip_discard(archive_); }

// Gives the entry's bytes piece by piece. The library checks their sum at the end, and we that they are as many as told.
template <class Take> void Zip::readEntry(std::uint64_t index, Take take) const {
    const std::unique_ptr<zip_file_t, decltype(&zip_fclose)> entry(zip_fopen_index(archive_, index, 0), &zip_fclose);
    const zip_stat_t stat = statOf(archive_, index);
    std::uint64_t left = stat.size;
    char part[65536];
    zip_int64_t got = -1;
    while (entry && (got = zip_fread(entry.get(), part, sizeof part)) > 0 && static_cast<std::uint64_t>(got) <= left) {
        take(std::string_view(part, static_cast<std::size_t>(got)));
        left -= static_cast<std::uint64_t>(got);
    }
    if (got != 0 || left != 0) throw DataError(std::string("a broken entry in an archive: ") + stat.name);
}

std::optional<std::string> Zip::read(const std::string& name) const {
    const auto index = zip_name_locate(archive_, name.c_str(), 0);
    if (index < 0) return {};
    std::string bytes;
    readEntry(static_cast<zip_uint64_t>(index), [&](std::string_view part) {
        if (bytes.size() + part.size() > ENTRY_LIMIT) throw DataError("an entry of an archive is too large: " + name);
        bytes += part;
    });
    return bytes;
}

void Zip::unpackInto(const std::filesystem::path& folder, const std::function<void(double)>& progress,
                     std::string_view last) const {
    const auto count = static_cast<zip_uint64_t>(zip_get_num_entries(archive_, 0));
    std::uint64_t all = 0;
    for (zip_uint64_t i = 0; i < count; ++i) {
        const zip_stat_t stat = statOf(archive_, i);
        if (!staysInside(stat.name) || !isPlain(archive_, i))
            throw DataError(std::string("an archive with an entry that may not be unpacked: ") + stat.name);
        if (stat.size > ARCHIVE_LIMIT || (all += stat.size) > ARCHIVE_LIMIT) throw DataError("an archive is too large");
    }

    std::uint64_t done = 0;
    const auto unpack = [&](zip_uint64_t i) {
        const zip_stat_t entry = statOf(archive_, i);
        const std::string_view name = entry.name;
        if (name.ends_with('/')) {
            std::filesystem::create_directories(folder / name);
            return;
        }

        const auto pass = [&](std::uint64_t size) {
            done += size;
            if (progress) progress(static_cast<double>(done) / static_cast<double>(all));
        };
        if (isThere(folder / name, entry)) return pass(entry.size);
        NewFile file(folder / name);
        readEntry(i, [&](std::string_view part) {
            file.write(part);
            pass(part.size());
        });
        if (!file.putInPlace()) throw std::runtime_error("cannot write " + std::string(name));
    };
    for (zip_uint64_t i = 0; i < count; ++i)
        if (last.empty() || statOf(archive_, i).name != last) unpack(i);
    syncTo(folder);
    if (const auto index = last.empty() ? -1 : zip_name_locate(archive_, std::string(last).c_str(), 0); index >= 0) {
        unpack(static_cast<zip_uint64_t>(index));
        syncTo(folder);
    }
}

// One wait for the disk instead of one a file: whoever notes the new version next must be able to rely on it.
void Zip::syncTo(const std::filesystem::path& folder) const {
    const int disk = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    const bool safe = disk >= 0 && syncfs(disk) == 0;
    if (disk >= 0) close(disk);
    if (!safe) throw std::runtime_error("the disk did not take the files");
}

}   // namespace zenka
