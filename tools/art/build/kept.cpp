#include "tools/art/build/kept.h"

#include "tools/art/kit/uses.h"
#include "tools/ondisk.h"

#include <unistd.h>

namespace art {

namespace fs = std::filesystem;

// One shelf for each state of program and plan. On it lies a folder for each state of the recipes.
fs::path Keep::shelfOf(const Job& job) const { return folder_ / job.name / sumOf(headOf(job)); }

std::optional<fs::path> Keep::find(const Job& job) const {
    std::error_code none;
    for (const auto& entry : fs::directory_iterator(shelfOf(job), none))
        if (isUnchanged(job, entry.path())) {
            fs::last_write_time(entry.path(), fs::file_time_type::clock::now(), none);
            return entry.path();
        }
    return {};
}

void Keep::draw(const Job& job) const {
    const fs::path shelf = shelfOf(job), draft = folder_ / "drafts" / std::to_string(getpid());
    fs::remove_all(draft);   // of somebody who had this number before, and was interrupted
    fs::create_directories(draft);
    try {
        drawJob(job, draft);
        putOnDisk(draft);
        fs::create_directories(shelf);
        std::error_code isThere;   // somebody else was quicker, with the same pictures
        fs::rename(draft, shelf / sumOf(listOfUses()), isThere);
    } catch (...) {
        fs::remove_all(draft);
        throw;
    }
    fs::remove_all(draft);
}

void Keep::tidy(const std::vector<Job>& jobs) const {
    constexpr auto DAYS = std::chrono::days(3);
    std::error_code gone;   // somebody else may tidy up as well
    const auto removeOld = [&](const fs::path& folder) {
        for (const auto& entry : fs::directory_iterator(folder, gone))
            if (fs::file_time_type::clock::now() - entry.last_write_time(gone) > DAYS) fs::remove_all(entry, gone);
    };
    removeOld(folder_ / "drafts");
    for (const Job& job : jobs)
        for (const auto& shelf : fs::directory_iterator(folder_ / job.name, gone)) removeOld(shelf);
}

}   // namespace art
