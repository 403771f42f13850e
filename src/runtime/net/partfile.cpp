#include "runtime/net/partfile.h"

#include <filesystem>

namespace zenka {

namespace fs = std::filesystem;

PartFile::PartFile(std::string path) : path_(std::move(path)) {
    std::error_code none;
    const auto size = fs::file_size(part_, none);
    if (!none) size_ = static_cast<std::int64_t>(size);
    std::getline(std::ifstream(note_), version_);
}

// The old part is emptied before the new version is written: a crash in between must not join two versions.
void PartFile::startOver(const std::string& version) {
    std::error_code none;
    fs::create_directories(fs::path(path_).parent_path(), none);
    file_.close();
    file_.clear();
    file_.open(part_, std::ios::binary | std::ios::trunc);
    size_ = 0;
    version_ = version;
    refused_ |= !file_ || !(std::ofstream(note_) << version << std::flush);
}

void PartFile::append(std::string_view bytes) {
    if (!file_.is_open()) file_.open(part_, std::ios::binary | std::ios::app);
    file_.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    size_ += static_cast<std::int64_t>(bytes.size());
    refused_ |= !file_;
}

void PartFile::finish() {
    std::error_code error, none;
    if (file_.is_open()) file_.close();
    if (file_) fs::rename(part_, path_, error);
    refused_ |= !file_ || error;
    fs::remove(note_, none);
}

}   // namespace zenka
