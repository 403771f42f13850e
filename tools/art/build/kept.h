// What jobs have drawn is kept for all builds of this machine: the same program, plan and recipes give the same pictures.
#pragma once
#include "tools/art/build/jobs.h"

#include <filesystem>
#include <optional>

namespace art {

class Keep {
public:
    explicit Keep(std::filesystem::path folder) : folder_(std::move(folder)) {}

    std::optional<std::filesystem::path> find(const Job& job) const;   // the folder with its pictures
    void draw(const Job& job) const;                                   // and keeps them
    void tidy(const std::vector<Job>& jobs) const;                     // removes what nobody has wanted for days

private:
    std::filesystem::path shelfOf(const Job& job) const;

    std::filesystem::path folder_;
};

}   // namespace art
