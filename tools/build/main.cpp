// Makes the game's files of what stands in assets/, which is its working folder.
#include "tools/build/resources.h"
#include "tools/build/sheets.h"

#include <cstdio>
#include <exception>
#include <numeric>
#include <set>
#include <stdexcept>
#include <sys/wait.h>
#include <unistd.h>

using namespace assets;

namespace {

const char* const USAGE = R"(assets BUILD          makes BUILD/resources, BUILD/loose and BUILD/install
assets BUILD sounds   only the sounds, in BUILD/sounds
assets BUILD sheets   draws all pictures that are there side by side, in BUILD/sheets
)";

Tree installed(const Tree& launcher) {
    Tree install;
    for (const char* file : {"platformConfig.xml", "settings.json", "fonts.txt"}) install.copy(file, file);
    for (const std::string& place : launcher.places()) install.write(place, launcher.read(place));
    return install;
}

// All that the resources are made of, by size and time. Whoever finds what he has left has nothing to do.
std::string stateOf(const fs::path& programs) {
    std::set<std::string> lines;
    const auto add = [&](const fs::path& file) {
        lines.insert(file.string() + " " + std::to_string(fs::file_size(file)) + " " +
                     std::to_string(fs::last_write_time(file).time_since_epoch().count()) + "\n");
    };
    for (const auto& entry : fs::recursive_directory_iterator("."))
        if (entry.is_regular_file()) add(entry.path());
    for (const char* program : {"art", "soundkit", "assetbuilder"}) add(programs / program);
    add("../tools/sound/pack");
    return std::accumulate(lines.begin(), lines.end(), std::string());
}

// The game runs without them, so this only tells; a test insists.
void tellMissing(const fs::path& resources) {
    const pid_t process = fork();
    if (process == 0) execl("../tools/missing", "missing", resources.c_str(), nullptr), _exit(1);
    waitpid(process, nullptr, 0);
}

void make(const fs::path& build, bool onlySounds) {
    const Keep keep;
    const fs::path programs = fs::read_symlink("/proc/self/exe").parent_path();
    if (onlySounds) {
        Tree sounds;
        for (const auto& entry : fs::directory_iterator(makeSounds(keep, programs)))
            sounds.copy(entry.path().filename(), entry.path());
        return sounds.lay(build / "sounds");
    }
    const fs::path left = build / "resources.state";
    const std::string state = stateOf(programs);
    if (fs::exists(left) && readFile(left) == state) return;
    fs::remove(left);
    const Resources resources(keep, programs);
    resources.game.lay(build / "resources");
    resources.loose.lay(build / "loose");
    installed(resources.launcher).lay(build / "install");
    writeFile(left, state);
    tellMissing(build / "resources");
}

}   // namespace

int main(int count, char** words) try {
    const std::string only = count == 3 ? words[2] : "";
    if (count < 2 || count > 3 || (count == 3 && only != "sounds" && only != "sheets"))
        return std::fputs(USAGE, stderr), 2;
    const fs::path build = fs::absolute(words[1]);
    only == "sheets" ? drawSheets(build) : make(build, only == "sounds");
    return 0;
} catch (const std::exception& mistake) {
    std::fprintf(stderr, "assets: %s\n", mistake.what());
    return 1;
}
