// The program that a player starts.
//   launcher INSTALL DATA [--headless PICTURE]   without a screen: says what it reached, and leaves a picture of it
#include "launcher/main.h"
#include "runtime/device/desktopchannel.h"
#include "runtime/device/desktopextension.h"
#include "runtime/device/settings.h"
#include "runtime/device/window.h"
#include "runtime/render/picture_file.h"
#include "runtime/text/fonts.h"

#include <cstdio>
#include <filesystem>

using namespace zenka;

namespace {

constexpr double PATIENCE = 120;   // seconds, for a start without a player

void play(const std::string& install, const std::string& data, const char* picture) {
    readSettings(install);
    if (!fonts().addAll(FONT_LIST, "/usr/share/fonts/")) throw std::runtime_error("the game's fonts are not installed");
    const auto program = make<Program>();
    program->installFolder = install;
    program->dataFolder = data;
    program->extension = make<DesktopExtension>();
    program->channel = make<DesktopChannel>();
    const auto window = make<Window>(program->loop, "星垣奇谭");
    const double began = program->loop->times->steady();
    const auto root = program->loop->overlay->addChild(make<launcher::Main>());

    const auto over = [&] { return program->ended || program->loop->input->closed(); };
    const auto turn = [&] { window->takeEvents(), program->loop->turn(); };
    while (!over() && !(picture && (root->game() || program->loop->times->steady() - began > PATIENCE))) turn();
    for (const auto& [step, when] : root->steps()) std::printf("%s after %.2f s\n", step.c_str(), when - began);
    if (!picture) {
        while (!over()) turn();
        return;
    }
    for (int i = 0; i < 60; ++i) turn();
    writePicture(picture, window->picture());
    if (!root->game()) throw std::runtime_error("the game was not reached; the picture shows what is in the way");
    std::printf("reached: %s\n", root->children().back()->name.c_str());
}

} // namespace

int main(int count, char** words) try {
    if (count < 3) {
        std::fputs("usage: launcher INSTALL DATA [--headless PICTURE]\n", stderr);
        return 2;
    }
    const bool headless = count > 4 && std::string_view(words[3]) == "--headless";
    const auto folder = [](const char* path) { return std::filesystem::absolute(path).string() + "/"; };
    play(folder(words[1]), folder(words[2]), headless ? words[4] : nullptr);
    freeReleased();
    return 0;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
