// What is kept for all later builds has to lie on the disk before it gets its name: a power cut would leave the name alone.
#pragma once
#include <fcntl.h>
#include <filesystem>
#include <stdexcept>
#include <unistd.h>

inline void putOnDisk(const std::filesystem::path& made) {
    const int file = open(made.c_str(), O_RDONLY | O_CLOEXEC);
    const bool safe = file >= 0 && syncfs(file) == 0;
    if (file >= 0) close(file);
    if (!safe) throw std::runtime_error("the disk did not take " + made.string());
}
