// Makes the game's files of what stands in assets/, which is its working folder.
#include "resources.h"

#include <cstdio>
#include <exception>
#include <numeric>
#include <set>
#include <stdexcept>

using namespace assets;

namespace {

const char* const USAGE = R"(assets BUILD          makes BUILD/resources, BUILD/loose and BUILD/install
assets BUILD sounds   only the sounds, in BUILD/sounds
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
}

} // namespace

int main(int count, char** words) try {
    const bool onlySounds = count == 3 && std::string(words[2]) == "sounds";
    if (count < 2 || (count > 2 && !onlySounds)) return std::fputs(USAGE, stderr), 2;
    make(fs::absolute(words[1]), onlySounds);
    return 0;
} catch (const std::exception& mistake) {
    std::fprintf(stderr, "assets: %s\n", mistake.what());
    return 1;
}
