#include "runtime/files/file.h"

#include <cerrno>
#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>
#include <utility>

namespace zenka {

namespace {

// Whether the file still has its name: the game that held the lock before may have put it in place or removed it.
bool isNamed(int file, const std::filesystem::path& path) {
    struct stat here {
    }, there{};
    return fstat(file, &here) == 0 && stat(path.c_str(), &there) == 0 && here.st_ino == there.st_ino;
}

}   // namespace

NewFile::NewFile(std::filesystem::path path, unsigned rights)
    : path_(std::move(path)), beside_(path_.string() + ".new") {
    std::error_code ignored;   // a folder that cannot be made shows when the file is opened
    std::filesystem::create_directories(path_.parent_path(), ignored);
    do {
        if (file_ >= 0) close(file_);
        file_ = open(beside_.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC | O_NOFOLLOW, rights);
        good_ = file_ >= 0 && TEMP_FAILURE_RETRY(flock(file_, LOCK_EX)) == 0;
    } while (good_ && !isNamed(file_, beside_));
    good_ = good_ && ftruncate(file_, 0) == 0;   // a game that was killed may have left its half
}

NewFile::~NewFile() {
    if (file_ < 0) return;
    unlink(beside_.c_str());
    close(file_);
}

void NewFile::write(std::string_view part) {
    while (good_ && !part.empty()) {
        const auto written = ::write(file_, part.data(), part.size());
        if (written > 0) part.remove_prefix(static_cast<std::size_t>(written));
        else good_ = written < 0 && errno == EINTR;
    }
}

bool NewFile::flush() { return good_ = good_ && fsync(file_) == 0; }

bool NewFile::putAside(const std::filesystem::path& name) {
    good_ = good_ && rename(beside_.c_str(), name.c_str()) == 0;
    if (good_) beside_ = name;
    return good_;
}

bool NewFile::putInPlace() {
    if (!good_ || rename(beside_.c_str(), path_.c_str()) != 0) return false;
    good_ = close(std::exchange(file_, -1)) == 0;
    return good_;
}

std::optional<std::string> readFile(const std::filesystem::path& path) {
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return {};
    std::string bytes;
    struct stat told {};
    if (fstat(file, &told) == 0 && told.st_size > 0) bytes.reserve(static_cast<std::size_t>(told.st_size));
    char part[65536];
    ssize_t got = 0;
    while ((got = read(file, part, sizeof part)) > 0 || (got < 0 && errno == EINTR))
        if (got > 0) bytes.append(part, static_cast<std::size_t>(got));
    close(file);
    return got == 0 ? std::optional(std::move(bytes)) : std::nullopt;
}

std::string realPlace(const std::filesystem::path& path) {
    std::error_code hidden;
    const auto folder = std::filesystem::canonical(path.parent_path(), hidden);
    return hidden ? path : folder / path.filename();
}

std::optional<std::string> readOwnFile(const std::filesystem::path& path) {
    auto bytes = readFile(path);
    if (!bytes && errno != ENOENT && errno != ENOTDIR) throw std::runtime_error("cannot read " + realPlace(path));
    return bytes;
}

bool replaceFile(const std::filesystem::path& path, std::string_view bytes, unsigned rights) {
    NewFile file(path, rights);
    file.write(bytes);
    file.flush();
    return file.putInPlace();
}

}   // namespace zenka
