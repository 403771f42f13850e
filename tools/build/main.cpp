// Makes the game's files of what stands in assets/, which is its working folder.
#include "resources.h"

#include <cstdio>
#include <exception>
#include <stdexcept>

using namespace assets;

namespace {

const char* const USAGE = R"(assets BUILD          makes BUILD/resources and BUILD/install
assets BUILD sounds   only the sounds, in BUILD/sounds
)";

Tree installed(const Tree& launcher) {
    Tree install;
    for (const char* file : {"platformConfig.xml", "settings.json", "fonts.txt"}) install.copy(file, file);
    for (const std::string& place : launcher.places()) install.write(place, launcher.read(place));
    return install;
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
    const Resources resources(keep, programs);
    resources.game.lay(build / "resources");
    installed(resources.launcher).lay(build / "install");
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
