// The program that a player starts. It loads the game package and hands the screen over to it.
//   launcher [--headless PICTURE]   without a screen: says what it reached, and leaves a picture of it
#include "handover/iapppatch.h"
#include "runtime/device/program.h"
#include "runtime/device/window.h"
#include "runtime/render/picture_file.h"
#include "runtime/text/fonts.h"

#include <cstdio>
#include <dlfcn.h>
#include <exception>
#include <filesystem>
#include <stdexcept>

using namespace zenka;

namespace {

Ref<Display> loadGame(const std::string& folder) {
    void* library = dlopen((folder + "libBrellcove.so").c_str(), RTLD_NOW);
    const auto* package = library ? static_cast<const GamePackage*>(dlsym(library, "gamePackage")) : nullptr;
    if (!package) throw std::runtime_error(std::string("the game package cannot be loaded: ") + dlerror());
    return package->makeRoot();
}

void play(const std::string& folder, const char* picture) {
    if (!fonts().addAll(FONT_LIST, "/usr/share/fonts/")) throw std::runtime_error("the game's fonts are not installed");
    const auto program = make<Program>();
    program->installFolder = folder;
    const auto window = make<Window>(program->loop, "星垣奇谭");
    const Ref<Display> root = program->loop->overlay->addChild(loadGame(folder));
    dynamic_cast<IAppPatch&>(*root).setAssetFolderUrl(folder);

    const auto turn = [&] { window->takeEvents(), program->loop->turn(); };
    while (!picture && !program->loop->input->closed()) turn();
    if (!picture) return;
    for (int i = 0; i < 60; ++i) turn();
    writePicture(picture, window->picture());
    std::printf("reached: %s\n", root->name.c_str());
}

} // namespace

int main(int count, char** words) try {
    const bool headless = count > 2 && std::string_view(words[1]) == "--headless";
    play(std::filesystem::read_symlink("/proc/self/exe").parent_path().string() + "/", headless ? words[2] : nullptr);
    freeReleased();
    return 0;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
